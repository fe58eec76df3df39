import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, retry, switchMap } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking } from '../../core/model/booking/booking';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import type { VexaJsonBooking } from '../../core/model/booking/booking-mapper';
import { mapVexaBookingEnumProperties, mapVexaJsonBooking } from '../../core/model/booking/booking-mapper';
import { isNormalSegment } from '../../core/model/booking/booking-predicates';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { airlineNow } from '../../core/model/time/airline-now';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { sessionReady } from '../session-ready';
import { getMappedLegStatuses } from './booking-leg-statuses';
import { lacksKnownLeg } from './known-status';
import type { NextTripDisplayData } from './next-trip-data';
import { changesToJourney, nextTripData } from './next-trip-data';

type Known = Partial<NextTripDisplayData> | null;

/** Requests a member's next trip, and its status, from the airline. */
@Injectable({ providedIn: 'root' })
export class NextTripSource {
  private readonly trips = inject(MyTripsApiService);
  private readonly selfService = inject(SelfServeApiService);
  private readonly stations = inject(StationDataAccessService);
  private readonly status = inject(StatusService);
  private readonly store = inject(StoreService);

  /** Emits undefined when there is no trip ahead. If a secondary request fails, what is already known is used instead. */
  find(known: Known): Observable<NextTripDisplayData | undefined> {
    return this.readBooking().pipe(
      switchMap((booking) => {
        if (!booking) return of(undefined);
        const key = booking.bookingKey ?? '';
        return forkJoin([
          this.readCase(key, known),
          this.stations.getBookingStationInformation(booking, false).pipe(catchError(() => of(known?.stationInformation ?? {}))),
        ]).pipe(map(([open, stations]) => nextTripData(booking, open, stations, airlineNow())));
      }),
    );
  }

  /** The same trip with its current status and self-service case. Fails rather than forget what was known. */
  renew(known: NextTripDisplayData): Observable<NextTripDisplayData> {
    return forkJoin([this.readCase(known.bookingKey, known), this.readStatuses([known.statusResult])]).pipe(
      map(([{ selfServableReason, selfServableChoices, scheduleChanges }, statuses]) => {
        if (lacksKnownLeg(known.statusResult, statuses)) throw new Error('The status of the next trip came without all its legs.');
        const [statusResult] = buildFlightStatusResults([known.statusResult], statuses, scheduleChanges) as [FlightStatusResult];
        return {
          ...known,
          flightChanges: changesToJourney(statusResult, scheduleChanges),
          statusResult,
          selfServableReason,
          selfServableChoices,
        };
      }),
    );
  }

  /** The status of the next journey, for the flight search; an empty list if there is none. Fails if it can't be read. */
  getNextTripFlightStatusResults(): Observable<FlightStatusResult[]> {
    return this.readBooking().pipe(
      retry(1),
      switchMap((booking) => {
        if (!booking) return of([]);
        const journeys = initFlightStatusResults(booking.journeys);
        return forkJoin([this.readCase(booking.bookingKey ?? '', null), this.readStatuses(journeys)]).pipe(
          // If a leg's live status is missing, the booking still knows its times and gates.
          map(([{ scheduleChanges }, statuses]) =>
            buildFlightStatusResults(journeys, { ...getMappedLegStatuses(booking), ...statuses }, scheduleChanges),
          ),
          map((results) => results.filter((result) => futureJourneyFilter(result.journey, result, false)).slice(0, 1)),
        );
      }),
    );
  }

  private readBooking(): Observable<Booking | null> {
    // Without a session token the gateway would start a session of its own, and the trip in hand would be lost.
    return sessionReady(this.store).pipe(
      switchMap(() => this.trips.getNextTrip()),
      map((answer) => {
        const [error] = answer.errors ?? [];
        if (error) throw failureOf(error);
        const booking = mapVexaJsonBooking(dataOf(answer).nextTrip?.booking?.fullBooking as VexaJsonBooking | null | undefined);
        // Must come first, because a cancelled leg is recognised by the name of its status.
        if (booking) mapVexaBookingEnumProperties(booking);
        return booking;
      }),
    );
  }

  /** The booking's open self-service case. If it can't be read, what was known of the same booking still applies. */
  private readCase(bookingKey: string, known: Known): Observable<SelfServableInfo> {
    const { selfServableReason = null, selfServableChoices = [], flightChanges = [] } = known?.bookingKey === bookingKey ? known : {};
    return this.selfService.getBookingSelfServableInfo([bookingKey]).pipe(
      map((infos) => infos.get(bookingKey) ?? NOTHING_OPEN),
      catchError(() => of({ selfServableReason, selfServableChoices, scheduleChanges: flightChanges })),
    );
  }

  /** Only the airline's own flights have a live status. */
  private readStatuses(results: readonly Pick<FlightStatusResult, 'journey'>[]) {
    const segments = results.flatMap(({ journey }) => journey.segments).filter(isNormalSegment);
    return this.status.getLegStatuses([...new Set(segments.flatMap(({ legs }) => legs.map(({ legKey }) => legKey)))]);
  }
}
