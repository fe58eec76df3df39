import type { HttpEvent } from '@angular/common/http';
import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import type { MonoTypeOperatorFunction } from 'rxjs';
import { catchError, map, throwError } from 'rxjs';
import type { ErrorEntry } from './failure';
import { refusalIn } from './refusal';

/** Fails a request without a word to the traveller, a report, or any consequence for who is signed in and which session is in hand. */
export const quietRefusal = (code: string) => new Error(JSON.stringify({ error: { errors: [{ code }] }, report: false }));

/**
 * The refusal of a token that has been replaced since fails the request and nothing else: neither the next traveller is signed out for it,
 * nor does the next session end.
 */
export const quietWhenLate = (code: string, isLate: () => boolean): MonoTypeOperatorFunction<HttpEvent<unknown>> => {
  const check = (refusal: ErrorEntry | undefined) => {
    if (refusal?.code === code && isLate()) throw quietRefusal(code);
  };
  return (answer$) =>
    answer$.pipe(
      map((event) => {
        if (event instanceof HttpResponse) check(refusalIn(event.body, event.status, event.url ?? ''));
        return event;
      }),
      catchError((failure: unknown) => {
        if (failure instanceof HttpErrorResponse) check(refusalIn(failure.error, failure.status, failure.url ?? ''));
        return throwError(() => failure);
      }),
    );
};
