import { DestroyRef, inject, makeEnvironmentProviders, provideEnvironmentInitializer } from '@angular/core';
import { closeBeforeGoingBack } from './close-before-going-back';
import { isCovered, liesAbove } from './overlay-order';

/** Lets dialogs and panels live together with the phone kit's modals and alerts: order, focus, Escape and the way back. */
export const provideOverlays = () =>
  makeEnvironmentProviders([
    provideEnvironmentInitializer(closeBeforeGoingBack),
    provideEnvironmentInitializer(() => {
      const listeners = new AbortController();
      // Below the document, where the phone kit listens, and above the body, where dialogs do.
      document.documentElement.addEventListener('keydown', keepHandledEscape, listeners);
      // Before the phone kit, which listens at the document.
      window.addEventListener('focus', releaseFocusAbove, { capture: true, signal: listeners.signal });
      inject(DestroyRef).onDestroy(() => listeners.abort());
    }),
  ]);

/** One Escape closes one thing: what a dialog, a panel or a select has used doesn't reach the modal below. */
function keepHandledEscape(event: KeyboardEvent) {
  if (event.key === 'Escape' && event.defaultPrevented) event.stopPropagation();
}

/** The phone kit's modals fetch the focus back, even from what lies above them. */
function releaseFocusAbove({ target, relatedTarget }: FocusEvent) {
  // At the end of its entrance a modal takes the focus, even from a dialog that a quick traveller has opened on it.
  if (
    target instanceof HTMLElement &&
    target.matches('ion-modal') &&
    relatedTarget instanceof HTMLElement &&
    liesAbove(relatedTarget, target)
  )
    queueMicrotask(() => relatedTarget.focus());
  const above = target instanceof Element && !!target.closest('.cdk-overlay-container, .overlay-container') && !isCovered(target);
  document
    .querySelectorAll('ion-modal, ion-alert, ion-popover')
    .forEach((overlay) => overlay.classList.toggle('ion-disable-focus-trap', above));
}
