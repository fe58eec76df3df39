import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap } from 'rxjs';
import { BookingInitService } from '../api/booking-init-service';
import { dataOf } from '../api/failure';
import type { Booking } from '../model/booking/booking';
import { StationDataAccessService } from '../stations/station-data-access-service';
import { BookingDataService, requestOf } from './booking-data-service';
import { OptimisticNavService } from './optimistic-nav-service';

/** Reads the trip in hand as every page of a booking needs it. */
@Injectable({ providedIn: 'root' })
export class TripInHand {
  private readonly session = inject(BookingInitService);
  private readonly saves = inject(OptimisticNavService);
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);

  /**
   * Delivers the session's booking once, or null when there is none, with its stations in the store. The page before may still be
   * saving: read earlier, the booking would be half changed.
   */
  read(): Observable<Booking | null> {
    return this.saves.pendingComplete$.pipe(
      switchMap(() => this.session.waitForToken()),
      switchMap(() => this.bookings.getBookingFromState()),
      map((reply) => dataOf(reply).booking ?? null),
      switchMap((booking) => (booking?.journeys.length ? this.withStations(booking) : of(booking))),
    );
  }

  /** Delivers the trip as it was last committed; null for one that is still being bought. Not to find it is a failure. */
  readCommitted(booking: Booking): Observable<Booking | null> {
    return booking.recordLocator ? this.bookings.readCommitted(requestOf(booking)) : of(null);
  }

  /** A trip can be shown without the names of its stations. */
  private withStations(booking: Booking): Observable<Booking> {
    return this.stations.getBookingStationInformation(booking, true).pipe(
      catchError(() => of(null)),
      map(() => booking),
    );
  }
}
