/*
 * Turns the search in the page address into one bundle of flight status, stations, standby lists
 * and routes. The status search runs first, and its first result decides which further requests
 * are made; these then run side by side and are joined into one value. Failures of the station and
 * route requests are replaced by empty data, while a failed status search reaches the subscriber
 * as an error. The maps by leg are filled only for a journey of one segment. Seat maps are read
 * separately, by leg key.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defer, forkJoin, map, of, switchMap } from 'rxjs';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { StandbyGuest } from '../../core/booking/my-trips-documents';
import { StatusService } from '../../core/flight-status/status-service';
import type { Leg } from '../../core/model/booking/booking';
import { bareFlightNumber } from '../../core/model/flights/flight-number';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getTimeVariant } from '../../core/model/flights/journey-times';
import type { StationInformationMap } from '../../core/model/resources';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import type { SeatMap } from '../../core/seats/seat-map';
import { SeatService } from '../../core/seats/seat-service';
import { StoreService } from '../../core/state/store-service';
import { getStationCodesOfJourneys } from '../../core/stations/station-codes';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import type { FlightPosition } from '../flight-map/flight-position';
import { readStandbyGuests } from '../read-standby-guests';
import { readSearch } from '../search/flight-search-address';
import { sessionReady } from '../session-ready';
import type { FlightRoute } from './flight-status-service';
import { FlightStatusService } from './flight-status-service';
import { flownPositions } from './flown-positions';

/**
 * Keyed by leg key. Partial makes a lookup possibly undefined for the compiler, because a leg may
 * have no entry.
 */
type ByLeg<T> = Partial<Record<string, T>>;

/** All details of one flight. */
export interface FlightStatusDetails {
  /** Missing when no flight was found. */
  flightStatusResult?: FlightStatusResult;
  stationInformation: StationInformationMap;
  /** Only for a journey without a change of planes, like the next two. Null for a list that can't be read. */
  standbyLists: ByLeg<StandbyGuest[] | null>;
  flightPositions: ByLeg<FlightPosition[]>;
  /** As pairs of longitude and latitude. */
  plannedRoutes: ByLeg<[number, number][]>;
}

/**
 * flightView takes a standbyLists without keys as the sign that there is no single flight to show,
 * so these maps have to stay empty.
 */
const NO_LEGS = { standbyLists: {}, flightPositions: {}, plannedRoutes: {} };

/** Collects the data for the page of one flight. */
@Injectable({ providedIn: 'root' })
export class FlightStatusDetailsService {
  private readonly status = inject(StatusService);
  private readonly routes = inject(FlightStatusService);
  private readonly trips = inject(MyTripsApiService);
  private readonly seats = inject(SeatService);
  private readonly stations = inject(StationDataAccessService);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);

  /** The details of the flight named in the address. Its status is required, and everything else may be missing. */
  getDetails(): Observable<FlightStatusDetails> {
    // Reads the address on each subscription, so subscribing again after a navigation searches for
    // the flight that is in the address by then.
    return defer(() => {
      const { origin, destination, date, flightNumber } = readSearch(this.router.parseUrl(this.router.url).queryParams);
      // The same date at both ends limits the search to one day.
      const search = { origin, destination, beginDate: date, endDate: date, flightNumber: bareFlightNumber(flightNumber) };
      // The search starts once the session is ready. When it finds nothing, the details arrive
      // without a flightStatusResult instead of as an error.
      return sessionReady(this.store).pipe(
        switchMap(() => this.status.getTripInformationSearch(search)),
        switchMap(([result]) => (result ? this.describe(result) : of({ stationInformation: {}, ...NO_LEGS }))),
      );
    });
  }

  /** The seat maps in the order of the legs; undefined for a leg without one. */
  getSeatMaps(legKeys: readonly string[]): Observable<(SeatMap | undefined)[]> {
    // For an empty array forkJoin completes without a value, so the caller would never receive a
    // list.
    if (!legKeys.length) return of([]);
    // The results keep the order of legKeys whichever answer comes first. One failed request fails
    // the whole list.
    return forkJoin(
      legKeys.map((legKey) => this.seats.getSeatMapByLegKey(legKey).pipe(map(({ data }) => data?.seatMapByLegKey?.seatMap ?? undefined))),
    );
  }

  private describe(flightStatusResult: FlightStatusResult): Observable<FlightStatusDetails> {
    const { journey } = flightStatusResult;
    const [segment, ...others] = journey.segments;
    // An error in one part of a forkJoin fails all of it, so a failed station request becomes an
    // empty map here. With two or more segments there is a change of planes, and no standby list
    // or route is requested.
    return forkJoin({
      stationInformation: this.stations.getStationInformation(getStationCodesOfJourneys([journey])).pipe(catchError(() => of({}))),
      legs: segment && !others.length ? this.describeLegs(segment.legs, segment.identifier?.identifier ?? '') : of(NO_LEGS),
    }).pipe(map(({ stationInformation, legs }) => ({ flightStatusResult, stationInformation, ...legs })));
  }

  private describeLegs(legs: readonly Leg[], flightNumber: string) {
    return forkJoin({
      standbyLists: this.readStandbyLists(legs),
      routes: this.processFlightRouteRequests(this.getFlightRouteRequests(legs, flightNumber), legs),
    }).pipe(map(({ standbyLists, routes }) => ({ standbyLists, ...routes })));
  }

  private readStandbyLists(legs: readonly Leg[]) {
    const lists = legs.map(({ legKey }) => readStandbyGuests(this.trips, legKey));
    // Index i belongs to leg i, because forkJoin emits its results in the order of its inputs and
    // not of the answers.
    return forkJoin(lists).pipe(map((guests) => byLeg(legs, (i) => guests[i]!)));
  }

  private getFlightRouteRequests(legs: readonly Leg[], flightNumber: string): Observable<FlightRoute>[] {
    return legs.map((leg) => {
      const { origin, destination, departure } = leg.designator;
      // Given for a leg whose request failed. Its error text makes processFlightRouteRequests
      // return empty lists for that leg.
      const unknown = {
        flightNumber: '',
        origin: '',
        destination: '',
        plannedWaypoints: [],
        actualWaypoints: [],
        error: 'flight not found',
      };
      // The designator holds local time and getFlightRoute wants UTC. Errors are caught for each
      // leg, so that one failure doesn't take the routes of the other legs with it.
      return this.routes
        .getFlightRoute(flightNumber, origin, destination, localTimeToUtc(departure, getTimeVariant(leg, true)))
        .pipe(catchError(() => of(unknown)));
    });
  }

  private processFlightRouteRequests(requests: Observable<FlightRoute>[], legs: readonly Leg[]) {
    // A leg with an error keeps its key and gets an empty list, while the catch at the end returns
    // maps without keys. flightTrack treats these differently: without keys in flightPositions it
    // leaves out even the origin station.
    return forkJoin(requests).pipe(
      map((routes) => ({
        flightPositions: byLeg(legs, (i) => (routes[i]!.error ? [] : flownPositions(routes[i]!))),
        plannedRoutes: byLeg(legs, (i) =>
          routes[i]!.error ? [] : routes[i]!.plannedWaypoints.map(({ latitude, longitude }): [number, number] => [longitude, latitude]),
        ),
      })),
      // An answer in an unexpected format only removes the lines from the map.
      catchError(() => of({ flightPositions: {}, plannedRoutes: {} })),
    );
  }
}

/**
 * Pairs each leg with the value at its own index. If two legs had the same key, the later one
 * would win.
 */
const byLeg = <T>(legs: readonly Leg[], valueOf: (index: number) => T): ByLeg<T> =>
  Object.fromEntries(legs.map(({ legKey }, i) => [legKey, valueOf(i)]));
