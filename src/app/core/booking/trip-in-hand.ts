import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap, timeout } from 'rxjs';
import { BookingInitService } from '../api/booking-init-service';
import { dataOf, failureOf } from '../api/failure';
import type { Booking } from '../model/booking/booking';
import { StationDataAccessService } from '../stations/station-data-access-service';
import { BookingDataService, requestOf } from './booking-data-service';
import { OptimisticNavService } from './optimistic-nav-service';

/** How long, in milliseconds, a trip waits at most for its stations' names. */
const NAMES_LIMIT = 5000;

/** Reads the current trip for the pages of a booking. */
@Injectable({ providedIn: 'root' })
export class TripInHand {
  private readonly session = inject(BookingInitService);
  private readonly saves = inject(OptimisticNavService);
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);

  /**
   * Returns the session's booking, or null if there is none, and puts its stations into the store. Waits until the previous page is saved,
   * because otherwise the booking might be only half changed. Fails if the answer contains errors.
   */
  read(): Observable<Booking | null> {
    return this.saves.pendingComplete$.pipe(
      switchMap(() => this.session.waitForToken()),
      switchMap(() => this.bookings.getBookingFromState()),
      map((reply) => {
        // The store hasn't taken the booking from such an answer, so the page would show nothing.
        if (reply.errors) throw failureOf(reply.errors[0]!);
        return dataOf(reply).booking ?? null;
      }),
      switchMap((booking) => (booking?.journeys.length ? this.withStations(booking) : of(booking))),
    );
  }

  /** Returns the trip as it was last committed, or null if it is still being bought. Fails if the booking isn't found. */
  readCommitted(booking: Booking): Observable<Booking | null> {
    return booking.recordLocator ? this.bookings.readCommitted(requestOf(booking)) : of(null);
  }

  /** Ignores failures, because a trip can be shown without its stations' names. */
  private withStations(booking: Booking): Observable<Booking> {
    return this.stations.getBookingStationInformation(booking, true).pipe(
      timeout(NAMES_LIMIT),
      catchError(() => of(null)),
      map(() => booking),
    );
  }
}
