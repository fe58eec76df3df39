import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, switchMap } from 'rxjs';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking } from '../../core/model/booking/booking';
import { futurePlusRecentBookingFilter } from '../../core/model/booking/booking-filters';
import { isMemberOfBooking } from '../../core/model/booking/booking-predicates';
import { bookingStatusFlags } from '../../core/model/booking/booking-status-flags';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';

/** For how many days after a trip the traveller may still have choices about it. */
export enum DayThreshold {
  TWO = 2,
  EIGHT = 8,
}

/** Lists nothing, because the airline couldn't be asked. */
export const UNREAD_CASES: SelfServableInfo = { ...NOTHING_OPEN, unknown: 'tryAgain' };

/** A booking with the status of its flights and the choices that the airline offers. */
export interface KnownTrip {
  /** Contains the journeys from the status results, in the same order. */
  booking: Booking;
  flightStatusResults: FlightStatusResult[];
  selfServableInfo: SelfServableInfo;
  flags: ReturnType<typeof bookingStatusFlags>;
}

export function knownTrip(booking: Booking, flightStatusResults: FlightStatusResult[], selfServableInfo: SelfServableInfo): KnownTrip {
  const current = { ...booking, journeys: flightStatusResults.map(({ journey }) => journey) };
  return {
    booking: current,
    flightStatusResults,
    selfServableInfo,
    flags: bookingStatusFlags(current, flightStatusResults, selfServableInfo),
  };
}

/** Reads the status of a booking's flights and the airline's choices for the traveller. */
@Injectable({ providedIn: 'root' })
export class TripReader {
  private readonly cases = inject(SelfServeApiService);
  private readonly statuses = inject(StatusService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  /** `needsCase` makes it a failure if the airline's choices can't be read, because they affect the price. */
  addStatus(booking: Booking, needsCase = false): Observable<KnownTrip> {
    return this.readCase(booking, needsCase).pipe(
      switchMap((selfServableInfo) => {
        const { scheduleChanges } = selfServableInfo;
        const results = booking.journeys.map((journey) => this.statuses.getTripInformationByJourney(journey, scheduleChanges));
        return (results.length ? forkJoin(results) : of([])).pipe(map((all) => knownTrip(booking, all, selfServableInfo)));
      }),
    );
  }

  /** The airline lists only the cases of the member's own trips. The trip can be shown without them. */
  private readCase(booking: Booking, needsCase: boolean): Observable<SelfServableInfo> {
    const bookingKey = booking.bookingKey ?? '';
    const isRecent = futurePlusRecentBookingFilter(booking, DayThreshold.EIGHT);
    if (!isRecent) return of(NOTHING_OPEN);
    if (!this.store.snapshot().authenticated) return of({ ...NOTHING_OPEN, unknown: 'logIn' });
    return this.cases.getBookingSelfServableInfo([bookingKey]).pipe(
      map((infos): SelfServableInfo => {
        const info = infos.get(bookingKey) ?? NOTHING_OPEN;
        return info.selfServableReason || isMemberOfBooking(booking, this.store.customerNumberSubject.value)
          ? info
          : { ...info, unknown: 'support' };
      }),
      catchError((failure: unknown) => {
        if (needsCase) throw failure;
        this.errors.processError(failure);
        return of(UNREAD_CASES);
      }),
    );
  }
}
