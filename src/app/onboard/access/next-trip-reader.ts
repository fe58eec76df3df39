import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap, tap } from 'rxjs';
import { dataOf } from '../../core/api/failure';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { Booking } from '../../core/model/booking/booking';
import type { VexaJsonBooking } from '../../core/model/booking/booking-mapper';
import { mapVexaJsonBooking } from '../../core/model/booking/booking-mapper';
import { StoreService } from '../../core/state/store-service';
import { sessionReady } from '../../flight-status/session-ready';
import { ErrorService } from '../../platform/errors/error-service';
import type { PortalFlight } from '../portal/portal-flight';
import { HourLong } from './hour-long';
import { EMPLOYEE_ELIGIBILITY } from './wifi-documents';

interface Eligibility {
  employeeEligibility?: { employeeOnBooking?: boolean | null } | null;
}

/** Reads the trip that a member is on, and whether an employee is travelling on it. The answers are kept for an hour. */
@Injectable({ providedIn: 'root' })
export class NextTripReader {
  private readonly api = inject(VexaApiService);
  private readonly trips = inject(MyTripsApiService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  private readonly nextTrip = new HourLong<Booking>();
  private readonly employees = new HourLong<boolean>();

  /** Null for a member without a trip. */
  getBooking({ origin, destination }: Pick<PortalFlight, 'origin' | 'destination'>, isFresh = false): Observable<Booking | null> {
    // The answer may arrive after somebody else has signed in, or on the next flight.
    const key = `${this.store.snapshot().user?.id} ${origin} ${destination}`;
    const known = isFresh ? undefined : this.nextTrip.get(key);
    if (known) return of(known);
    return sessionReady(this.store).pipe(
      switchMap(() => this.trips.getNextTrip(origin, destination)),
      map((answer) => mapVexaJsonBooking(dataOf(answer).nextTrip?.booking?.fullBooking as VexaJsonBooking | null | undefined)),
      tap((booking) => this.nextTrip.set(key, booking ?? undefined)),
    );
  }

  /** Whether an employee of the airline is on the booking. */
  hasEmployee(recordLocator: string): Observable<boolean> {
    const known = this.employees.get(recordLocator);
    if (known !== undefined) return of(known);
    const request = { ...EMPLOYEE_ELIGIBILITY, variables: { recordLocator } };
    return this.api.graphQuery<Eligibility>(request, VexaServiceName.WifiService, { hasOwnWords: true }).pipe(
      map((answer) => !!dataOf(answer).employeeEligibility?.employeeOnBooking),
      tap((hasEmployee) => this.employees.set(recordLocator, hasEmployee)),
    );
  }

  /** Loads both in advance. Nothing waits for it. */
  prefetch(flight: PortalFlight): Observable<unknown> {
    return this.getBooking(flight, true).pipe(
      switchMap((booking) => (booking?.recordLocator ? this.hasEmployee(booking.recordLocator) : of(null))),
      catchError((failure: unknown) => {
        this.errors.processError(new Error('Wifi Check Employee Booking Status'), { failure });
        return of(null);
      }),
    );
  }

  forget() {
    this.nextTrip.clear();
    this.employees.clear();
  }
}
