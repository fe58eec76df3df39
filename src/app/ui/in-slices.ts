import type { Signal } from '@angular/core';
import { computed, DestroyRef, effect, inject, linkedSignal, PendingTasks } from '@angular/core';

/**
 * The rows that are drawn so far. A long list is drawn a few rows at a time, so that the browser can react to taps in between. If the same
 * place shows several lists in turn, `list` says which one.
 */
export function inSlices<T>(rows: Signal<readonly T[]>, size: number, list?: Signal<unknown>): Signal<readonly T[]> {
  const pending = inject(PendingTasks);
  const count = linkedSignal<{ length: number; list: unknown }, number>({
    source: () => ({ length: rows().length, list: list?.() }),
    // If the rows of a list change, as many new ones are drawn at once as were drawn before.
    computation: (now, before) => (now.length && before?.source.length && now.list === before.source.list ? before.value : size),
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
