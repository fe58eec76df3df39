import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, concatMap, defer, filter, map, of, switchMap, take, throwError, timeout } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf, failureOf } from '../../core/api/failure';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import { TripInHand } from '../../core/booking/trip-in-hand';
import type { Booking } from '../../core/model/booking/booking';
import { SessionService } from '../../core/session/session-service';
import { lastNameFor } from '../../core/state/last-names';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { isMeant } from '../trip/is-meant';

/** How long, in milliseconds, to wait until it is known whether somebody is signed in. */
const SIGN_IN_LIMIT = 5000;

const NOT_FOUND = 'Could not find matching booking.';

/** Takes the trip that an address names into the session, unless it is already there. */
@Injectable({ providedIn: 'root' })
export class TripToModify {
  private readonly api = inject(MyTripsApiService);
  private readonly bookings = inject(BookingDataService);
  private readonly stations = inject(StationDataAccessService);
  private readonly trip = inject(TripInHand);
  private readonly token = inject(BookingInitService);
  private readonly session = inject(SessionService);
  private readonly store = inject(StoreService);

  /** Without a code, any trip in hand is returned. */
  read(recordLocator: string): Observable<Booking> {
    return this.inHand().pipe(
      concatMap((booking) => {
        if (booking && isMeant(recordLocator, booking.recordLocator)) return of(booking);
        const lastName = lastNameFor(recordLocator);
        return lastName ? this.retrieve(recordLocator, lastName) : this.pullBookingIntoState(recordLocator);
      }),
    );
  }

  /** Opens the trip with the last name that the member's list of trips has for it, or else with the member's own last name. */
  pullBookingIntoState(recordLocator: string): Observable<Booking> {
    return this.isSignedIn().pipe(
      switchMap((isSignedIn) => (isSignedIn && recordLocator ? this.lastNameFor(recordLocator) : of(''))),
      switchMap((lastName) => (lastName ? this.retrieve(recordLocator, lastName) : throwError(() => failureOf({ message: NOT_FOUND })))),
    );
  }

  /** A trip that was booked without a login isn't on the member's list. */
  private lastNameFor(recordLocator: string): Observable<string> {
    return this.api.getMyTrips().pipe(
      map((reply) => dataOf(reply).myTrips?.bookings?.find((each) => each.recordLocator === recordLocator)?.name?.last),
      switchMap((lastName) => (lastName ? of(lastName) : this.ownLastName())),
    );
  }

  /** After a reload, the member's profile may arrive later than their trips. */
  private ownLastName(): Observable<string> {
    return this.store.user$.pipe(
      take(1),
      timeout({ first: SIGN_IN_LIMIT, with: () => of(null) }),
      map((user) => user?.profile?.lastName ?? ''),
    );
  }

  /** After a reload, the session still has the changed booking but the store is empty. */
  private inHand(): Observable<Booking | null> {
    return defer(() => {
      const { booking } = this.store.snapshot();
      return booking || !this.session.hasBookingInState ? of(booking) : this.trip.read().pipe(catchError(() => of(null)));
    });
  }

  private retrieve(recordLocator: string, lastName: string): Observable<Booking> {
    return this.token.waitForToken().pipe(
      switchMap(() => this.bookings.retrieveBooking({ recordLocator, lastName })),
      map(wholeBookingOf),
      switchMap((booking) =>
        this.stations.getBookingStationInformation(booking, true).pipe(
          // A trip can be shown without the names of its stations.
          catchError(() => of(null)),
          map(() => booking),
        ),
      ),
    );
  }

  private isSignedIn() {
    return this.store.authenticated$.pipe(
      filter((isSignedIn) => isSignedIn !== null),
      take(1),
      timeout({ first: SIGN_IN_LIMIT, with: () => of(false) }),
    );
  }
}
