import type { Observable } from 'rxjs';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';

/** Knows the next trip of who is signed in. */
export abstract class NextTripService {
  /** How the next journey stands; an empty list without one, and when it can't be read. Keeps and shows nothing. */
  abstract getNextTripFlightStatusResults(): Observable<FlightStatusResult[]>;
}
