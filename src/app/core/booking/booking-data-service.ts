import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, tap } from 'rxjs';
import { dataOf, failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import type { Booking } from '../model/booking/booking';
import { keepBooking, keepSessionsBooking } from '../state/booking-in-hand';
import { StoreService } from '../state/store-service';
import { BOOKING_WITH_ADDONS_FRAGMENT, GENERIC_BOOKING_FRAGMENT } from './booking-fragments';
import { BOOKING_FROM_STATE_QUERY, buildBookingQuery, buildBookingRetrieveMutation } from './reservation-documents';

export interface BookingRequest {
  recordLocator: string;
  /** Of any guest. */
  lastName: string;
}

/** Opens the booking again. A contact may not travel, and would not open it. */
export const requestOf = ({ recordLocator, passengers }: Booking): BookingRequest => ({
  recordLocator: recordLocator ?? '',
  lastName: passengers[0]?.value.name?.last ?? '',
});

export type BookingReply = GraphqlResult<{ booking?: Booking | null }>;

/**
 * Reads bookings from the reservation system. An answer with errors leaves the store as it was and still reaches the caller, who
 * tells the traveller.
 */
@Injectable({ providedIn: 'root' })
export class BookingDataService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);

  /** The booking that a sale or a retrieval last put into the session. */
  previousBooking?: Booking;

  /** Reads the session's booking into the store, unless it is discarded meanwhile. A session without one empties the store. */
  getBookingFromState(): Observable<BookingReply> {
    return this.navApi
      .graph<NonNullable<BookingReply['data']>>({ name: 'bookingFromState', query: BOOKING_FROM_STATE_QUERY })
      .pipe(keepSessionsBooking(this.store, ({ data, errors }) => (errors || !data ? undefined : (data.booking ?? null))));
  }

  /** Takes a committed booking up into the session, and into the store. */
  retrieveBooking(request: BookingRequest): Observable<BookingReply> {
    const query = buildBookingRetrieveMutation(GENERIC_BOOKING_FRAGMENT);
    return this.navApi.graph<NonNullable<BookingReply['data']>>({ name: 'bookingRetrieve', query, variables: { request } }).pipe(
      keepBooking(this.store, bookingOf),
      tap((reply) => (this.previousBooking = bookingOf(reply) ?? this.previousBooking)),
    );
  }

  /** Reads a committed booking and leaves session and store alone. */
  getBooking(request: BookingRequest): Observable<BookingReply> {
    const query = buildBookingQuery(BOOKING_WITH_ADDONS_FRAGMENT);
    return this.navApi.graph({ name: 'bookingGet', query, variables: { request } });
  }

  /** Delivers the booking of `getBooking`. Not to find it is a failure. */
  readCommitted(request: BookingRequest): Observable<Booking> {
    return this.getBooking(request).pipe(
      map((reply) => {
        const { booking } = dataOf(reply);
        if (!booking) throw failureOf({ message: 'The committed booking was not found.' });
        return booking;
      }),
    );
  }
}

/** The booking of an answer that must hold one, and whole: whoever has just changed it can do nothing with less. */
export function wholeBookingOf(reply: BookingReply): Booking {
  const { booking } = dataOf(reply);
  if (!booking || reply.errors) throw failureOf(reply.errors?.[0] ?? { message: 'The answer holds no booking.' });
  return booking;
}

const bookingOf = ({ data, errors }: BookingReply) => (errors ? null : data?.booking);
