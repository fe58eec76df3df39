import type { Signal } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { distinctUntilChanged } from 'rxjs';
import type { LoadedTrip } from './trip-service';

/** The trip each time that it is loaded, and null when it goes. What the page itself notes on it is no new load. */
export const eachLoad = (trip: Signal<LoadedTrip | null>): Observable<LoadedTrip | null> =>
  toObservable(trip).pipe(distinctUntilChanged((before, now) => before?.flightStatusResults === now?.flightStatusResults));
