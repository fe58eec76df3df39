import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, switchMap, tap } from 'rxjs';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import { PendingCommit } from '../../core/booking/pending-commit';
import type { Booking } from '../../core/model/booking/booking';
import { isUserOnBooking } from '../../core/model/booking/booking-predicates';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import type { GuestSsrOffer } from '../../core/requests/ssr-availability';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { balanceOf, isWifiBooked } from './access-rules';
import { HourLong } from './hour-long';
import { knownCardHolder } from './known-card-holder';
import { WifiAlreadyPurchased } from './wifi-documents';
import { WifiTrip } from './wifi-trip';

/** Reads the price of wifi on the trip, and sells it: once for the whole journey, in the first guest's name. */
@Injectable({ providedIn: 'root' })
export class WifiOffer {
  private readonly trip = inject(WifiTrip);
  private readonly visits = inject(BookingVisits);
  private readonly ssrs = inject(SsrService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly pending = inject(PendingCommit);

  private readonly prices = new HourLong<number>();

  /** In dollars. Leaves nothing in the session. */
  getPrice(): Observable<number> {
    return defer(() => {
      const request = this.request();
      const known = this.prices.get(this.buyer(request));
      if (known !== undefined) return of(known);
      const unsettled = this.unsettled(request);
      return (unsettled ? this.readOffer(unsettled) : this.visits.during(request, (booking) => this.find(booking))).pipe(
        map(({ price }) => price),
        tap((price) => this.prices.set(this.buyer(request), price)),
      );
    });
  }

  forget() {
    this.prices.clear();
  }

  /** The booking stays in the session if the traveller still wants to pay for it. */
  sell(isWanted: () => boolean): Observable<Booking> {
    return this.takeUp(isWanted, (booking) => {
      // Wifi that is added a second time would be charged, too.
      const isOwed = isWifiBooked(booking, this.trip.info().journeyKey ?? '') && balanceOf(booking) > 0;
      return isOwed ? of(booking) : this.add(booking);
    });
  }

  /** Opens a booking whose wifi still has to be paid for. */
  retrieveBooking(isWanted: () => boolean): Observable<Booking> {
    return this.takeUp(isWanted, (booking) => of(booking));
  }

  private takeUp(isWanted: () => boolean, work: (booking: Booking) => Observable<Booking>): Observable<Booking> {
    return defer(() => {
      const request = this.request();
      const unsettled = this.unsettled(request);
      if (unsettled) return of(unsettled);
      return this.visits.during(request, (booking, keep) => work(booking).pipe(tap(() => isWanted() && keep())));
    });
  }

  /**
   * The trip in hand, if the outcome of its payment is unknown. The payment page finds that out before anybody can pay again, but only if
   * the trip stays in hand until then.
   */
  private unsettled({ recordLocator }: BookingRequest): Booking | undefined {
    const { booking } = this.store.snapshot();
    return booking?.recordLocator === recordLocator && this.pending.sent ? booking : undefined;
  }

  private add(booking: Booking): Observable<Booking> {
    return this.find(booking).pipe(
      switchMap(({ ssrKey }) => this.ssrs.addSsrs([{ ssrKey, count: 1 }])),
      map(({ data, errors }) => {
        const sold = data?.addSsr?.booking?.fullBooking;
        if (!sold || errors || data.addSsr?.errorCode) throw new Error('The airline added no wifi to the booking.');
        return sold;
      }),
      tap({ error: (failure: unknown) => this.errors.processError(new Error('addWifiSsrtoBooking error', { cause: failure })) }),
    );
  }

  /** The price depends on the member and on whether they hold the airline's card, which the app may learn late. */
  private buyer({ recordLocator }: BookingRequest) {
    return `${recordLocator} ${this.store.snapshot().user?.id} ${this.store.isCardHolderSubject.value}`;
  }

  private request(): BookingRequest {
    const { wifiRetrieveBookingRequest: request } = this.trip.info();
    if (!request) throw new Error('No trip for wifi.');
    return request;
  }

  private find(booking: Booking): Observable<GuestSsrOffer> {
    const journeyKey = this.trip.info().journeyKey ?? '';
    if (isWifiBooked(booking, journeyKey) && balanceOf(booking) <= 0) throw new WifiAlreadyPurchased();
    return this.readOffer(booking);
  }

  private readOffer(booking: Booking): Observable<GuestSsrOffer> {
    const journeyKey = this.trip.info().journeyKey ?? '';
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

  /** A holder of the airline's card who is on the trip pays nothing. */
  private memberId(booking: Booking): Observable<string | null> {
    const { authenticated, user } = this.store.snapshot();
    if (!authenticated || !isUserOnBooking({ user, booking })) return of(null);
    return knownCardHolder(this.store).pipe(map((isCardHolder) => (isCardHolder && user?.customerProgramNumber) || null));
  }
}
