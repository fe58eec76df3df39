import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { concat, defer, map, reduce, switchMap, tap } from 'rxjs';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { BookingResetService } from '../../../core/booking/booking-reset-service';
import { BookingService } from '../../../core/booking/booking-service';
import type { TripToSell } from '../../../core/booking/trip-to-sell';
import type { Booking } from '../../../core/model/booking/booking';
import { StoreService } from '../../../core/state/store-service';

/** Sells a trip in place of the session's booking, and bundles onto it. */
@Injectable({ providedIn: 'root' })
export class TripSaleService {
  private readonly bookings = inject(BookingService);
  private readonly bookingReset = inject(BookingResetService);
  private readonly availability = inject(AvailabilityService);
  private readonly store = inject(StoreService);

  /** Delivers the booking sold, and fails without one. */
  sellAnew(trip: TripToSell): Observable<Booking> {
    return this.bookingReset.resetBooking().pipe(
      switchMap(({ data }) => {
        if (!data?.bookingReset) throw new Error('Reset Booking Failed');
        this.store.bundleDataSubject.next(null);
        return this.bookings.sellTrip(trip);
      }),
      map(({ data }) => {
        const { booking, errorMessage } = data?.sellTripV2 ?? {};
        if (errorMessage || !booking?.fullBooking) throw new Error(errorMessage || 'Sell Trip Failed');
        return booking.fullBooking;
      }),
    );
  }

  /** One after the other, since each changes the booking. A way without a bundle is passed over. Delivers the booking as the last one left it. */
  sellBundles(sold: Booking, codeOf: (index: number) => string | undefined, isRequired = false): Observable<Booking> {
    const sales = sold.journeys.map(({ journeyKey }, i) =>
      defer(() => this.availability.sellBundleHelper(journeyKey, sold.passengers, codeOf(i))).pipe(
        tap((answer) => {
          if (isRequired && !answer) throw new Error('Sell Bundle Failed');
        }),
      ),
    );
    return concat(...sales).pipe(reduce((booking, answer) => answer?.data?.sellBundleV2?.booking?.fullBooking ?? booking, sold));
  }
}
