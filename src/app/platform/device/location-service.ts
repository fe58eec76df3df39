import type { Observable } from 'rxjs';

export interface Position {
  latitude: number;
  longitude: number;
}

/** Finds the traveller's location. Features inject this class. */
export abstract class LocationService {
  /** Fails if the location isn't available or the traveller doesn't share it. */
  abstract getLocationData(): Observable<Position>;
}
