import { rememberPress } from '../app/ui/double-tap';

/**
 * Taps on an element as a finger does, at a place on the screen. By default this counts as quick, however slow the machine is, because the
 * press has the time 0.
 */
export function tap(element: Element, { x = 100, isQuick = true } = {}) {
  rememberPress({ clientX: x, clientY: 100, timeStamp: isQuick ? 0 : performance.now() + 1000 });
  element.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail: 1 }));
}
