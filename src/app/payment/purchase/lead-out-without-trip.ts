import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { from, NEVER, switchMap, throwError } from 'rxjs';
import { errorEntryOf } from '../../core/api/failure';
import { requestOf } from '../../core/booking/booking-data-service';
import { isOutdated } from '../../core/booking/commit-failure';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';

/**
 * Handles a failed load on a page about a trip. If the trip has changed since the traveller began, this opens it anew. If the airline's
 * session no longer has a trip, for example after a change that finished just before a reload, another try can't help, so this leads out of
 * the page. Any other failure is passed on.
 */
export function leadOutWithoutTrip(): (failure: unknown) => Observable<never> {
  const [session, store, outdated] = [inject(SessionService), inject(StoreService), inject(OutdatedTrip)];
  const [router, navigation] = [inject(Router), inject(NavController)];
  return (failure) => {
    const failed$ = throwError(() => failure);
    const { booking } = store.snapshot();
    if (booking && isOutdated(failure)) {
      const left$ = from(outdated.showNews(errorEntryOf(failure).message ?? TRIP_CHANGED, requestOf(booking)));
      return left$.pipe(switchMap((hasLeft) => (hasLeft ? NEVER : failed$)));
    }
    // A traveller who has discarded the trip is already on the way to another page.
    if (session.hasBookingInState || router.currentNavigation()) return failed$;
    void navigation.navigateRoot(wayOutOf(router.url, null), { replaceUrl: true });
    return NEVER;
  };
}
