import type { Signal } from '@angular/core';
import { linkedSignal } from '@angular/core';

/**
 * A copy of a value that stays as it was last shown while the page is busy. Use it for a total that adds unsaved changes to the booking's
 * price: during the save, the booking already has some of them, and they would count twice.
 */
export function frozenWhile<T>(isBusy: Signal<boolean>, value: Signal<T>): Signal<T> {
  return linkedSignal<boolean, T>({
    source: isBusy,
    computation: (busy, before) => (busy && before ? before.value : value()),
  });
}
