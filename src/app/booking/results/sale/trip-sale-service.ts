import { inject, Injectable, Injector } from '@angular/core';
import type { Observable } from 'rxjs';
import { concat, defer, forkJoin, map, of, reduce, switchMap, tap } from 'rxjs';
import { AvailabilityService } from '../../../core/availability/availability-service';
import { BookingResetService } from '../../../core/booking/booking-reset-service';
import { BookingService } from '../../../core/booking/booking-service';
import type { TripToSell } from '../../../core/booking/trip-to-sell';
import type { Booking } from '../../../core/model/booking/booking';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { StoreService } from '../../../core/state/store-service';
import { giveUpCars } from '../../../travel-commerce/cars/give-up-cars';
import { InternationalService } from '../international-service';

/** Sells a trip in place of the session's booking, and adds bundles to it. */
@Injectable({ providedIn: 'root' })
export class TripSaleService {
  private readonly bookings = inject(BookingService);
  private readonly bookingReset = inject(BookingResetService);
  private readonly availability = inject(AvailabilityService);
  private readonly international = inject(InternationalService);
  private readonly store = inject(StoreService);
  private readonly injector = inject(Injector);

  /** Emits the sold booking, and fails if there is none. */
  sellAnew(trip: TripToSell): Observable<Booking> {
    return this.bookingReset.resetBooking().pipe(
      switchMap(({ data }) => {
        if (!data?.bookingReset) throw new Error('Reset Booking Failed');
        this.store.bundleDataSubject.next(null);
        this.international.clearGovtApproval();
        return forkJoin([this.bookings.sellTrip(trip), giveUpCars(this.injector)]);
      }),
      map(([{ data }]) => {
        const { booking, errorMessage } = data?.sellTripV2 ?? {};
        if (errorMessage || !booking?.fullBooking) throw new Error(errorMessage || 'Sell Trip Failed');
        return booking.fullBooking;
      }),
    );
  }

  /**
   * Sells the bundles one after the other, since each of them changes the booking. Skips journeys without a bundle and emits the final
   * booking. A rejected bundle is reported, or sold again if `ask` emits.
   */
  sellBundles(
    sold: Booking,
    codeOf: (index: number) => string | undefined,
    isRequired = false,
    ask?: (index: number) => Observable<void>,
  ): Observable<Booking> {
    const sales = sold.journeys.map(({ journeyKey }, i) => {
      const code = codeOf(i);
      const isWanted = !!code && code !== (BundleCode.NO as string);
      const sell = (): ReturnType<AvailabilityService['sellBundleHelper']> =>
        this.availability.sellBundleHelper(journeyKey, sold.passengers, code, !ask).pipe(
          tap((answer) => {
            if (isRequired && !answer) throw new Error('Sell Bundle Failed');
          }),
          switchMap((answer) => (ask && isWanted && !answer ? ask(i).pipe(switchMap(sell)) : of(answer))),
        );
      return defer(sell);
    });
    return concat(...sales).pipe(reduce((booking, answer) => answer?.data?.sellBundleV2?.booking?.fullBooking ?? booking, sold));
  }
}
