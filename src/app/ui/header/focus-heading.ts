/**
 * Focuses the heading of something that has replaced what the traveller pressed. Screen readers then read it, and the keyboard continues
 * from there.
 */
export function focusHeading(heading: HTMLElement | null | undefined) {
  if (!heading) return;
  heading.tabIndex = -1;
  heading.focus({ preventScroll: true });
}
