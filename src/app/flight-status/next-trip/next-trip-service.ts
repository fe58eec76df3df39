import type { Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { NextTripDisplayData } from './next-trip-data';

/**
 * Finds the signed-in traveller's next trip, refreshes its status every minute, stores it on the device and knows its age. Each `done` is
 * called once the work has ended, whatever the outcome.
 */
export abstract class NextTripService {
  /** Emits an empty record when there is no next trip, and nothing before anything is known. */
  abstract readonly nextTripDisplayData$: Observable<Partial<NextTripDisplayData>>;
  /** Whole minutes since the airline last confirmed what is shown. */
  abstract readonly minutesAgo: Signal<number>;
  /** The key of the journey shown. Code that changes this journey must start a new search. */
  abstract readonly nextTripJourneyKey: string | null | undefined;

  /** Looks for the next trip. A newer search replaces one in progress. */
  abstract findNextTrip(done?: () => void): void;
  /** Refreshes the status of the trip shown, or looks for a trip if there is none. */
  abstract refreshNextTripData(done?: () => void): void;
  /** Removes the trip, also from the screen, and cancels any request about it. */
  abstract deleteCachedNextTrip(done?: () => void): void;

  /** Updates the next trip after a booked trip has changed. A flight that is gone isn't shown during the search for the next one. */
  followChange(before: Pick<Booking, 'journeys'> | null, after: Pick<Booking, 'journeys'> | null) {
    const isIn = (booking: typeof before) => !!booking?.journeys.some(({ journeyKey }) => journeyKey === this.nextTripJourneyKey);
    if (isIn(before) && !isIn(after)) this.deleteCachedNextTrip();
    this.findNextTrip();
  }

  /** Refreshes every minute while a trip is shown, until it is stopped. */
  abstract safeStartBackgroundRefresh(): void;
  abstract safeStopBackgroundRefresh(): void;

  /** The status of the next journey; an empty list if there is none. Fails if it can't be read. Stores and shows nothing. */
  abstract getNextTripFlightStatusResults(): Observable<FlightStatusResult[]>;
}
