/*
 * Reads availability and changes a booking's special services through two APIs: one gets the
 * session token among its variables, the other gets none from here. Each change passes through
 * `storeBooking`, so callers can read the result from the store. Methods without a token parameter
 * that use the first API wait for the session themselves. Long deletions are split into requests
 * that run strictly in order.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { concat, of, switchMap, tap } from 'rxjs';
import { BookingInitService } from '../api/booking-init-service';
import { dataOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import type { NavGraphRequest } from '../api/nav-api-service';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { ADD_SSRS, REMOVE_SSRS, SSR_AVAILABILITY } from '../booking/booking-documents';
import { BY_SESSION } from '../booking/booking-gateway';
import type { BookingOutcome } from '../booking/changed-booking';
import { bookingFromState, changedBooking, storeBooking } from '../booking/changed-booking';
import { ADD_SSRS_MUTATION, buildDeleteSsrsMutation, SET_SSR_NOTE_MUTATION } from '../booking/reservation-documents';
import type { Booking } from '../model/booking/booking';
import type { BookingFromState } from '../model/booking/booking-from-state';
import { StoreService } from '../state/store-service';
import type { SsrKeyCount } from './missing-ssrs';
import { getMissingSsrKeysToAdd, mapMissingSsrsToPax } from './missing-ssrs';
import type { InputSsrAvailability, SsrAvailability } from './ssr-availability';

export interface AddSsrInput {
  /** The session's token. */
  dotrezToken: string;
  /**
   * Keys of offers, taken from the availability.
   */
  ssrKeys: { keys: SsrKeyCount[] };
}

export interface RemoveSsrInput {
  dotrezToken: string;
  /**
   * Keys of services already on the booking, not of offers.
   */
  ssrKeys: string[];
}

// The reservation system accepts twelve operations in a request, and the last one reads the booking.
const DELETIONS_AT_ONCE = 11;

/** Reads which special services a booking can have, and adds and removes them. Returned bookings go into the store. */
@Injectable({ providedIn: 'root' })
export class SsrService {
  private readonly vexaApi = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly store = inject(StoreService);
  private readonly session = inject(BookingInitService);

  /** The caller may change the answer. */
  getSsrAvailability(inputSsrAvailability: InputSsrAvailability): Observable<GraphqlResult<{ ssrAvailability?: SsrAvailability | null }>> {
    // Without the wait, the request could go out before there is a session and start another one.
    // The final `tap` ignores what `dataOf` returns, so the caller gets the whole answer.
    return this.session.waitForToken().pipe(
      switchMap((dotrezToken) =>
        this.vexaApi.graphQuery<{ ssrAvailability?: SsrAvailability | null }>(
          { ...SSR_AVAILABILITY, variables: { dotrezToken, inputSsrAvailability } },
          VexaServiceName.BookingService,
          BY_SESSION,
        ),
      ),
      tap((answer) => dataOf(answer)),
    );
  }

  /**
   * Expects a token from the caller. Use `addSsrs` when there is none at hand. If the airline
   * refuses, the store keeps its booking.
   */
  vexaAddSsrsGraph(input: AddSsrInput) {
    return this.vexaApi
      .graphMutation<{ addSsr?: BookingOutcome | null }>({ ...ADD_SSRS, variables: { input } }, VexaServiceName.BookingService, BY_SESSION)
      .pipe(storeBooking(this.store, ({ addSsr }) => changedBooking(addSsr)));
  }

  vexaRemoveSsrsGraph(input: RemoveSsrInput) {
    return this.vexaApi
      .graphMutation<{ removeSsr?: BookingOutcome | null }>(
        { ...REMOVE_SSRS, variables: { input } },
        VexaServiceName.BookingService,
        BY_SESSION,
      )
      .pipe(storeBooking(this.store, ({ removeSsr }) => changedBooking(removeSsr)));
  }

  /** Adds the services that guests on open flights lack. Emits `null` if there is nothing to add. */
  addMissingSsrs(booking: Booking, availability: SsrAvailability, ssrCodes: readonly string[]) {
    // Who lacks what is judged by the booking passed in, so it must be current. One from before an
    // earlier purchase would buy the same services again. The result is also empty if services are
    // missing but have no offers.
    const keys = getMissingSsrKeysToAdd(booking, availability, ssrCodes, mapMissingSsrsToPax(booking, ssrCodes));
    return keys.length ? this.addSsrs(keys) : of(null);
  }

  /** Adds special services to the session's booking. */
  addSsrs(keys: SsrKeyCount[]) {
    return this.session.waitForToken().pipe(switchMap((dotrezToken) => this.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys } })));
  }

  /** Returns one request for each key, for the caller to send. */
  updateSsrNote(ssrKeys: readonly string[], note: string) {
    // The requests are separate, and each answer updates the store when it arrives. An empty list
    // of keys gives an empty array.
    return ssrKeys.map((ssrKey) => this.write({ name: 'ssrSet', query: SET_SSR_NOTE_MUTATION, variables: { ssrKey, note } }));
  }

  addSsrsGraph(request: object) {
    return this.write({ name: 'addSsrs', query: ADD_SSRS_MUTATION, variables: { request } });
  }

  /**
   * Puts all keys into one request, so it suits at most eleven. `deleteSsrsBatchGraph` takes
   * longer lists.
   */
  deleteSsrsGraph(ssrKeys: readonly string[]) {
    const { batchRequest, variables } = buildDeleteSsrsMutation(ssrKeys);
    return this.write({ name: 'deleteSsrs', query: batchRequest, variables });
  }

  /**
   * Deletes and sells in the same request. The sale takes up one operation, which leaves room for
   * ten deletions, and its `request` variable joins those of the deletions.
   */
  deleteAndResellSsrsGraph(ssrKeys: readonly string[], request: object) {
    const { batchRequest, variables } = buildDeleteSsrsMutation(ssrKeys, ADD_SSRS_MUTATION);
    return this.write({ name: 'deleteThenResellSsrs', query: batchRequest, variables: { ...variables, request } });
  }

  /** Deletes any number of services, with one request after the other. */
  deleteSsrsBatchGraph(ssrKeys: readonly string[]) {
    // 25 keys go out as 11, 11 and 3. Each request waits for the one before it to complete, so the
    // store ends with the latest booking, and a failure stops the rest. It emits once for each
    // answer, not once for the whole list.
    return concat(...inChunks(ssrKeys, DELETIONS_AT_ONCE).map((keys) => this.deleteSsrsGraph(keys)));
  }

  /** Like `deleteSsrsBatchGraph`, but the last request also sells. */
  deleteAndResellSsrsBatchGraph(ssrKeys: readonly string[], request: object) {
    // One deletion fewer leaves room for the sale: 21 keys become 10, 10 and 1, and the request
    // with the single key also sells.
    const chunks = inChunks(ssrKeys, DELETIONS_AT_ONCE - 1);
    // Selling comes last, so a failed deletion in an earlier request keeps the sale from being
    // sent.
    return concat(
      ...chunks.map((keys, i) => (i < chunks.length - 1 ? this.deleteSsrsGraph(keys) : this.deleteAndResellSsrsGraph(keys, request))),
    );
  }

  /**
   * The shared path for changes that go through `navApi`: it sends the request and stores the
   * booking read from the returned state.
   */
  private write(request: NavGraphRequest) {
    return this.navApi.graph<BookingFromState>(request).pipe(storeBooking(this.store, bookingFromState));
  }
}

/**
 * Keeps the order, and the last chunk may be shorter: 23 items in chunks of 11 give 11, 11 and 1.
 * No items give no chunks. The size must be positive.
 */
const inChunks = <T>(items: readonly T[], size: number) =>
  Array.from({ length: Math.ceil(items.length / size) }, (_, i) => items.slice(i * size, (i + 1) * size));
