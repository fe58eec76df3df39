import type { HttpEvent } from '@angular/common/http';
import { HttpErrorResponse, HttpResponse } from '@angular/common/http';
import type { MonoTypeOperatorFunction } from 'rxjs';
import { catchError, map, throwError } from 'rxjs';
import type { ErrorEntry } from './failure';
import { refusalIn } from './refusal';

/** An error that fails a request silently: the traveller sees no message, nothing is reported, and login and session stay as they are. */
export const quietRefusal = (code: string) => new Error(JSON.stringify({ error: { errors: [{ code }] }, report: false }));

/**
 * Silently fails a request whose token was refused after it had been replaced. Otherwise the refusal would sign out the next traveller, or
 * end the next session.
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
