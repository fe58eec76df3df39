/*
 * Callers hand an observable to run, which sends it through a Subject into switchMap, and read the
 * progress from two read-only signals. Call latestSearch in an injection context, since inject and
 * takeUntilDestroyed depend on one.
 */
import { inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, EMPTY, finalize, Subject, switchMap } from 'rxjs';
import { ErrorService } from '../../../platform/errors/error-service';
import { pageVisits } from '../../../ui/page/page-visits';

/** Runs a page's flight searches. A new search cancels the one before, and leaving the page cancels the last. */
export function latestSearch() {
  const errors = inject(ErrorService);
  const [isRunning, hasFailed] = [signal(false), signal(false)];
  const wanted = new Subject<Observable<unknown>>();
  const run = (flights$: Observable<unknown>) => wanted.next(flights$);
  wanted
    .pipe(
      switchMap((flights$) => {
        // A new search also clears the failure of the one before.
        isRunning.set(true);
        hasFailed.set(false);
        return flights$.pipe(
          catchError((error: unknown) => {
            // The error is caught inside switchMap. If it reached the outer stream, that would
            // end, and later searches would never start.
            hasFailed.set(true);
            errors.processError(new Error('Availability search error'), { error });
            return EMPTY;
          }),
          finalize(() => isRunning.set(false)),
        );
      }),
      takeUntilDestroyed(),
    )
    .subscribe();
  // EMPTY replaces the running search and completes at once, so both signals end up false.
  pageVisits()
    .left$.pipe(takeUntilDestroyed())
    .subscribe(() => run(EMPTY));
  return { isRunning: isRunning.asReadonly(), hasFailed: hasFailed.asReadonly(), run };
}
