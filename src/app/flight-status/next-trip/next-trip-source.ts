import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, forkJoin, map, of, retry, switchMap } from 'rxjs';
import { dataOf, failureOf } from '../../core/api/failure';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking } from '../../core/model/booking/booking';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import type { VexaJsonBooking } from '../../core/model/booking/booking-mapper';
import { mapVexaBookingEnumProperties, mapVexaJsonBooking } from '../../core/model/booking/booking-mapper';
import { isNormalSegment } from '../../core/model/booking/booking-predicates';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { StoreService } from '../../core/state/store-service';
import { StationDataAccessService } from '../../core/stations/station-data-access-service';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { sessionReady } from '../session-ready';
import { forgetsWhatWasKnown } from './known-status';
import type { NextTripDisplayData } from './next-trip-data';
import { changesOf, nextTripData } from './next-trip-data';

type Known = Partial<NextTripDisplayData> | null;

/** Asks the airline for a member's next trip, and how that stands. */
@Injectable({ providedIn: 'root' })
export class NextTripSource {
  private readonly trips = inject(MyTripsApiService);
  private readonly selfService = inject(SelfServeApiService);
  private readonly stations = inject(StationDataAccessService);
  private readonly status = inject(StatusService);
  private readonly store = inject(StoreService);

  /** Nothing when no trip is ahead. What is known already stands in for a side question that fails. */
  find(known: Known): Observable<NextTripDisplayData | undefined> {
    return this.readBooking().pipe(
      switchMap((booking) => {
        if (!booking) return of(undefined);
        const key = booking.bookingKey ?? '';
        return forkJoin([
          this.readCase(key, known),
          this.stations.getBookingStationInformation(booking, false).pipe(catchError(() => of(known?.stationInformation ?? {}))),
        ]).pipe(map(([open, stations]) => nextTripData(booking, open, stations, Date.now())));
      }),
    );
  }

  /** The same trip with its status and its case as they are now. It fails rather than forget what was known. */
  renew(known: NextTripDisplayData): Observable<NextTripDisplayData> {
    return forkJoin([this.readCase(known.bookingKey, known), this.readStatuses([known.statusResult])]).pipe(
      map(([{ selfServableReason, selfServableChoices, scheduleChanges }, statuses]) => {
        const [statusResult] = buildFlightStatusResults([known.statusResult], statuses, scheduleChanges) as [FlightStatusResult];
        if (forgetsWhatWasKnown(known.statusResult, statusResult))
          throw new Error('The status of the next trip came without all its legs.');
        const isFirst = known.initialBookingStatusResult?.journey.journeyKey === statusResult.journey.journeyKey;
        return {
          ...known,
          initialBookingStatusResult: isFirst ? statusResult : known.initialBookingStatusResult,
          flightChanges: changesOf(statusResult, scheduleChanges),
          statusResult,
          selfServableReason,
          selfServableChoices,
        };
      }),
    );
  }

  /** How the next journey stands, for who looks flights up; an empty list without one, or when it can't be read. */
  getNextTripFlightStatusResults(): Observable<FlightStatusResult[]> {
    return this.readBooking().pipe(
      retry(1),
      switchMap((booking) => {
        if (!booking) return of([]);
        const journeys = initFlightStatusResults(booking.journeys);
        return forkJoin([this.readCase(booking.bookingKey ?? '', null), this.readStatuses(journeys)]).pipe(
          map(([{ scheduleChanges }, statuses]) => buildFlightStatusResults(journeys, statuses, scheduleChanges)),
          map((results) => results.filter((result) => futureJourneyFilter(result.journey, result, false)).slice(0, 1)),
        );
      }),
      catchError(() => of([])),
    );
  }

  private readBooking(): Observable<Booking | null> {
    // Without a session's token the gateway would begin a session of its own, and the trip in hand be lost.
    return sessionReady(this.store).pipe(
      switchMap(() => this.trips.getNextTrip()),
      map((answer) => {
        const [error] = answer.errors ?? [];
        if (error) throw failureOf(error);
        const booking = mapVexaJsonBooking(dataOf(answer).nextTrip?.booking?.fullBooking as VexaJsonBooking | null | undefined);
        // First of all: a cancelled leg is known by the name of its status.
        if (booking) mapVexaBookingEnumProperties(booking);
        return booking;
      }),
    );
  }

  /** What the booking has open. When that can't be read, what was known of the same booking still holds. */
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
