import type { Signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { distinctUntilChanged } from 'rxjs';
import type { LoadedTrip } from './trip-service';

/**
 * Emits the trip each time it is loaded, and null when it is removed. Reading it again behind the page only counts if a flight has changed.
 */
export const eachLoad = (trip: Signal<LoadedTrip | null>): Observable<LoadedTrip | null> =>
  toObservable(trip).pipe(distinctUntilChanged((before, now) => before?.flightStatusResults === now?.flightStatusResults));
