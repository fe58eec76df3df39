import type { Signal } from '@angular/core';
import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, merge, Subject, switchMap, takeUntil, tap, throwIfEmpty } from 'rxjs';
import { pageVisits } from './page-visits';

/** What a page reads anew whenever it is shown. */
export interface VisitLoad<T> {
  readonly state: Signal<'loading' | 'ready' | 'failed'>;
  /** Of this visit; undefined until it is there. */
  readonly value: Signal<T | undefined>;
  /** Loads once more: after a failure, or because something has changed. */
  again(): void;
}

/**
 * Loads anew at each visit and ends with it: an answer for a page that was left changes nothing. A load that fails or brings nothing
 * reads as failed; show `<app-load-failure (again)="….again()" />` then. `keepsLast` leaves the last value on screen meanwhile.
 */
export function loadEachVisit<T>(load: () => Observable<T>, { keepsLast = false } = {}): VisitLoad<T> {
  const { entered$, left$ } = pageVisits();
  const wanted = new Subject<void>();
  const state = signal<'loading' | 'ready' | 'failed'>('loading');
  const value = signal<T | undefined>(undefined);
  const begin = () => {
    state.set('loading');
    if (!keepsLast) value.set(undefined);
    return load();
  };
  merge(entered$, wanted)
    .pipe(
      switchMap(() =>
        defer(begin).pipe(
          throwIfEmpty(),
          tap((loaded) => {
            value.set(loaded);
            state.set('ready');
          }),
          catchError(() => {
            state.set('failed');
            return EMPTY;
          }),
          takeUntil(left$),
        ),
      ),
      takeUntilDestroyed(),
    )
    .subscribe();
  return { state: state.asReadonly(), value: value.asReadonly(), again: () => wanted.next() };
}
