import type { ToastReference } from './notification-service';

interface Action {
  label: string;
  run: () => void;
}

const notices = new Map<number, HTMLElement>();
/** Counts downwards, because the toast library counts upwards. */
let lastId = 0;

/**
 * Shows a message without loading anything else, for when the script for toasts or for the page could not be fetched. It stays until the
 * traveller closes it or presses its action.
 */
export function showPlainNotice(text: string, action?: Action): ToastReference {
  const toastId = (lastId -= 1);
  const notice = document.createElement('div');
  notice.role = 'alert';
  notice.className = 'pointer-events-auto rounded-xl border-3 border-primary bg-white px-4 pt-4 pb-1 font-semibold shadow-card';
  const buttons = Object.assign(document.createElement('div'), { className: 'flex justify-end gap-4' });
  for (const { label, run } of [...(action ? [action] : []), { label: 'Close', run: () => undefined }]) {
    const button = Object.assign(document.createElement('button'), { type: 'button', textContent: label });
    button.className = 'min-h-11 px-2 text-primary underline';
    button.addEventListener('click', () => {
      closePlainNotice(toastId);
      run();
    });
    buttons.append(button);
  }
  notice.append(Object.assign(document.createElement('p'), { textContent: text }), buttons);
  notices.set(toastId, notice);
  paneOf().append(notice);
  return { toastId };
}

/** Closes all notices if no id is given. */
export function closePlainNotice(toastId?: number) {
  for (const id of toastId === undefined ? [...notices.keys()] : [toastId]) {
    notices.get(id)?.remove();
    notices.delete(id);
  }
}

function paneOf() {
  const known = document.querySelector('.plain-notices');
  if (known) return known;
  const pane = document.createElement('div');
  pane.className =
    'plain-notices pointer-events-none fixed inset-x-3 bottom-[calc(env(safe-area-inset-bottom)+72px)] z-999999 mx-auto grid max-w-[455px] gap-2';
  document.body.append(pane);
  return pane;
}
