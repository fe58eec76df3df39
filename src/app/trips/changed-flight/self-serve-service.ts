/*
 * Turns booking requests and open cases into descriptions of what has changed for each trip. The
 * bookings are read in batches, groups are dropped, and one lookup then fetches the live statuses
 * for the legs of all remaining bookings. Only when both are there are they merged with the case
 * of each booking, which is found by its booking key.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, switchMap } from 'rxjs';
import { readBatch, sendInBatches } from '../../core/api/batching';
import { NavApiService } from '../../core/api/nav-api-service';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { buildBookingQuery } from '../../core/booking/reservation-documents';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { getChangesAndCancelations } from '../../core/booking/self-service/changed-flight-info';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking } from '../../core/model/booking/booking';
import { isGroupBooking, isNormalSegment } from '../../core/model/booking/booking-predicates';
import type { LegStatuses } from '../../core/model/flights/flight-status';
import { BOOKING_LITE_FRAGMENT } from './booking-lite-fragment';

const BOOKING_LITE_QUERY = buildBookingQuery(BOOKING_LITE_FRAGMENT, false);

/** Reads what has happened to the flights that a member has to decide about. Keeps no state. */
@Injectable({ providedIn: 'root' })
export class SelfServeService {
  private readonly navApi = inject(NavApiService);
  private readonly statuses = inject(StatusService);

  /**
   * Emits one entry for each booking that can be read, in the order of the requests. Leaves out groups, which Guest Support looks after.
   * Without requests it emits nothing.
   */
  readChangedTrips(requests: readonly BookingRequest[], cases: ReadonlyMap<string, SelfServableInfo>): Observable<ChangedFlightInfo[]> {
    // The changes of all cases go into one list that is passed along with every booking, whereas
    // the case itself is looked up per booking. A booking without a key or a case gets
    // NOTHING_OPEN instead of being left out.
    const scheduleChanges = [...cases.values()].flatMap((each) => each.scheduleChanges);
    // Groups are removed before the statuses are requested, so no lookup is spent on their
    // flights.
    return this.getBookingsLite(requests).pipe(
      map((bookings) => bookings.filter((booking) => !isGroupBooking(booking))),
      switchMap((bookings) =>
        this.getLegStatus(bookings).pipe(
          map((legStatuses) =>
            getChangesAndCancelations(
              bookings.map((booking) => ({
                booking,
                flightStatusResults: buildFlightStatusResults(initFlightStatusResults(booking.journeys), legStatuses, scheduleChanges),
                selfServableInfo: cases.get(booking.bookingKey ?? '') ?? NOTHING_OPEN,
              })),
            ),
          ),
        ),
      ),
    );
  }

  /** Leaves out bookings that no longer exist or can't be read. */
  getBookingsLite(requests: readonly BookingRequest[]): Observable<Booking[]> {
    // Each batch yields its own list, and flattening joins them in the order of the requests:
    // thirteen requests give lists of up to twelve and one.
    return sendInBatches(requests, (batch) => this.createBookingsLiteBatch(batch)).pipe(map((batches) => batches.flat()));
  }

  /**
   * Sends a single request for all entries given, so callers with long lists should use
   * getBookingsLite, which splits them.
   */
  createBookingsLiteBatch(requests: readonly BookingRequest[]): Observable<Booking[]> {
    const variables = requests.map((request) => ({ request }));
    // An empty answer becomes an empty list and vanishes in flatMap. The result can thus be
    // shorter than the requests, and its positions must not be used to match the two.
    return readBatch<{ booking?: Booking | null }>(this.navApi, 'bookings', BOOKING_LITE_QUERY, variables, [BOOKING_LITE_FRAGMENT]).pipe(
      map(({ data }) => data.mappedResponses.flatMap((answer) => answer?.booking ?? [])),
    );
  }

  /** By leg key. Flights of other airlines have no live status. */
  getLegStatus(bookings: readonly Booking[]): Observable<LegStatuses> {
    // Segments that aren't normal are dropped before their legs are collected, so they never reach
    // the status request.
    const segments = bookings.flatMap(({ journeys }) => journeys.flatMap((journey) => journey.segments)).filter(isNormalSegment);
    const legKeys = segments.flatMap(({ legs }) => legs.map(({ legKey }) => legKey)).filter(Boolean);
    // Bookings may share flights, so repeated keys are removed first. Two bookings on the same leg
    // ask for it once and both find the answer under its key.
    return this.statuses.getLegStatuses([...new Set(legKeys)]);
  }
}
