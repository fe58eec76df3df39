import type { Signal } from '@angular/core';
import { linkedSignal, signal } from '@angular/core';

const isPressed = signal(false);
// A native select opens at once, and so does the menu of the other mouse button. Neither reports the release.
addEventListener('pointerdown', ({ button, target }) => isPressed.set(!button && (target as Element).localName !== 'select'), true);
for (const end of ['pointerup', 'pointercancel']) addEventListener(end, () => isPressed.set(false), true);

/**
 * A copy of a value that stays the same while the mouse button is down. For messages that appear when a field loses the focus: they would
 * move the next field away from the mouse before the traveller releases the button, and the click would miss it.
 */
export const onceReleased = <T>(source: Signal<T>): Signal<T> =>
  linkedSignal<{ value: T; isPressed: boolean }, T>({
    source: () => ({ value: source(), isPressed: isPressed() }),
    computation: (now, before) => (now.isPressed && before ? before.value : now.value),
  }).asReadonly();
