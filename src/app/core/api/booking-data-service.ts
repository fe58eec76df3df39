import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { forkJoin, map, switchMap, tap } from 'rxjs';
import { LegService } from '../flight-status/leg-service';
import type { Booking } from '../model/booking';
import { SeatService } from '../seats/seat-service';
import { StoreService } from '../state/store-service';
import { BOOKING_WITH_ADDONS_FRAGMENT, GENERIC_BOOKING_FRAGMENT } from './booking-fragments';
import { keepBooking } from './changed-booking';
import { errorEntryOf } from './failure';
import type { GraphqlResult } from './graphql-client';
import { NavApiService } from './nav-api-service';
import { BOOKING_FROM_STATE_QUERY, buildBookingQuery, buildBookingRetrieveMutation } from './reservation-documents';

export interface BookingRequest {
  recordLocator: string;
  /** Of any guest. */
  lastName: string;
}

export type BookingReply = GraphqlResult<{ booking?: Booking | null }>;

/**
 * Reads bookings from the reservation system. An answer with errors leaves the store as it was and still reaches the caller, who
 * tells the traveller.
 */
@Injectable({ providedIn: 'root' })
export class BookingDataService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly legService = inject(LegService);
  private readonly seatService = inject(SeatService);

  /** The booking that a sale or a retrieval last put into the session. */
  previousBooking?: Booking;

  /** Reads the session's booking into the store, unless it is discarded meanwhile. */
  getBookingFromState(): Observable<BookingReply> {
    return this.navApi
      .graph<NonNullable<BookingReply['data']>>({ name: 'bookingFromState', query: BOOKING_FROM_STATE_QUERY })
      .pipe(keepBooking(this.store, bookingOf));
  }

  /** Takes a committed booking up into the session, and into the store. */
  retrieveBooking(request: BookingRequest): Observable<BookingReply> {
    const query = buildBookingRetrieveMutation(GENERIC_BOOKING_FRAGMENT);
    return this.navApi.graph<NonNullable<BookingReply['data']>>({ name: 'bookingRetrieve', query, variables: { request } }).pipe(
      tap((reply) => {
        const booking = bookingOf(reply);
        if (!booking) return;
        this.previousBooking = booking;
        this.store.bookingSubject.next(booking);
      }),
    );
  }

  /** Reads a committed booking and leaves session and store alone. */
  getBooking(request: BookingRequest): Observable<BookingReply> {
    const query = buildBookingQuery(BOOKING_WITH_ADDONS_FRAGMENT);
    return this.navApi.graph({ name: 'bookingGet', query, variables: { request } });
  }

  /** As `getBooking`, with what is known of its legs and seats. Fails without a booking. */
  getBookingWithAdditionalInfo(request: BookingRequest): Observable<Booking> {
    return this.getBooking(request).pipe(
      switchMap((reply) => {
        const booking = reply.data?.booking;
        if (!booking) throw new Error(errorEntryOf(reply).message ?? 'Booking not found');
        return forkJoin([
          this.legService.getLegInformationForBooking(booking),
          this.seatService.getSeatInformationForBooking(booking),
        ]).pipe(
          map(([legs, seats]) => {
            const segments = booking.journeys.flatMap((journey) => journey.segments);
            segments.flatMap((segment) => segment.legs).forEach((leg) => (leg.legInfo = legs[leg.legKey]));
            const booked = segments.flatMap((segment) => segment.passengerSegment.flatMap(({ value }) => value.seats ?? []));
            booked.forEach((seat) => (seat.seatInformation = seats[seat.unitKey]));
            return booking;
          }),
        );
      }),
    );
  }
}

const bookingOf = ({ data, errors }: BookingReply) => (errors ? null : data?.booking);
