import type { Signal } from '@angular/core';
import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, filter, merge, NEVER, Subject, switchMap, takeUntil, tap, throwIfEmpty } from 'rxjs';
import { pageRestored } from '../../platform/browser/page-restored';
import { pageVisits } from './page-visits';

/** Data that a page loads. While it loads and after a failure, the page shows `<app-load-state [load]="load" … />` in its place. */
export interface VisitLoad<T> {
  readonly state: Signal<'loading' | 'ready' | 'failed'>;
  /** The data of the current visit, or undefined until it has loaded. */
  readonly value: Signal<T | undefined>;
  /** Loads again, after a failure or because something has changed. */
  again(): void;
}

/** Loads whenever `again` is called. If loading returns nothing, it has failed, too. */
function loadOnDemand<T>(load: () => Observable<T>, keepsLast: boolean, left$: Observable<unknown>): VisitLoad<T> {
  const wanted = new Subject<void>();
  const state = signal<'loading' | 'ready' | 'failed'>('loading');
  const value = signal<T | undefined>(undefined);
  const begin = () => {
    state.set('loading');
    if (!keepsLast) value.set(undefined);
    return load();
  };
  wanted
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

/**
 * Loads data every time the page is entered. Leaving the page cancels the request, so that a late answer changes nothing. With `keepsLast`,
 * the previous value stays on screen while the page loads again.
 */
export function loadEachVisit<T>(load: () => Observable<T>, { keepsLast = false } = {}): VisitLoad<T> {
  const { entered$, left$, isShown } = pageVisits();
  const visit = loadOnDemand(load, keepsLast, left$);
  // A browser that opens another site, such as the login page, breaks off all requests. If the traveller goes back, Safari shows the page as
  // it left it, with the failure.
  const restored$ = pageRestored().pipe(filter(() => isShown() && visit.state() === 'failed'));
  merge(entered$, restored$)
    .pipe(takeUntilDestroyed())
    .subscribe(() => visit.again());
  return visit;
}

/** Like `loadEachVisit`, but for a page that is created again for each visit: loading starts when the page is created. */
export function loadAtOnce<T>(load: () => Observable<T>): VisitLoad<T> {
  const visit = loadOnDemand(load, true, NEVER);
  visit.again();
  return visit;
}
