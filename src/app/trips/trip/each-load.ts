import type { Signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { distinctUntilChanged } from 'rxjs';
import type { LoadedTrip } from './trip-service';

/**
 * Emits the trip each time it is loaded, and null when it is removed. Changes that the page itself makes to the trip don't count as a load.
 */
export const eachLoad = (trip: Signal<LoadedTrip | null>): Observable<LoadedTrip | null> =>
  toObservable(trip).pipe(distinctUntilChanged((before, now) => before?.flightStatusResults === now?.flightStatusResults));
