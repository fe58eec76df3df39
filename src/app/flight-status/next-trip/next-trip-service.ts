import type { Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Booking } from '../../core/model/booking/booking';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { NextTripDisplayData } from './next-trip-data';

/**
 * Knows the next trip of who is signed in: it finds it, renews its status by the minute, keeps it on the device and tells how old it is.
 * Each `done` is called once the work has ended, however it has.
 */
export abstract class NextTripService {
  /** An empty record means that there is no next trip. Nothing comes before anything is known. */
  abstract readonly nextTripDisplayData$: Observable<Partial<NextTripDisplayData>>;
  /** Whole minutes since the airline last confirmed what is shown. */
  abstract readonly minutesAgo: Signal<number>;
  /** Of the journey shown. Whoever changes that one lets the service search anew. */
  abstract readonly nextTripJourneyKey: string | null | undefined;

  /** Looks for the next trip. A newer search takes the place of one under way. */
  abstract findNextTrip(done?: () => void): void;
  /** Brings the status of the trip shown up to date, or looks for one where there is none. */
  abstract refreshNextTripData(done?: () => void): void;
  /** Forgets the trip, also on screen, and whatever is being asked about it. */
  abstract deleteCachedNextTrip(done?: () => void): void;

  /** Follows a change of a booked trip. A flight that is gone isn't shown while the next one is looked for. */
  followChange(before: Pick<Booking, 'journeys'> | null, after: Pick<Booking, 'journeys'> | null) {
    const isIn = (booking: typeof before) => !!booking?.journeys.some(({ journeyKey }) => journeyKey === this.nextTripJourneyKey);
    if (isIn(before) && !isIn(after)) this.deleteCachedNextTrip();
    this.findNextTrip();
  }

  /** Refreshes by the minute while a trip is shown, until it is stopped. */
  abstract safeStartBackgroundRefresh(): void;
  abstract safeStopBackgroundRefresh(): void;

  /** How the next journey stands; an empty list without one, and when it can't be read. Keeps and shows nothing. */
  abstract getNextTripFlightStatusResults(): Observable<FlightStatusResult[]>;
}
