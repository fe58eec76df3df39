import { inject, Injectable } from '@angular/core';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { catchError, map, of, switchMap } from 'rxjs';
import { ErrorService } from '../../platform/errors/error-service';
import { readBatch, sendInBatches } from '../api/batching';
import { dataOf } from '../api/failure';
import { NavApiService } from '../api/nav-api-service';
import { ISO_DATE_FORMAT } from '../config/date-formats';
import type { Journey, Segment } from '../model/booking/booking';
import { isNormalSegment } from '../model/booking/booking-predicates';
import type { FlightStatusResult, LegDetails, LegStatuses, ScheduleChange, TripStatus } from '../model/flights/flight-status';
import { dateOf } from '../model/time/calendar-day';
import type { InitialStatusResult } from './flight-status-results';
import { buildFlightStatusResults, initFlightStatusResults, resultsFromTimetable } from './flight-status-results';
import { LEG_DETAILS_QUERY, LEG_STATUS_QUERY, TRIP_SEARCH_QUERY } from './trip-information-documents';

/** Search by route, flight number or both. Days are "YYYY-MM-DD", with or without a time. */
export interface TripSearch {
  origin?: string | null;
  destination?: string | null;
  /** Today by default. */
  beginDate?: string | null;
  endDate?: string | null;
  flightNumber?: string | null;
}

/** A leg in the timetable. */
export interface LegRequest {
  origin: string;
  destination: string;
  beginDate: string;
  endDate: string;
  /** The flight number. */
  identifier: string;
}

type FoundJourney = Omit<Journey, 'journeyKey' | 'segments'> & { tripKey: string; segments: Omit<Segment, 'passengerSegment'>[] };

/** Reads the status of flights from the reservation system. */
@Injectable({ providedIn: 'root' })
export class StatusService {
  private readonly navApi = inject(NavApiService);
  private readonly errorService = inject(ErrorService);

  /**
   * The status of a booked journey. Other airlines' flights have no live status, so only their schedule counts. Never fails: if the status
   * can't be read, the timetable decides what the traveller can still do.
   */
  getTripInformationByJourney(journey: Journey, scheduleChanges: readonly ScheduleChange[] = []): Observable<FlightStatusResult> {
    const legKeys = journey.segments.filter(isNormalSegment).flatMap(({ legs }) => legs.map(({ legKey }) => legKey));
    const initialResults = initFlightStatusResults([journey]);
    return this.getAllLegsFlightStatus(legKeys, initialResults, scheduleChanges).pipe(
      catchError(() => of(resultsFromTimetable(initialResults, scheduleChanges))),
      map(([result]) => result!),
    );
  }

  /** Finds flights and their status. */
  getTripInformationSearch(search: TripSearch): Observable<FlightStatusResult[]> {
    if (!search.flightNumber && !(search.origin && search.destination)) {
      this.errorService.processError(new Error('No search criteria provided'));
      return of([]);
    }
    const beginDate = search.beginDate || `${today()}T00:00:00`;
    const endDate = search.endDate || `${dateOf(beginDate)}T23:59:59`;
    return this.getJourneysByRoute({ ...search, beginDate, endDate }).pipe(
      switchMap((journeys) => this.addLegDetails(journeys)),
      switchMap((journeys) => {
        const legKeys = journeys.flatMap(({ segments }) => segments.flatMap(({ legs }) => legs.map(({ legKey }) => legKey)));
        return this.getAllLegsFlightStatus(legKeys, initFlightStatusResults(journeys));
      }),
    );
  }

  /** Returns an empty list if the answer contains errors. */
  getJourneysByRoute(search: TripSearch & { numberOfJourneys?: number; carrierCode?: string }): Observable<Journey[]> {
    const { beginDate, endDate, origin, destination, flightNumber, carrierCode, numberOfJourneys = 100 } = search;
    const given = Object.entries({ beginDate, carrierCode, identifier: flightNumber, destination, endDate, numberOfJourneys, origin });
    return this.navApi
      .graph<{ tripInformationSimplev2?: { journeys?: FoundJourney[] | null }[] | null }>({
        name: 'tripInformationSimplev2',
        query: TRIP_SEARCH_QUERY,
        variables: Object.fromEntries(given.filter(([, value]) => value)),
      })
      .pipe(
        map((response) => {
          const days = dataOf(response).tripInformationSimplev2;
          return response.errors ? [] : (days ?? []).flatMap(({ journeys }) => (journeys ?? []).map(asJourney));
        }),
      );
  }

  getLegStatuses(legKeys: readonly string[]): Observable<LegStatuses> {
    return this.readForAll<{ tripStatusv2?: TripStatus | null }>(
      'tripInformationStatusv2Batch',
      LEG_STATUS_QUERY,
      legKeys.map((legKey) => ({ legKey })),
    ).pipe(
      map((answers) =>
        Object.fromEntries(answers.flatMap((answer, i) => (answer?.tripStatusv2 ? [[legKeys[i]!, answer.tripStatusv2]] : []))),
      ),
    );
  }

  /** Terminals and time variants by leg key. */
  tripInformationByLegs(requests: readonly LegRequest[]): Observable<Partial<Record<string, LegDetails>>> {
    return this.readForAll<{ tripInformationByLegSimplev2?: { legKey: string; legDetails: LegDetails }[] | null }>(
      'tripInformationByLegSimplev2Batch',
      LEG_DETAILS_QUERY,
      requests,
    ).pipe(
      map((answers) => {
        const legs = answers.flatMap((answer) => answer?.tripInformationByLegSimplev2 ?? []);
        return Object.fromEntries(legs.map(({ legKey, legDetails }) => [legKey, legDetails]));
      }),
    );
  }

  getAllLegsFlightStatus(
    legKeys: readonly string[],
    initialResults: readonly InitialStatusResult[],
    scheduleChanges: readonly ScheduleChange[] = [],
  ): Observable<FlightStatusResult[]> {
    return this.getLegStatuses(legKeys).pipe(map((statuses) => buildFlightStatusResults(initialResults, statuses, scheduleChanges)));
  }

  /** Adds the legs' details, which contain the time zones of the stations. */
  private addLegDetails(journeys: Journey[]): Observable<Journey[]> {
    const segments = journeys.flatMap((journey) => journey.segments);
    const requests = segments.flatMap(({ identifier, legs }) =>
      legs.map(({ designator: { origin, destination, departure, arrival } }) => ({
        origin,
        destination,
        beginDate: dateOf(departure),
        endDate: dateOf(arrival),
        identifier: identifier?.identifier ?? '',
      })),
    );
    return this.tripInformationByLegs(requests).pipe(
      map((details) => {
        for (const leg of segments.flatMap(({ legs }) => legs)) leg.legInfo = details[leg.legKey];
        return journeys;
      }),
    );
  }

  /** Returns an answer for each request, or undefined for those that failed. */
  private readForAll<T extends object>(name: string, document: string, requests: readonly object[]): Observable<(T | undefined)[]> {
    if (!requests.length) return of([]);
    return sendInBatches(requests, (batch) => readBatch<T>(this.navApi, name, document, batch)).pipe(
      map((batches) => batches.flatMap(({ data }) => data.mappedResponses)),
    );
  }
}

/** The current day in the device's time zone. */
const today = () => dayjs().format(ISO_DATE_FORMAT);

/** Turns a found journey into the form of a booked one, without guests. */
const asJourney = ({ segments, ...journey }: FoundJourney): Journey => ({
  ...journey,
  journeyKey: journey.tripKey,
  segments: segments.map((segment) => ({ ...segment, passengerSegment: [] })),
});
