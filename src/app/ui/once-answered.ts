import type { Signal } from '@angular/core';
import { effect, signal } from '@angular/core';
import { taskAfterPaint } from './after-paint';

/** A copy of a value that takes long to draw. It changes only after the browser has painted the reaction to the tap. */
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
