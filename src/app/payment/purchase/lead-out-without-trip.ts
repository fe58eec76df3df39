import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { NEVER, throwError } from 'rxjs';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';

/**
 * Handles a failed load on a page about a trip. If the airline's session no longer has a trip, for example after a change that finished
 * just before a reload, another try can't help, so this leads out of the page. Any other failure is passed on.
 */
export function leadOutWithoutTrip(): (failure: unknown) => Observable<never> {
  const [session, router, navigation] = [inject(SessionService), inject(Router), inject(NavController)];
  return (failure) => {
    // A traveller who has discarded the trip is already on the way to another page.
    if (session.hasBookingInState || router.currentNavigation()) return throwError(() => failure);
    void navigation.navigateRoot(wayOutOf(router.url, null), { replaceUrl: true });
    return NEVER;
  };
}
