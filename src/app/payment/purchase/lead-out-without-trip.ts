import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { NEVER, throwError } from 'rxjs';
import { wayOutOf } from '../../core/navigation/flow';
import { SessionService } from '../../core/session/session-service';

/**
 * For a page about a trip whose load has failed: where the airline's session holds none any more, as after a change that was finished just
 * before a reload, another try would find none either. It leads out; any other failure stays one.
 */
export function leadOutWithoutTrip(): (failure: unknown) => Observable<never> {
  const [session, router, navigation] = [inject(SessionService), inject(Router), inject(NavController)];
  return (failure) => {
    // Who has discarded the trip is on the way already.
    if (session.hasBookingInState || router.currentNavigation()) return throwError(() => failure);
    void navigation.navigateRoot(wayOutOf(router.url, null), { replaceUrl: true });
    return NEVER;
  };
}
