import type { Signal } from '@angular/core';
import { DestroyRef, DOCUMENT, inject, signal } from '@angular/core';

/** Whether the screen matches the query, for decisions that CSS alone can't make. */
export function mediaQuery(query: string): Signal<boolean> {
  const list = inject(DOCUMENT).defaultView?.matchMedia(query);
  const matches = signal(!!list?.matches);
  const follow = (event: MediaQueryListEvent) => matches.set(event.matches);
  list?.addEventListener('change', follow);
  inject(DestroyRef).onDestroy(() => list?.removeEventListener('change', follow));
  return matches.asReadonly();
}
