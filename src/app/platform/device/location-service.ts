import type { Observable } from 'rxjs';

export interface Position {
  latitude: number;
  longitude: number;
}

/** Tells where the traveller is. Features ask for this class. */
export abstract class LocationService {
  /** Fails when the position can't be had or the traveller doesn't give it. */
  abstract getLocationData(): Observable<Position>;
}
