import { inject, Injector } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { defer, filter, map, merge, mergeMap, take } from 'rxjs';
import type { SelectedExtras } from '../core/analytics/ecommerce/selected-extras';
import { MobileBookingRoutes } from '../core/navigation/routes';
import { StoreService } from '../core/state/store-service';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';

/**
 * When a traveller chooses other flights, the hotel and the car for the former ones are gone. This says so once the new flights are sold,
 * because the traveller can't add others before. Call it before the hotel's and the car's services are created, which forget them.
 */
export function tellOfGivenUp(chosen: SelectedExtras) {
  const { bookingReset$, booking$, tripEnd$ } = inject(StoreService);
  const injector = inject(Injector);
  let givenUp: string[] = [];

  const atHand = () => [...(chosen.getHotel() ? ['hotel'] : []), ...(chosen.getCar() ? ['rental car'] : [])];
  // The former flights may end twice: before the search for others, and before their sale.
  bookingReset$.subscribe((why) => (givenUp = why === 'replaced' ? [...givenUp, ...atHand()] : []));
  const tell = (names: string[]) => {
    const [were, them] = names.length > 1 ? ['were', 'them'] : ['was', 'it'];
    const text = `Your ${names.join(' and ')} ${were} part of the trip that you changed. You can add ${them} again under Extras.`;
    return injector.get(NotificationService).showSticky(text, { type: NotificationType.Warning });
  };
  const atExtras$ = defer(() => injector.get(Router).events).pipe(
    filter((event) => event instanceof NavigationEnd && event.urlAfterRedirects.startsWith(MobileBookingRoutes.Extras)),
  );
  booking$
    .pipe(
      filter(({ journeys }) => journeys.length > 0 && givenUp.length > 0),
      map(() => tell(givenUp.splice(0))),
      mergeMap((shown) =>
        merge(atExtras$, tripEnd$).pipe(
          take(1),
          mergeMap(() => shown),
        ),
      ),
    )
    .subscribe((toast) => injector.get(NotificationService).dismiss(toast));
}
