/** The second tap of a double tap comes within this many milliseconds … */
export const DOUBLE_TAP = 300;
/** … and within this many pixels of the first one. */
const REACH = 40;

type Press = Pick<PointerEvent, 'clientX' | 'clientY' | 'timeStamp'>;

let last: Press | undefined;
let before: Press | undefined;

/** Listens to all presses, because the first tap of a double tap may have been on something that is no longer there. */
export function rememberPress(press: Press) {
  [before, last] = [last, press];
}

/**
 * Whether a click is the second tap of a double tap whose first one has opened or closed something, at the time `since`. Compares the time of
 * the press itself, because a slow phone reports it late.
 */
export const isSecondTap = ({ detail: byPointer }: MouseEvent, since: number) =>
  !!byPointer &&
  !!last &&
  !!before &&
  last.timeStamp - since < DOUBLE_TAP &&
  Math.hypot(last.clientX - before.clientX, last.clientY - before.clientY) < REACH;

/** Keeps the second tap of a double tap from pressing something in the overlay that the first one has just opened. */
export function ignoreSecondTap(overlay: HTMLElement) {
  const openedAt = performance.now();
  const ignore = (click: MouseEvent) => {
    if (!isSecondTap(click, openedAt)) return overlay.removeEventListener('click', ignore, true);
    click.preventDefault();
    click.stopImmediatePropagation();
  };
  overlay.addEventListener('click', ignore, true);
}
