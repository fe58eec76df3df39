import { isOnShownPage, isPageCovered } from '../../ui/modal/overlay-order';

/** A swipe begins at most this far from the screen's left edge, in pixels. */
const EDGE = 30;
const SHORTEST = 80;

/** Presses Back when somebody swipes from the left edge of an iPhone's screen. */
export function goBackBySwipe() {
  // An iPhone may move the touch itself along with the finger, so only its position is remembered.
  let start: { x: number; y: number } | undefined;
  document.addEventListener('touchstart', ({ touches: [touch, second], target }) => {
    const counts = touch && !second && touch.clientX <= EDGE && !isInScrolledRow(target as Element);
    start = counts ? { x: touch.clientX, y: touch.clientY } : undefined;
  });
  document.addEventListener('touchend', ({ changedTouches: [touch] }) => {
    if (!start || !touch) return;
    const [right, down] = [touch.clientX - start.x, Math.abs(touch.clientY - start.y)];
    start = undefined;
    if (right >= SHORTEST && right >= 2 * down) goBack();
  });
}

function isInScrolledRow(element: Element | null): boolean {
  return !!element && (element.scrollLeft > 0 || isInScrolledRow(element.parentElement));
}

function goBack() {
  if (isPageCovered()) return void document.dispatchEvent(new Event('backbutton'));
  const buttons = document.querySelectorAll<HTMLElement>('[aria-label="Back"]');
  [...buttons].find(isOnShownPage)?.click();
}
