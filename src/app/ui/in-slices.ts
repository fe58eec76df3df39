import type { Signal } from '@angular/core';
import { computed, DestroyRef, effect, inject, linkedSignal, PendingTasks } from '@angular/core';

/** The rows that are drawn already: a long list comes a few at a time, so that a tap is answered in between. */
export function inSlices<T>(rows: Signal<readonly T[]>, size: number): Signal<readonly T[]> {
  const pending = inject(PendingTasks);
  const count = linkedSignal<readonly T[], number>({
    source: rows,
    // Newer rows take the place of those that are there.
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
