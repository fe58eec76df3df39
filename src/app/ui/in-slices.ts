import type { Signal } from '@angular/core';
import { computed, DestroyRef, effect, inject, linkedSignal, PendingTasks } from '@angular/core';

/** The rows that are drawn so far. A long list is drawn a few rows at a time, so that the browser can react to taps in between. */
export function inSlices<T>(rows: Signal<readonly T[]>, size: number): Signal<readonly T[]> {
  const pending = inject(PendingTasks);
  const count = linkedSignal<readonly T[], number>({
    source: rows,
    // If the list changes, as many of its new rows are drawn at once as were drawn before.
    computation: ({ length }, before) => (length && before?.source.length ? before.value : size),
  });
  let done: (() => void) | undefined;
  const rest = () => {
    done?.();
    done = undefined;
  };
  effect((onCleanup) => {
    if (count() >= rows().length) return rest();
    done ??= pending.add();
    const next = setTimeout(() => count.update((drawn) => drawn + size));
    onCleanup(() => clearTimeout(next));
  });
  inject(DestroyRef).onDestroy(rest);
  return computed(() => rows().slice(0, count()));
}
