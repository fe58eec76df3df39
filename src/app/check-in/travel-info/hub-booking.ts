import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, map, of, switchMap, tap } from 'rxjs';
import { failureOf } from '../../core/api/failure';
import { BookingDataService, requestOf, wholeBookingOf } from '../../core/booking/booking-data-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';

/** Keeps the booking that the pages of the hub are about as the airline has it. */
@Injectable({ providedIn: 'root' })
export class HubBooking {
  private readonly store = inject(StoreService);
  private readonly trip = inject(TripInHand);
  private readonly bookings = inject(BookingDataService);
  /** The code of the booking that was written to, and hasn't been read since. */
  private writtenTo?: string | null;

  /** The store's booking; after a reload the session alone has one. */
  read(): Observable<Booking> {
    return defer(() => {
      const { booking } = this.store.snapshot();
      return booking ? of(booking) : this.trip.read().pipe(map(present));
    });
  }

  /** The same, read anew where a save has failed half-way. Not for a page with a form: what was typed would be lost. */
  readUpToDate(): Observable<Booking> {
    return this.read().pipe(switchMap((booking) => (this.isBehind(booking) ? this.readAnew(booking) : of(booking))));
  }

  /** What a save compares with: an address once added must not be added again. */
  readForWriting(held: Booking): Observable<Booking> {
    return this.isBehind(held) ? this.bookings.readCommitted(requestOf(held)) : of(held);
  }

  /** Some guest is about to be written. */
  fallBehind({ recordLocator }: Booking) {
    this.writtenTo = recordLocator;
  }

  isBehind({ recordLocator }: Booking) {
    return !!recordLocator && this.writtenTo === recordLocator;
  }

  /** `lastName` opens the booking where its first guest has none. */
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
