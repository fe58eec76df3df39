import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, combineLatest, filter, map, merge, of, switchMap, take, takeUntil, timeout, timer } from 'rxjs';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { StoreService } from '../../core/state/store-service';
import { NextTripService } from '../next-trip/next-trip-service';
import { KnownStations } from './known-stations';
import { RecentFlightSearches } from './recent-flight-searches';
import type { FlightStatusResultGroup } from './result-groups';

const LONGEST_SIGN_IN = 10_000;
const LONGEST_GAP = 3000;

/** The flights that the page offers before the first search: the traveller's next one, and the results of recent searches. */
@Injectable()
export class FlightsBeforeSearch {
  private readonly store = inject(StoreService);
  private readonly stations = inject(KnownStations);
  private readonly nextTrip = inject(NextTripService, { optional: true });

  private readonly booked = toSignal(this.readBookedFlights());
  private readonly hasWaited = toSignal(timer(LONGEST_GAP).pipe(map(() => true)));
  private readonly recent = toSignal(
    inject(RecentFlightSearches)
      .read()
      .pipe(switchMap((searches) => this.withStations(searches, (each) => each.results))),
    { initialValue: [] },
  );

  readonly groups = computed<FlightStatusResultGroup[]>(() => {
    // The traveller's own flight comes first, and would push down what they are already reading.
    if (!this.booked() && !this.hasWaited()) return [];
    const recent = this.recent();
    return [
      { id: 'nextTripFlights', notification: 'Your Booked Flights', flights: this.booked() ?? [] },
      {
        id: 'recentSearches',
        notification: 'Recent Searches',
        flights: recent.flatMap(({ results }) => results),
        readAt: new Map(recent.map(({ results, timestamp }) => [results[0]!, timestamp])),
      },
    ];
  });

  private readBookedFlights(): Observable<FlightStatusResult[]> {
    const signedOut$ = this.store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false));
    const booked$ = combineLatest([this.store.authenticated$, this.store.tokenUpgraded$]).pipe(
      filter(([isSignedIn, ownsSession]) => !!isSignedIn && ownsSession),
      take(1),
      timeout(LONGEST_SIGN_IN),
      switchMap(() => this.nextTrip?.getNextTripFlightStatusResults() ?? of([])),
      switchMap((results) => this.withStations(results, (result) => [result])),
      catchError(() => of([])),
      takeUntil(signedOut$),
    );
    // Signing out removes the traveller's flights.
    return merge(booked$, signedOut$.pipe(map(() => [])));
  }

  private withStations<T>(items: T[], resultsOf: (item: T) => FlightStatusResult[]): Observable<T[]> {
    return this.stations.getStationInformation(items.flatMap(resultsOf)).pipe(map(() => items));
  }
}
