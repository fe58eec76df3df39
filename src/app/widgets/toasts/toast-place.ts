/** Everything at the lower end of the screen that toasts must not cover: a page's bar with its buttons, the tabs, a dialog's buttons. */
const AT_THE_END = '.page-bar, ion-tab-bar, .toasts-above';
const GAP = 12;
/** Sub-pixel layouts and borders leave tiny gaps between the bars. */
const TOLERANCE = 4;
/** A dialog has this much room below its buttons. */
const DIALOG_MARGIN = 48;
/** The whole card of a dialog, whose text the traveller has to read. */
const DIALOG = 'shared-base-modal .frame, app-custom-alert';
/** Large buttons, which stay free if the toasts would reach them. */
const BUTTONS = '.kit-button-primary, .kit-button-secondary.kit-button-xl';

/**
 * The distance in pixels from the lower end of the window at which toasts are free of the bars there and of the keyboard. They never cover
 * a page's title, its Back button or its total.
 */
export function toastOffset(document: Document): number {
  const { innerHeight, visualViewport } = document.defaultView!;
  const { offsetTop, height } = visualViewport ?? { offsetTop: 0, height: innerHeight };
  const bottom = offsetTop + height;
  const aboveDialog = freeEnd(document, `${AT_THE_END}, ${BUTTONS}, ${DIALOG}`, bottom);
  const aboveButtons = freeEnd(document, `${AT_THE_END}, ${BUTTONS}`, bottom);
  let end = freeEnd(document, AT_THE_END, bottom);
  // In a list with such a button in each row, the toasts would climb from row to row to its top.
  if (aboveButtons - offsetTop >= height / 2) end = aboveButtons;
  // Above a dialog, they only need room.
  if (document.querySelector(DIALOG) && aboveDialog - offsetTop >= roomOfToasts(document)) end = aboveDialog;
  return Math.max(innerHeight - end, 0) + GAP;
}

/** The upper end of those elements at the bottom that leave no room for the toasts below them. */
function freeEnd(document: Document, selector: string, bottom: number) {
  const boxes = [...document.querySelectorAll<HTMLElement>(selector)]
    .filter((element) => isOnScreen(element))
    .map((element) => ({ box: element.getBoundingClientRect(), room: roomBelow(element) }))
    .sort((one, other) => other.box.bottom - one.box.bottom);
  let end = bottom;
  for (const { box, room } of boxes) if (box.bottom >= end - room && box.top < end) end = box.top;
  return end;
}

const heightOfToasts = (document: Document) => document.querySelector('.toast-container')?.clientHeight ?? 0;

const roomOfToasts = (document: Document) => heightOfToasts(document) + 2 * GAP;

const roomBelow = (element: HTMLElement) => {
  if (element.matches(`${BUTTONS}, ${DIALOG}`)) return roomOfToasts(document);
  return element.matches('.toasts-above') ? DIALOG_MARGIN : TOLERANCE;
};

/** Left pages stay in the DOM, hidden or below the current one. */
function isOnScreen(element: HTMLElement) {
  if (!element.offsetParent && getComputedStyle(element).position !== 'fixed') return false;
  return !element.closest('.ion-page-hidden, [aria-hidden="true"], [inert]:not(.page-column)');
}

/** How often the place is worked out while a toast is shown, in milliseconds. Pages scroll and dialogs slide without an event for it. */
const PACE = 200;

let toastsShown = 0;

/** Keeps the toasts in their place while one is shown, and tells pages how high they are. Returns the function that stops it. */
export function keepToastsInPlace(document: Document): () => void {
  const { style } = document.documentElement;
  const place = () => {
    style.setProperty('--toast-offset', `${toastOffset(document)}px`);
    // Pages scroll a focused element to above the toasts.
    style.setProperty('--toasts-height', `${heightOfToasts(document) + GAP}px`);
  };
  toastsShown++;
  place();
  const timer = setInterval(place, PACE);
  // A dialog takes the focus as it opens. Until the toasts move, they may lie over its buttons and take the press on them.
  document.addEventListener('focusin', place);
  return () => {
    clearInterval(timer);
    document.removeEventListener('focusin', place);
    toastsShown--;
    if (!toastsShown) style.removeProperty('--toasts-height');
  };
}
