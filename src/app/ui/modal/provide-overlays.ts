import { DestroyRef, inject, makeEnvironmentProviders, provideEnvironmentInitializer } from '@angular/core';
import { rememberPress } from '../double-tap';
import { closeBeforeGoingBack } from './close-before-going-back';
import { isCovered, liesAbove } from './overlay-order';

/** Makes the CDK's dialogs and panels work together with Ionic's modals and alerts: their order, the focus, Escape and the back button. */
export const provideOverlays = () =>
  makeEnvironmentProviders([
    provideEnvironmentInitializer(closeBeforeGoingBack),
    provideEnvironmentInitializer(() => {
      const listeners = new AbortController();
      // Runs after the listeners of dialogs, which are on the body, and before Ionic's, which is on the document.
      document.documentElement.addEventListener('keydown', keepHandledEscape, listeners);
      // Runs before Ionic's listener, which is on the document.
      window.addEventListener('focus', releaseFocusAbove, { capture: true, signal: listeners.signal });
      window.addEventListener('pointerdown', rememberPress, { capture: true, signal: listeners.signal });
      window.addEventListener('mousedown', letButtonTakeFocus, { capture: true, signal: listeners.signal });
      window.addEventListener('keydown', pressOnce, { capture: true, signal: listeners.signal });
      inject(DestroyRef).onDestroy(() => listeners.abort());
    }),
  ]);

/** Each Escape closes only one thing: if a dialog, a panel or a select has handled the key, the modal below doesn't see it. */
function keepHandledEscape(event: KeyboardEvent) {
  if (event.key === 'Escape' && event.defaultPrevented) event.stopPropagation();
}

/**
 * A browser presses a button again and again while Enter is held. By then, the first press may have moved the focus to another button, for
 * example to one that cancels a flight.
 */
function pressOnce(event: KeyboardEvent) {
  if (event.key !== 'Enter' || !event.repeat || event.target instanceof HTMLTextAreaElement) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

/**
 * Safari focuses a pressed button only if it has a tab index of its own. Lists and panels get their keys from the button that opened them, and
 * dialogs return the focus to it.
 */
function letButtonTakeFocus({ target }: MouseEvent) {
  const button = target instanceof Element && target.closest('button');
  if (button && !button.hasAttribute('tabindex')) button.tabIndex = 0;
}

/** Ionic's modals take the focus back, even from something above them. This prevents it. */
function releaseFocusAbove({ target, relatedTarget }: FocusEvent) {
  // After its opening animation, a modal takes the focus, even if the traveller has already opened a dialog above it.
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
