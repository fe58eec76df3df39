import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { forkJoin, map, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf, failureOf } from '../../core/api/failure';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { hasCheckedIn } from '../../core/model/booking/checked-in';
import { StoreService } from '../../core/state/store-service';
import { CheckInTripInHand } from '../flow/check-in-trip';
import type { BoardingPassCacheRecord, ShownPasses } from '../saved-passes/boarding-pass';
import { BoardingPassCacheService } from '../saved-passes/boarding-pass-cache-service';
import { BoardingPassService } from '../saved-passes/boarding-pass-service';
import type { PassTrip } from '../saved-passes/saved-pass-rules';
import { findAgain, journeyOfPasses, savedTripOf } from '../saved-passes/saved-pass-rules';

export interface LoadedPasses {
  shown: ShownPasses;
  /** Wallet passes must be of the same generation. Saved passes don't say which that is. */
  useV2?: boolean;
}

/** The failure's code when the flight is no longer part of the trip, so that nobody can board with its passes. */
export const JOURNEY_GONE = 'JOURNEY GONE';

/** Reads the passes of a journey from the airline, and keeps them on the device. */
@Injectable({ providedIn: 'root' })
export class BoardingPassLoad {
  private readonly passes = inject(BoardingPassService);
  private readonly saved = inject(BoardingPassCacheService);
  private readonly statuses = inject(StatusService);
  private readonly visits = inject(BookingVisits);
  private readonly token = inject(BookingInitService);
  private readonly tripInHand = inject(CheckInTripInHand);
  private readonly store = inject(StoreService);

  /** The saved passes of a journey, or of the next one to leave if no key is given. Different bookings may share the journey. */
  findSaved(journeyKey?: string, recordLocator?: string): Observable<BoardingPassCacheRecord | null> {
    const { trip } = this.tripInHand;
    const inHand = journeyKey && trip?.journey === journeyKey ? trip : undefined;
    return this.saved.getCachedBoardingPass(journeyKey, recordLocator ?? inHand?.recordLocator, inHand);
  }

  /** Finds the trip of a journey, or of the saved passes if no key is given. Emits null when the trip is unknown. */
  find(journeyKey?: string, recordLocator?: string): Observable<PassTrip | null> {
    return this.findSaved(journeyKey, recordLocator).pipe(
      map((record) => {
        const saved = savedTripOf(record);
        const key = journeyKey ?? saved?.journeyKey;
        return key ? this.tripOf(key, saved) : null;
      }),
    );
  }

  read(trip: PassTrip, { givesWay = false } = {}): Observable<LoadedPasses> {
    const { journeyKey, designator, request } = trip;
    // Reuses the booking in hand only if it has this journey: while flights are being changed, it doesn't show which are booked.
    const takesOver = !!journeyOfPasses(trip, this.store.snapshot().booking);
    return this.visits.during(
      request,
      (booking) => {
        // The airline may have moved the guests to a flight with another number.
        const journey = findAgain(trip, booking.journeys) ?? findAgain({ journeyKey, designator }, booking.journeys);
        if (!journey) {
          this.saved.forget(trip, request.recordLocator);
          throw failureOf({ code: JOURNEY_GONE, message: 'The booking no longer has the journey of these passes.' });
        }
        return this.readFor(booking, journey);
      },
      { takesOver, givesWay },
    );
  }

  /** Saves the current passes of a trip that has changed. The traveller isn't waiting for them. */
  renew(booking: Booking, journey: Journey): Observable<LoadedPasses> {
    return this.read({ ...journey, request: requestOf(booking) }, { givesWay: true });
  }

  /** Without saved passes, this is the trip that was just checked in, or whose page has led here. */
  private tripOf(journeyKey: string, saved: PassTrip | null): PassTrip | null {
    const { booking } = this.store.snapshot();
    if (booking?.recordLocator && booking.journeys.some((each) => each.journeyKey === journeyKey))
      return { journeyKey, request: requestOf(booking) };
    if (saved) return saved;
    const { trip } = this.tripInHand;
    if (!trip) return null;
    const { recordLocator, lastName, journey, designator, segments } = trip;
    return { journeyKey, ...(journey === journeyKey && { designator, segments }), request: { recordLocator, lastName } };
  }

  private readFor(booking: Booking, journey: Journey): Observable<LoadedPasses> {
    const useV2 = this.passes.shouldUseBoardingPassV2(journey);
    const passes$ = this.token.waitForToken().pipe(
      switchMap((token) => this.passes.getBoardingPasses(token, journey.journeyKey, useV2)),
      map((answer) => {
        const { boardingPasses } = dataOf(answer);
        const isEmpty = !boardingPasses?.boardingPasses?.length;
        const hasGuests = journey.segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => hasCheckedIn(value)));
        // An empty answer is true only if nobody is checked in. Otherwise it would delete the saved passes.
        if (!boardingPasses || (isEmpty && hasGuests)) throw failureOf({ message: 'The answer holds no boarding passes.' });
        return boardingPasses;
      }),
    );
    return forkJoin([passes$, this.statuses.getTripInformationByJourney(journey)]).pipe(
      map(([boardingPasses, flightStatusResult]) => {
        const { passengers, comments } = booking;
        return { useV2, shown: { boardingPasses, flightStatusResult, passengers, comments: comments ?? [] } };
      }),
      tap(({ shown }) => this.saved.cacheBoardingPasses(shown, booking.journeys)),
    );
  }
}
