import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, switchMap, tap } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';

/** Keeps the booking behind the hub's pages in line with the airline's. */
@Injectable({ providedIn: 'root' })
export class HubBooking {
  private readonly store = inject(StoreService);
  private readonly trip = inject(TripInHand);
  private readonly bookings = inject(BookingDataService);
  /** The code of the booking that was written to, and hasn't been read since. */
  private writtenTo?: string | null;

  /** The store's booking, or the session's after a reload. */
  read(): Observable<Booking> {
    return defer(() => {
      const { booking } = this.store.snapshot();
      return booking ? of(booking) : this.trip.read().pipe(map(present));
    });
  }

  /** The same, but read again if a save failed halfway. Not for a page with a form, which would lose what the traveller typed. */
  readUpToDate(): Observable<Booking> {
    return this.read().pipe(switchMap((booking) => (this.isBehind(booking) ? this.readAnew(booking) : of(booking))));
  }

  /** The booking that a save compares its changes with, so that it doesn't add an address twice. */
  readForWriting(held: Booking): Observable<Booking> {
    return this.isBehind(held) ? this.bookings.readCommitted(requestOf(held)) : of(held);
  }

  /** Marks the booking as outdated, because a guest is about to be changed. */
  fallBehind({ recordLocator }: Booking) {
    this.writtenTo = recordLocator;
  }

  isBehind({ recordLocator }: Booking) {
    return !!recordLocator && this.writtenTo === recordLocator;
  }

  /** `lastName` opens the booking if its first guest has none. */
  readAnew(held: Booking, lastName = ''): Observable<Booking> {
    const request = requestOf(held);
    return this.bookings.retrieveBooking({ ...request, lastName: request.lastName || lastName }).pipe(
      map(wholeBookingOf),
      tap(() => (this.writtenTo = undefined)),
    );
  }
}

function present(booking: Booking | null): Booking {
  if (!booking) throw failureOf({ message: 'The session holds no booking.' });
  return booking;
}
