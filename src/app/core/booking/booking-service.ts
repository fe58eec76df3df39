import { inject, Injectable } from '@angular/core';
import type { MonoTypeOperatorFunction, Observable } from 'rxjs';
import { of, switchMap, tap } from 'rxjs';
import { SALE_LIMIT } from '../api/answer-limit';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import type { Booking } from '../model/booking/booking';
import { keepBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';
import { BUNDLE_AVAILABILITY, DELETE_JOURNEYS, MOVE_TRIP, SELL_TRIP } from './booking-documents';
import { GENERIC_BOOKING_FRAGMENT } from './booking-fragments';
import { BookingGateway, BY_SESSION, BY_SESSION_ON_GRAPH_PATH } from './booking-gateway';
import type { BookingOutcome } from './changed-booking';
import { buildTripCreateMutation } from './reservation-documents';
import type { TripToSell } from './trip-to-sell';
import { tripForGuestsOf } from './trip-to-sell';

/** Adds journeys to the session's booking, exchanges them and removes them. No change is final before the commit. */
@Injectable({ providedIn: 'root' })
export class BookingService {
  private readonly gateway = inject(BookingGateway);
  private readonly navApi = inject(NavApiService);
  private readonly bookings = inject(BookingDataService);
  private readonly store = inject(StoreService);

  sellTrip(trip: TripToSell): Observable<GraphqlResult<{ sellTripV2?: BookingOutcome | null }>> {
    return this.gateway
      .mutate<{ sellTripV2?: BookingOutcome | null }>(SELL_TRIP, { trip }, BY_SESSION)
      .pipe(this.keepSold(({ data }) => data?.sellTripV2?.booking?.fullBooking));
  }

  /** Sells a trip from a request in the reservation system's own format. */
  createTripGraph(request: object): Observable<BookingReply> {
    const query = buildTripCreateMutation(GENERIC_BOOKING_FRAGMENT);
    return this.navApi
      .graph<NonNullable<BookingReply['data']>>({ name: 'tripCreate', query, variables: { request }, limit: SALE_LIMIT })
      .pipe(this.keepSold(({ data, errors }) => (errors ? null : data?.booking)));
  }

  /** The store still contains the journeys until the booking is read again. */
  deleteJourneys(journeyKeys: readonly string[]) {
    return this.gateway.mutate(DELETE_JOURNEYS, { journeyKeys }, BY_SESSION_ON_GRAPH_PATH);
  }

  /** Puts a booking's guests back into the session after its journeys have been removed. */
  sellEmptyTrip(booking: Booking) {
    return this.sellTrip(tripForGuestsOf(booking));
  }

  /** Removes journeys, then reads and returns the remaining booking. */
  cancelJourneys(journeyKeys: readonly string[], sellsEmptyTrip: boolean, booking: Booking): Observable<BookingReply> {
    return this.deleteJourneys(journeyKeys).pipe(
      switchMap(() => (sellsEmptyTrip ? this.sellEmptyTrip(booking) : of(null))),
      switchMap(() => this.bookings.getBookingFromState()),
    );
  }

  /** Exchanges a journey of a committed booking. Its bundle, bags and special services move with it. */
  moveTrip(recordLocator: string, fromJourneyKey: string, toJourneyKey: string, fare: { fareKey: string; bundleCode: string }) {
    const { fareKey, bundleCode } = fare;
    return this.gateway.mutate(MOVE_TRIP, { fareKey, bundleCode, fromJourneyKey, recordLocator, toJourneyKey }, {});
  }

  getBundleAvailability(bundleCriteria: { passengerKeys: string[]; [criterion: string]: unknown }) {
    return this.gateway.query(BUNDLE_AVAILABILITY, { bundleCriteria, passengerKeys: bundleCriteria.passengerKeys });
  }

  /** Adds the session's travel-commerce order to its booking as add-ons. */
  syncNskBooking() {
    return this.navApi.put('nsk/v1/booking/addons/sync');
  }

  private keepSold<T>(find: (answer: T) => Booking | null | undefined): MonoTypeOperatorFunction<T> {
    return (answer$) =>
      answer$.pipe(
        keepBooking(this.store, find),
        tap((answer) => (this.bookings.previousBooking = find(answer) ?? this.bookings.previousBooking)),
      );
  }
}
