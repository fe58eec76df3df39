import type { Signal } from '@angular/core';
import { effect, signal } from '@angular/core';
import { taskAfterPaint } from './after-paint';

/** Follows a value that is long in drawing, once the screen has answered the tap that changed it. */
export function onceAnswered<T>(source: Signal<T>, first: T): Signal<T> {
  const shown = signal(first);
  const later = taskAfterPaint();
  effect((onCleanup) => {
    const value = source();
    let isLatest = true;
    onCleanup(() => (isLatest = false));
    later(() => isLatest && shown.set(value));
  });
  return shown.asReadonly();
}
