import { isOnShownPage } from '../modal/overlay-order';

/**
 * Focuses the heading of something that has replaced what the traveller pressed. Screen readers then read it, and the keyboard continues
 * from there.
 */
export function focusHeading(heading: HTMLElement | null | undefined) {
  if (!heading) return;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}

/** Gives screen readers and the keyboard a place on the page to continue from, if whatever had the focus is gone. */
export function focusTitleIfLost() {
  if (document.activeElement === document.body) focusHeading([...document.querySelectorAll('h1')].find(isOnShownPage));
}
