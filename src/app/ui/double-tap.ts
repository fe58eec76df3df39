/** The longest time between the two taps of a double tap, in milliseconds. */
export const DOUBLE_TAP = 300;
/** The longest distance between them, in pixels. */
const REACH = 40;

type Press = Pick<PointerEvent, 'clientX' | 'clientY' | 'timeStamp'>;

let last: Press | undefined;
let before: Press | undefined;

/** Called for every press, because the first tap of a double tap was on something outside what it opens. */
export function rememberPress(press: Press) {
  [before, last] = [last, press];
}

/**
 * Whether a click is the second tap of a double tap whose first one has changed something at the time `since`. Compares the time of the
 * press itself, because a slow phone reports it late.
 */
const isSecondTap = ({ detail: byPointer }: MouseEvent, since: number) =>
  !!byPointer &&
  !!last &&
  !!before &&
  last.timeStamp - since < DOUBLE_TAP &&
  Math.hypot(last.clientX - before.clientX, last.clientY - before.clientY) < REACH;

/**
 * Keeps the second tap of a double tap from pressing anything in an element that the first one has just opened, or from closing it again.
 * Keys work at once, and so do taps somewhere else.
 */
export function ignoreSecondTap(element: HTMLElement) {
  const openedAt = performance.now();
  const ignore = (click: MouseEvent) => {
    if (!isSecondTap(click, openedAt)) return element.removeEventListener('click', ignore, true);
    click.preventDefault();
    click.stopImmediatePropagation();
  };
  element.addEventListener('click', ignore, true);
}
