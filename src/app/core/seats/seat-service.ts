import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, map, of, tap } from 'rxjs';
import { readBatch, sendInBatches } from '../api/batching';
import { dataOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { ADD_SEAT, BOOKING_SEAT_MAPS, REMOVE_SEAT } from '../booking/booking-documents';
import { BY_SESSION } from '../booking/booking-gateway';
import type { BookingOutcome } from '../booking/changed-booking';
import { bookingFromState, changedBooking, storeBooking } from '../booking/changed-booking';
import type { BookedSeat, Booking, Journey } from '../model/booking/booking';
import type { BookingFromState } from '../model/booking/booking-from-state';
import { SsrService } from '../requests/ssr-service';
import { StoreService } from '../state/store-service';
import { isInExitRow } from './booked-seats';
import type { GatewaySeatMap } from './gateway-seat-maps';
import { readGatewaySeatMap } from './gateway-seat-maps';
import { getMissingSeatSsrs, getSeatAndSsrChanges, getSeatSsrsToDelete } from './seat-changes';
import type { SeatPlan } from './seat-changes';
import {
  buildSeatAutoAssignJourneyMutation,
  buildSeatMapByLegKeyQuery,
  buildSeatMapsStatelessQuery,
  buildSeatsQuery,
  SEATMAP_FRAGMENT,
} from './seat-documents';
import type { AddSeatInput, RemoveSeatInput } from './seat-inputs';
import { createSeatVexaInput, removeSeatVexaInput } from './seat-inputs';
import type { SeatMap, SeatMapWithFees } from './seat-map';
import { unitsOfSeatMap } from './seat-map';

/** The seat maps of a journey, one for each leg. */
export interface JourneySeatMaps {
  seatMaps?: { seatMap: SeatMap }[] | null;
}

/** By unit key. The values are in capitals. */
export type SeatProperties = Partial<Record<string, NonNullable<BookedSeat['seatInformation']>>>;

interface HeldSeat extends Pick<BookedSeat, 'unitKey' | 'seatInformation'> {
  passengerKey: string;
}

/** Reads seat maps and seats a booking's guests. */
@Injectable({ providedIn: 'root' })
export class SeatService {
  private readonly vexaApi = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly ssrService = inject(SsrService);
  private readonly store = inject(StoreService);

  /** The seat maps of the booking's flights, with each seat's price for each guest. */
  getSeatMapsGraph(dotrezToken: string, passengerKeys: readonly string[]): Observable<SeatMapWithFees[]> {
    return this.vexaApi
      .graphQuery<{ bookingApoSeatMap: { apoBookingSeatMap: { data: GatewaySeatMap[] } } }>(
        { ...BOOKING_SEAT_MAPS, variables: { dotrezToken, passengerKeys } },
        VexaServiceName.BookingService,
        BY_SESSION,
      )
      .pipe(map((answer) => dataOf(answer).bookingApoSeatMap.apoBookingSeatMap.data.map(readGatewaySeatMap)));
  }

  /** The seat maps of a journey, without prices. The journey doesn't have to be booked. */
  getSeatMapsStateless(journeyKey: string): Observable<GraphqlResult<JourneySeatMaps>> {
    const query = buildSeatMapsStatelessQuery(SEATMAP_FRAGMENT);
    return this.navApi
      .graph<JourneySeatMaps>({ name: 'seatMapStateless', query, variables: { journeyKey } })
      .pipe(tap((answer) => dataOf(answer)));
  }

  getSeatMapByLegKey(legKey: string): Observable<GraphqlResult<{ seatMapByLegKey?: { seatMap: SeatMap } | null }>> {
    const query = buildSeatMapByLegKeyQuery(SEATMAP_FRAGMENT);
    return this.navApi
      .graph<{ seatMapByLegKey?: { seatMap: SeatMap } | null }>({ name: 'seatMapByLegKey', query, variables: { legKey } })
      .pipe(tap((answer) => dataOf(answer)));
  }

  /** Like `getSeatMapsStateless`, for many journeys. Emits one answer for every twelve journeys. */
  getSeatMapsStatelessBatch(requests: readonly { journeyKey: string }[]) {
    return sendInBatches(requests, (batch) => this.createSeatMapsStatelessBatch(batch));
  }

  createSeatMapsStatelessBatch(requests: readonly { journeyKey: string }[]) {
    const query = buildSeatMapsStatelessQuery(SEATMAP_FRAGMENT, false);
    return readBatch<JourneySeatMaps>(this.navApi, 'seatMapStatelessBatch', query, requests, [SEATMAP_FRAGMENT]);
  }

  /** The requests that move the guests to the seats they chose, to be sent one after the other. Empty if nothing changes. */
  buildReserveSeatCalls(plan: SeatPlan, dotrezToken: string): Observable<unknown>[] {
    const { seatsToRemove, seatsToAdd } = getSeatAndSsrChanges(plan);
    const journeyKeyOf = (segmentKey: string) =>
      plan.booking.journeys.find(({ segments }) => segments.some((segment) => segment.segmentKey === segmentKey))!.journeyKey;
    const ssrsToAdd = seatsToAdd.flatMap(({ ssrKey }) => ssrKey || []);
    const missing = getMissingSeatSsrs(plan);
    return [
      ...this.newRemoveSeatGraph(removeSeatVexaInput(seatsToRemove, dotrezToken)),
      ...this.newSeatsGraph(seatsToAdd.map((seat) => createSeatVexaInput(journeyKeyOf(seat.segmentKey), seat, dotrezToken))),
      ...this.changeSeatSsrs(getSeatSsrsToDelete(plan, seatsToRemove, seatsToAdd), ssrsToAdd, dotrezToken),
      // The guests have these seats already, so a second refusal doesn't keep them here.
      ...this.changeSeatSsrs(missing.ssrsToDelete, missing.ssrsToAdd, dotrezToken).map((call) => call.pipe(catchError(() => of(null)))),
    ];
  }

  newSeatsGraph(inputs: readonly AddSeatInput[]) {
    return inputs.map((input) =>
      this.vexaApi
        .graphMutation<{ addSeat?: BookingOutcome | null }>(
          { ...ADD_SEAT, variables: { input } },
          VexaServiceName.BookingService,
          BY_SESSION,
        )
        .pipe(storeBooking(this.store, ({ addSeat }) => changedBooking(addSeat))),
    );
  }

  newRemoveSeatGraph(inputs: readonly RemoveSeatInput[]) {
    return inputs.map((input) =>
      this.vexaApi
        .graphMutation<{ removeSeat?: BookingOutcome | null }>(
          { ...REMOVE_SEAT, variables: { input } },
          VexaServiceName.BookingService,
          BY_SESSION,
        )
        .pipe(storeBooking(this.store, ({ removeSeat }) => changedBooking(removeSeat))),
    );
  }

  private changeSeatSsrs(ssrsToDelete: string[], ssrsToAdd: readonly string[], dotrezToken: string): Observable<unknown>[] {
    const keys = ssrsToAdd.map((ssrKey) => ({ ssrKey, count: 1 }));
    return [
      ...(ssrsToDelete.length ? [this.ssrService.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys: ssrsToDelete })] : []),
      ...(keys.length ? [this.ssrService.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys } })] : []),
    ];
  }

  /** The properties of the guests' seats on flights whose seat maps can be viewed. */
  getSeatInformationForBooking({ journeys }: Booking): Observable<SeatProperties> {
    const seated = journeys
      .filter(({ segments }) => segments.every(({ isSeatmapViewable }) => isSeatmapViewable))
      .map((journey) => ({ journeyKey: journey.journeyKey, unitKeys: bookedSeatsOf([journey]).map(({ seat }) => seat.unitKey) }))
      .filter(({ unitKeys }) => unitKeys.length);
    if (!seated.length) return of({});
    return this.getSeatMapsStatelessBatch(seated.map(({ journeyKey }) => ({ journeyKey }))).pipe(
      map((batches) => {
        const maps = batches.flatMap(({ data }) => data.mappedResponses.flatMap((answer) => answer?.seatMaps ?? []));
        const units = maps.flatMap(({ seatMap }) => unitsOfSeatMap(seatMap));
        return Object.fromEntries(
          seated
            .flatMap(({ unitKeys }) => unitKeys)
            .flatMap((unitKey) => {
              const unit = units.find((each) => each.unitKey === unitKey);
              const propertyList = unit?.properties.map(({ code, value }) => ({ key: code, value: value.toUpperCase() }));
              return propertyList ? [[unitKey, { propertyList }]] : [];
            }),
        );
      }),
    );
  }

  /** The properties of booked seats, with one answer for each seat. */
  getPassengerSeatProperties(requests: readonly { passengerKey: string; unitKey: string }[]) {
    return readBatch<{ seats?: HeldSeat | null }>(this.navApi, 'passengerSeatProperties', buildSeatsQuery(), requests).pipe(
      map(({ data }) => data.mappedResponses.flatMap((answer) => answer?.seats ?? [])),
    );
  }

  /** Whether each guest sits in an exit row, by passenger key. */
  passengersInExitRows({ journeys, passengers }: Booking): Observable<Partial<Record<string, boolean>>> {
    const held = bookedSeatsOf(journeys).map(({ passengerKey, seat }) => ({ passengerKey, unitKey: seat.unitKey }));
    const seats$ = held.length ? sendInBatches(held, (batch) => this.getPassengerSeatProperties(batch)) : of([]);
    return seats$.pipe(
      map((batches) => {
        const inExitRows = batches
          .flat()
          .filter(isInExitRow)
          .map(({ passengerKey }) => passengerKey);
        return Object.fromEntries(passengers.map(({ value }) => [value.passengerKey, inExitRows.includes(value.passengerKey)]));
      }),
    );
  }

  /** Lets the reservation system choose the seats. */
  seatAutoAssignByJourney(journeyKey: string, primaryPassengerKey: string, request: object | null = null) {
    const variables = { journeyKey, primaryPassengerKey, request };
    return this.navApi
      .graph<BookingFromState>({
        name: 'seatAutoAssignJourney',
        query: buildSeatAutoAssignJourneyMutation(),
        variables,
      })
      .pipe(storeBooking(this.store, bookingFromState));
  }
}

const bookedSeatsOf = (journeys: readonly Journey[]) =>
  journeys.flatMap(({ segments }) =>
    segments.flatMap(({ passengerSegment }) =>
      passengerSegment.flatMap(({ value: { passengerKey, seats } }) => (seats ?? []).map((seat) => ({ passengerKey, seat }))),
    ),
  );
