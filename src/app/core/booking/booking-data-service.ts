import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { filter, map, tap } from 'rxjs';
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
  /** Any guest's last name. */
  lastName: string;
}

/** A request that opens the booking again. It uses a guest's name, because a contact who isn't travelling can't open the booking. */
export const requestOf = ({ recordLocator, passengers }: Booking): BookingRequest => ({
  recordLocator: recordLocator ?? '',
  lastName: passengers[0]?.value.name?.last ?? '',
});

/** The code if the airline has no such booking, as opposed to an answer that was lost. */
const NO_SUCH_BOOKING = 'NO_SUCH_BOOKING';

export type BookingReply = GraphqlResult<{ booking?: Booking | null }>;

/**
 * Reads bookings from the reservation system. An answer with errors doesn't change the store, but still reaches the caller, who informs the
 * traveller.
 */
@Injectable({ providedIn: 'root' })
export class BookingDataService {
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);

  /** The booking that a sale or a retrieval last put into the session. */
  previousBooking?: Booking;

  /** The booked trip as it was when the traveller began with it. */
  private begunWith?: Booking;

  constructor() {
    // The traveller's own change must not look like somebody else's.
    this.store.bookingCommitted$.pipe(filter(Boolean)).subscribe(() => this.beginAnew());
  }

  /**
   * What the traveller's current flow was built on, to compare this booking with. Undefined if nobody knows, for example because it is
   * another trip or a new one: then nothing may keep them from paying.
   */
  startOf({ recordLocator }: Booking): Booking | undefined {
    return recordLocator && this.begunWith?.recordLocator === recordLocator ? this.begunWith : undefined;
  }

  /** From now on, this booking counts as the start; without one, the next that is retrieved. */
  beginAnew(booking?: Booking) {
    this.begunWith = booking;
  }

  /**
   * Reads the session's booking into the store, unless the traveller discards it in the meantime. If the session has no booking, the store
   * is emptied.
   */
  getBookingFromState(): Observable<BookingReply> {
    return this.peek().pipe(keepSessionsBooking(this.store, ({ data, errors }) => (errors || !data ? undefined : (data.booking ?? null))));
  }

  /** Reads the session's booking without changing the store. */
  peek(): Observable<BookingReply> {
    return this.navApi.graph({ name: 'bookingFromState', query: BOOKING_FROM_STATE_QUERY });
  }

  /**
   * Loads a committed booking into the session and into the store. If the store already has it, the traveller is in the middle of a flow,
   * which still compares with the booking that it began with.
   */
  retrieveBooking(request: BookingRequest): Observable<BookingReply> {
    const query = buildBookingRetrieveMutation(GENERIC_BOOKING_FRAGMENT);
    return this.navApi.graph<NonNullable<BookingReply['data']>>({ name: 'bookingRetrieve', query, variables: { request } }).pipe(
      tap((reply) => {
        const [booking, held] = [bookingOf(reply), this.store.bookingSubject.value];
        if (booking && !(held?.recordLocator === booking.recordLocator && this.startOf(booking))) this.begunWith = booking;
      }),
      keepBooking(this.store, bookingOf),
      tap((reply) => (this.previousBooking = bookingOf(reply) ?? this.previousBooking)),
    );
  }

  /** Reads a committed booking without changing the session or the store. */
  getBooking(request: BookingRequest): Observable<BookingReply> {
    const query = buildBookingQuery(BOOKING_WITH_ADDONS_FRAGMENT);
    return this.navApi.graph({ name: 'bookingGet', query, variables: { request } });
  }

  /** Returns the booking from `getBooking`, and fails if there is none. */
  readCommitted(request: BookingRequest): Observable<Booking> {
    return this.getBooking(request).pipe(
      map((reply) => {
        const { booking } = dataOf(reply);
        if (!booking) throw failureOf({ code: NO_SUCH_BOOKING, message: 'The committed booking was not found.' });
        return booking;
      }),
    );
  }
}

/** Fails if the booking is missing or came with errors, because callers can't work with an incomplete one. */
export function wholeBookingOf(reply: BookingReply): Booking {
  const { booking } = dataOf(reply);
  if (!booking || reply.errors) throw failureOf(reply.errors?.[0] ?? { message: 'The answer holds no booking.' });
  return booking;
}

const bookingOf = ({ data, errors }: BookingReply) => (errors ? null : data?.booking);
