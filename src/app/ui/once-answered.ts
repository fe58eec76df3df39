import type { Signal } from '@angular/core';
import { effect, inject, PendingTasks, signal } from '@angular/core';
import { afterPaint } from './after-paint';

/** Follows a value that is long in drawing, once the screen has answered the tap that changed it. */
export function onceAnswered<T>(source: Signal<T>, first: T): Signal<T> {
  const shown = signal(first);
  const pending = inject(PendingTasks);
  effect((onCleanup) => {
    const value = source();
    const done = pending.add();
    let isLatest = true;
    afterPaint(() => {
      if (isLatest) shown.set(value);
      done();
    });
    onCleanup(() => {
      isLatest = false;
      done();
    });
  });
  return shown.asReadonly();
}
