import type { Signal } from '@angular/core';
import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, merge, Subject, switchMap, takeUntil, tap, throwIfEmpty } from 'rxjs';
import { pageRestored } from '../../platform/browser/page-restored';
import { pageVisits } from './page-visits';

/** Data that a page loads every time it is shown. */
export interface VisitLoad<T> {
  readonly state: Signal<'loading' | 'ready' | 'failed'>;
  /** The data of the current visit, or undefined until it has loaded. */
  readonly value: Signal<T | undefined>;
  /** Loads again, after a failure or because something has changed. */
  again(): void;
}

/**
 * Loads data every time the page is entered. Leaving the page cancels the request, so that a late answer changes nothing. If loading fails
 * or returns nothing, the state is "failed", and the page should show `<app-load-failure (again)="….again()" />`. With `keepsLast`, the
 * previous value stays on screen while the page loads again.
 */
export function loadEachVisit<T>(load: () => Observable<T>, { keepsLast = false } = {}): VisitLoad<T> {
  const { entered$, left$, isShown } = pageVisits();
  const wanted = new Subject<void>();
  const state = signal<'loading' | 'ready' | 'failed'>('loading');
  const value = signal<T | undefined>(undefined);
  const begin = () => {
    state.set('loading');
    if (!keepsLast) value.set(undefined);
    return load();
  };
  // A browser that opens another site, such as the login page, breaks off all requests. If the traveller goes back, Safari shows the page as
  // it left it, with the failure.
  const restored$ = pageRestored().pipe(filter(() => isShown() && state() === 'failed'));
  merge(entered$, wanted, restored$)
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
