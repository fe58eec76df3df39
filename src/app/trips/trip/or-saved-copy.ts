import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, switchMap, throwError } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';

/**
 * Returns a function that loads a page. If that fails while the airline can't be reached, the page's saved copy opens in its place, and the
 * load ends without a value. `isSaved` tells whether there is a copy that may open after this failure.
 */
export function orSavedCopy() {
  const [network, router] = [inject(NetworkService), inject(Router)];
  const pathNow = () => router.url.split(/[?#]/)[0];
  return <T>(load$: Observable<T>, isSaved: (failure: unknown) => Observable<boolean>): Observable<T> =>
    defer(() => {
      const path = pathNow();
      const openCopy = (failure: unknown) =>
        isSaved(failure).pipe(
          switchMap((opens) => {
            // The traveller may have gone on in the meantime, and the copy would replace the next page.
            if (!opens || pathNow() !== path || router.currentNavigation()) return throwError(() => failure);
            network.replacePage();
            return EMPTY;
          }),
        );
      return load$.pipe(catchError((failure: unknown) => (network.isHeldUp() ? openCopy(failure) : throwError(() => failure))));
    });
}
