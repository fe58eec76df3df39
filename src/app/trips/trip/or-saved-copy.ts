import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, switchMap, throwError } from 'rxjs';
import { errorCodeOf } from '../../core/api/failure';
import { ApiErrorCode } from '../../core/model/api-errors';
import { ErrorService } from '../../platform/errors/error-service';
import { NetworkService } from '../../platform/network/network-service';

/**
 * Returns a function that loads a page. If that fails, the page's saved copy opens in its place, and the load ends without a value. Whoever
 * has to log in sees no copy. `isSaved` tells whether there is one that may open after this failure.
 */
export function orSavedCopy() {
  const [network, router, errors] = [inject(NetworkService), inject(Router), inject(ErrorService)];
  const pathNow = () => router.url.split(/[?#]/)[0];
  return <T>(load$: Observable<T>, isSaved: (failure: unknown) => Observable<boolean>): Observable<T> =>
    defer(() => {
      const path = pathNow();
      const openCopy = (failure: unknown) =>
        isSaved(failure).pipe(
          switchMap((opens) => {
            // The traveller may have gone on in the meantime, and the copy would replace the next page.
            if (!opens || pathNow() !== path || router.currentNavigation()) return throwError(() => failure);
            errors.processError(failure);
            network.replacePage();
            return EMPTY;
          }),
        );
      const mustLogIn = (failure: unknown) => errorCodeOf(failure) === ApiErrorCode.IdentityTokenRefused;
      return load$.pipe(catchError((failure: unknown) => (mustLogIn(failure) ? throwError(() => failure) : openCopy(failure))));
    });
}
