import { inject, Injector } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { defer, filter, map, merge, mergeMap, take } from 'rxjs';
import type { SelectedExtras } from '../core/analytics/ecommerce/selected-extras';
import { NewTrip } from '../core/booking/new-trip';
import { LOYALTY_BENEFIT_NOTE } from '../core/config/shared-texts';
import type { Booking } from '../core/model/booking/booking';
import { hasPriorityBoarding } from '../core/model/booking/bundles';
import type { PerExtra } from '../core/model/booking/ssr-codes';
import { SsrCode } from '../core/model/booking/ssr-codes';
import { MobileBookingRoutes } from '../core/navigation/routes';
import { StoreService } from '../core/state/store-service';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';

const NAMES: PerExtra<string> = {
  [SsrCode.PetInCabin]: 'pet',
  [SsrCode.TavroBy]: 'priority boarding',
  [SsrCode.RefundableToOriginalFormOfPayment]: 'full refund option',
  [SsrCode.Wifi]: undefined,
};

/** The extras that travellers have chosen. Leaves out those that a bundle includes or a member gets, because other flights bring them, too. */
function extrasOn({ journeys }: Booking): string[] {
  const guests = journeys.flatMap(({ segments }) => segments.flatMap(({ passengerSegment }) => passengerSegment.map(({ value }) => value)));
  const codes = guests.flatMap(({ ssrs, bundleCode }) =>
    (ssrs ?? [])
      .filter(
        ({ note, ssrCode }) =>
          note !== LOYALTY_BENEFIT_NOTE && !(ssrCode === (SsrCode.TavroBy as string) && hasPriorityBoarding(bundleCode)),
      )
      .map(({ ssrCode }) => ssrCode),
  );
  return Object.entries(NAMES).flatMap(([code, name]) => (name && codes.includes(code) ? [name] : []));
}

/**
 * When a traveller chooses other flights, the extras for the former ones are gone. This says so once the new flights are sold, because the
 * traveller can't add others before. Call it before the hotel's and the car's services are created, which forget them.
 */
export function tellOfGivenUp(chosen: SelectedExtras) {
  const { bookingReset$, booking$, bookingCommittedSubject } = inject(StoreService);
  const { ended$ } = inject(NewTrip);
  const injector = inject(Injector);
  let givenUp: string[] = [];

  const atHand = (booking: Booking | null) => [
    ...(chosen.getHotel() ? ['hotel'] : []),
    ...(chosen.getCar() ? ['rental car'] : []),
    ...(booking ? extrasOn(booking) : []),
  ];
  // The former flights may end twice: before the search for others, and before their sale. In between, the traveller may open a booked trip.
  bookingReset$
    .pipe(filter((dropped) => !dropped?.recordLocator && !bookingCommittedSubject.value))
    .subscribe((dropped) => (givenUp = [...givenUp, ...atHand(dropped)]));
  ended$.subscribe(() => (givenUp = []));
  const tell = (names: string[]) => {
    const [were, them] = names.length > 1 ? ['were', 'them'] : ['was', 'it'];
    const list = new Intl.ListFormat('en-US').format(names);
    const text = `Your ${list} ${were} part of the trip that you changed. You can add ${them} again under Extras.`;
    return injector.get(NotificationService).showSticky(text, { type: NotificationType.Warning });
  };
  const atExtras$ = defer(() => injector.get(Router).events).pipe(
    filter((event) => event instanceof NavigationEnd && event.urlAfterRedirects.startsWith(MobileBookingRoutes.Extras)),
  );
  booking$
    .pipe(
      filter(({ journeys, recordLocator }) => journeys.length > 0 && !recordLocator && givenUp.length > 0),
      map(() => tell(givenUp.splice(0))),
      mergeMap((shown) =>
        merge(atExtras$, ended$).pipe(
          take(1),
          mergeMap(() => shown),
        ),
      ),
    )
    .subscribe((toast) => injector.get(NotificationService).dismiss(toast));
}
