/*
 * Waits during each visit to the seats page for an agency booking whose bundles are settled, then
 * sends its cart to analytics. The tracking service remembers the report across visits until the
 * booking is reset, so returning to the page doesn't repeat it.
 */
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, switchMap, take, takeUntil, withLatestFrom } from 'rxjs';
import { CartEvents } from '../../core/analytics/cart/cart-events';
import type { Booking } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';
import { StoreService } from '../../core/state/store-service';
import type { PageVisits } from '../../ui/page/page-visits';
import { OtaTrackingService } from '../search/travel-agency/ota-tracking-service';

const SEATS_CART = 'seats_cart';

/** Whether each journey has its bundle or was sold without one. */
export const otaBundlesResolved = ({ journeys }: Booking) =>
  !!journeys.length &&
  journeys.every(
    ({ segments: [first] }) => first?.fares?.[0]?.productClass === ProductClass.NO || !!first?.passengerSegment[0]?.value.bundleCode,
  );

/** Reports the cart of a booking made through a travel agency's link, once, as soon as its bundles are sold. */
export function reportAgencyCart({ entered$, left$ }: Pick<PageVisits, 'entered$' | 'left$'>) {
  // inject and takeUntilDestroyed need an injection context, so call this from a constructor or a
  // field initializer.
  const [store, cart, tracking] = [inject(StoreService), inject(CartEvents), inject(OtaTrackingService)];
  const isDue = (booking: Booking, source: string | null) =>
    source === 'ota' && !tracking.hasOtaEvent(SEATS_CART) && otaBundlesResolved(booking);
  // Only a new booking triggers the check; the source and the multiplier are merely read at that
  // moment. Leaving the page ends the wait, and the next visit starts another.
  entered$
    .pipe(
      switchMap(() =>
        store.booking$.pipe(
          withLatestFrom(store.bookingSource$, store.loyaltyPointsRewardMultiplier$),
          filter(([booking, source]) => isDue(booking, source)),
          take(1),
          takeUntil(left$),
        ),
      ),
      takeUntilDestroyed(),
    )
    .subscribe(([booking, , { multiplier, rateSource }]) => {
      cart.sendCart(booking, multiplier, rateSource);
      // Marked after sending, so an exception in sendCart leaves the event unreported.
      tracking.addOtaEvent(SEATS_CART);
    });
}
