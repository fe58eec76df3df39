/*
 * Collects flights to show before a search, from two sources that load independently: the next
 * trip and the searches stored on the device. Creating the service starts both. Station names are
 * requested before the flights are handed on, and the groups signal joins the two lists. Later
 * calls of refresh() go through one subject, and signing out empties the booked flights.
 */
import { computed, inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  EMPTY,
  exhaustMap,
  filter,
  map,
  merge,
  of,
  startWith,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  timeout,
  timer,
} from 'rxjs';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { MINUTE } from '../../core/model/time/time-lengths';
import { StoreService } from '../../core/state/store-service';
import { ReadAge } from '../../platform/loading/read-age';
import { NextTripService } from '../next-trip/next-trip-service';
import { KnownStations } from './known-stations';
import { RecentFlightSearches } from './recent-flight-searches';
import type { FlightStatusResultGroup } from './result-groups';

const LONGEST_SIGN_IN = 10_000;
const LONGEST_GAP = 3000;

/** Flights with their status at the time. */
interface BookedFlights {
  flights: readonly FlightStatusResult[];
  /** As ISO text. */
  readAt: string;
}

/**
 * This is an object and so truthy: after signing out, groups stops waiting for booked flights.
 */
const NO_FLIGHTS: BookedFlights = { flights: [], readAt: '' };

/** The flights that the page offers before the first search: the traveller's next one, and the results of recent searches. */
@Injectable()
export class FlightsBeforeSearch {
  private readonly store = inject(StoreService);
  private readonly stations = inject(KnownStations);
  private readonly nextTrip = inject(NextTripService, { optional: true });

  private readonly lastRead = new ReadAge(MINUTE);
  private readonly wanted = new Subject<void>();
  /**
   * toSignal() subscribes at once and starts the first reading, so the fields used by it must be
   * declared above this one.
   */
  private readonly booked = toSignal(this.followBookedFlights());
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
    // After three seconds without booked flights, the recent searches appear with an empty first
    // group. Booked flights that come later are still added.
    const { flights, readAt } = this.booked() ?? NO_FLIGHTS;
    const recent = this.recent();
    // Each booked flight has its own entry in readAt, but a recent search only has one for its
    // first result. That result exists, because read() drops searches without one.
    return [
      { id: 'nextTripFlights', notification: 'Your Booked Flights', flights, readAt: new Map(flights.map((flight) => [flight, readAt])) },
      {
        id: 'recentSearches',
        notification: 'Recent Searches',
        flights: recent.flatMap(({ results }) => results),
        readAt: new Map(recent.map(({ results, timestamp }) => [results[0]!, timestamp])),
      },
    ];
  });

  /** Reads the booked flights again if they are older than a minute, or if the traveller has asked for it. */
  refresh({ isAsked = false } = {}) {
    if (isAsked || this.lastRead.isTooOld()) this.wanted.next();
  }

  private followBookedFlights(): Observable<BookedFlights> {
    const signedOut$ = this.store.authenticated$.pipe(filter((isSignedIn) => isSignedIn === false));
    // While a reading runs, exhaustMap ignores further requests. Signing out ends the reading, so
    // its flights can't appear afterwards.
    const booked$ = this.wanted.pipe(
      startWith(undefined),
      exhaustMap(() => this.readBookedFlights().pipe(takeUntil(signedOut$))),
    );
    const forgotten$ = signedOut$.pipe(
      tap(() => this.lastRead.forget()),
      map(() => NO_FLIGHTS),
    );
    return merge(booked$, forgotten$);
  }

  /** If this fails, the flights that are shown stay. */
  private readBookedFlights(): Observable<BookedFlights> {
    // The time limit covers only the wait for a signed-in session, as take(1) has completed by the
    // time the flights are requested. A failure emits nothing and doesn't renew the age, so the
    // next refresh() tries again.
    return combineLatest([this.store.authenticated$, this.store.tokenUpgraded$]).pipe(
      filter(([isSignedIn, ownsSession]) => !!isSignedIn && ownsSession),
      take(1),
      timeout(LONGEST_SIGN_IN),
      switchMap(() => this.nextTrip?.getNextTripFlightStatusResults() ?? of([])),
      switchMap((results) => this.withStations(results, (result) => [result])),
      map((flights) => ({ flights, readAt: new Date().toISOString() })),
      tap(() => this.lastRead.renew()),
      catchError(() => EMPTY),
    );
  }

  private withStations<T>(items: T[], resultsOf: (item: T) => FlightStatusResult[]): Observable<T[]> {
    return this.stations.getStationInformation(items.flatMap(resultsOf)).pipe(map(() => items));
  }
}
