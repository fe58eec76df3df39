import type { Observable } from 'rxjs';

/**
 * What the app needs to know about an aircraft, where a phone can report no connection even though the cabin's network reaches the airline.
 * The onboard area implements it. Without an implementation, the app assumes that it is on the ground.
 */
export abstract class AircraftNetwork {
  /** The aircraft's details of its flight, or null on the ground. */
  abstract getFlight(): Observable<object | null>;
  /** Whether the airline can be reached from on board. */
  abstract isServiceAvailable(): Observable<boolean>;
}
