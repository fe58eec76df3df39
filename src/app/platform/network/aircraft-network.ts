import type { Observable } from 'rxjs';

/**
 * What the app asks of the aircraft it may be on. There a phone can report no connection though the cabin's own network leads out.
 * The onboard area answers; without it, the app takes itself to be on the ground.
 */
export abstract class AircraftNetwork {
  /** What the aircraft tells of its flight; null on the ground. */
  abstract getFlight(): Observable<object | null>;
  /** Whether the airline can be reached from on board. */
  abstract isServiceAvailable(): Observable<boolean>;
}
