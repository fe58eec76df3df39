import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, EMPTY, switchMap, throwError } from 'rxjs';
import { BACK_ONLINE } from '../../core/navigation/offline-routes';
import { NetworkService } from '../../platform/network/network-service';

/**
 * Returns a function that loads a page. If that fails while the airline can't be reached, the page's saved copy opens in its place, and the
 * load ends without a value. `isSaved` tells whether there is a copy that may open after this failure.
 */
export function orSavedCopy() {
  const [network, router] = [inject(NetworkService), inject(Router)];
  const pathNow = () => router.url.split(/[?#]/)[0];
  let lastNavigation: number | undefined;
  /** Whether the page has just replaced its saved copy, because the gateway answers again. The services behind it may still be down. */
  const replacesCopy = () => {
    const { id, extras } = router.currentNavigation() ?? router.lastSuccessfulNavigation() ?? {};
    const isFirstLoad = id !== lastNavigation;
    lastNavigation = id;
    return isFirstLoad && extras?.info === BACK_ONLINE;
  };
  return <T>(load$: Observable<T>, isSaved: (failure: unknown) => Observable<boolean>): Observable<T> =>
    defer(() => {
      const path = pathNow();
      const isReplacement = replacesCopy();
      const openCopy = (failure: unknown) =>
        isSaved(failure).pipe(
          switchMap((opens) => {
            // The traveller may have gone on in the meantime, and the copy would replace the next page.
            if (!opens || pathNow() !== path || router.currentNavigation()) return throwError(() => failure);
            network.replacePage();
            return EMPTY;
          }),
        );
      const opensCopy = () => network.isHeldUp() || isReplacement;
      return load$.pipe(catchError((failure: unknown) => (opensCopy() ? openCopy(failure) : throwError(() => failure))));
    });
}
