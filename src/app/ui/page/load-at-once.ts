import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, startWith, Subject, switchMap, tap, throwIfEmpty } from 'rxjs';
import type { VisitLoad } from './load-each-visit';

/** Like `loadEachVisit`, but for a page that is created again for each visit: loading starts when the page is created. */
export function loadAtOnce<T>(load: () => Observable<T>): VisitLoad<T> {
  const wanted = new Subject<void>();
  const state = signal<'loading' | 'ready' | 'failed'>('loading');
  const value = signal<T | undefined>(undefined);
  wanted
    .pipe(
      startWith(undefined),
      tap(() => state.set('loading')),
      switchMap(() =>
        defer(load).pipe(
          throwIfEmpty(),
          tap((loaded) => {
            value.set(loaded);
            state.set('ready');
          }),
          catchError(() => {
            state.set('failed');
            return EMPTY;
          }),
        ),
      ),
      takeUntilDestroyed(),
    )
    .subscribe();
  return { state: state.asReadonly(), value: value.asReadonly(), again: () => wanted.next() };
}
