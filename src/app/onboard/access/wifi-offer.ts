import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, switchMap, tap } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import type { Booking } from '../../core/model/booking/booking';
import { isUserOnBooking } from '../../core/model/booking/booking-predicates';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import type { GuestSsrOffer } from '../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { balanceOf, hasWifi } from './access-rules';
import { HourLong } from './hour-long';
import { knownCardHolder } from './known-card-holder';
import { wifiAlreadyPurchasedMessage } from './wifi-documents';
import { WifiTrip } from './wifi-trip';

/** Asks what wifi costs on the trip, and sells it: one for the whole journey, in the first guest's name. */
@Injectable({ providedIn: 'root' })
export class WifiOffer {
  private readonly trip = inject(WifiTrip);
  private readonly visits = inject(BookingVisits);
  private readonly ssrs = inject(SsrService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  private readonly prices = new HourLong<number>();

  /** In dollars. Nothing stays in the session. */
  getPrice(): Observable<number> {
    return defer(() => {
      const request = this.request();
      const known = this.prices.get(request.recordLocator);
      if (known !== undefined) return of(known);
      return this.visits
        .during(request, (booking) => this.find(booking))
        .pipe(
          map(({ price }) => price),
          tap((price) => this.prices.set(request.recordLocator, price)),
        );
    });
  }

  forget() {
    this.prices.clear();
  }

  /** The booking stays in the session, to be paid. */
  sell(): Observable<Booking> {
    return defer(() =>
      this.visits.during(this.request(), (booking, keep) =>
        this.find(booking).pipe(
          switchMap(({ ssrKey }) => this.ssrs.addSsrs([{ ssrKey, count: 1 }])),
          map(({ data, errors }) => {
            const sold = data?.addSsr?.booking?.fullBooking;
            if (!sold || errors || data.addSsr?.errorCode) throw new Error('The airline added no wifi to the booking.');
            return sold;
          }),
          tap({
            next: keep,
            error: (failure: unknown) => this.errors.processError(new Error('addWifiSsrtoBooking error', { cause: failure })),
          }),
        ),
      ),
    );
  }

  /** Takes up a booking whose wifi is still to be paid. */
  retrieveBooking(): Observable<Booking> {
    return defer(() =>
      this.visits.during(this.request(), (booking, keep) => {
        keep();
        return of(booking);
      }),
    );
  }

  private request(): BookingRequest {
    const { wifiRetrieveBookingRequest: request } = this.trip.info();
    if (!request) throw new Error('No trip for wifi.');
    return request;
  }

  private find(booking: Booking): Observable<GuestSsrOffer> {
    const journeyKey = this.trip.info().journeyKey ?? '';
    if (hasWifi(booking, journeyKey) && balanceOf(booking) <= 0) throw new Error(wifiAlreadyPurchasedMessage);
    const passengerKeys = booking.passengers.map(({ value }) => value.passengerKey);
    return this.memberId(booking).pipe(
      switchMap((memberId) => this.ssrs.getSsrAvailability({ memberId, passengerKeys })),
      map(({ data }) => {
        const [wifi] = getAvailableSsrs(data?.ssrAvailability, { journeyKeys: [journeyKey], ssrCodes: [SsrCode.Wifi] });
        const offer = wifi?.passengersAvailability.find(({ value }) => value.passengerKey === passengerKeys[0]);
        if (!offer) throw new Error('The booking is offered no wifi.');
        return offer.value;
      }),
    );
  }

  /** Who holds the airline's card, and flies along, pays nothing. */
  private memberId(booking: Booking): Observable<string | null> {
    const { authenticated, user } = this.store.snapshot();
    if (!authenticated || !isUserOnBooking({ user, booking })) return of(null);
    return knownCardHolder(this.store).pipe(map((isCardHolder) => (isCardHolder && user?.customerProgramNumber) || null));
  }
}
