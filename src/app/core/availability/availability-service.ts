/*
 * Turns a flight search into a sorted, cached result in the store, and handles the bundles and
 * quotes that follow from it. A search passes through the cache, up to two attempts with the
 * request as given and, if it has codes, one without them; whatever succeeds is published in the
 * store. Failures inside an answer are thrown as errors first, so that refusals and lost answers
 * take the same path and `isOutcomeUnknown` can tell them apart. Bundle sales use the same
 * distinction: a refusal ends the attempt, while a lost answer is checked against the booking.
 * Bundle contents are loaded separately and stored by direction.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, defer, map, of, switchMap, tap, throwError } from 'rxjs';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { tripMessage } from '../../platform/notifications/trip-message';
import { buildBatchRequest, mapBatchResponses, sendInBatches } from '../api/batching';
import { BookingInitService } from '../api/booking-init-service';
import { errorEntryOf, failureOf, isOutcomeUnknown } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { NavApiService } from '../api/nav-api-service';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { BookingDataService } from '../booking/booking-data-service';
import { SELL_BUNDLE } from '../booking/booking-documents';
import { BUNDLE_SSRS_QUERY } from '../booking/reservation-documents';
import type { Booking, Entry, Passenger } from '../model/booking/booking';
import { BundleCode } from '../model/booking/booking-codes';
import type { BookingQuote } from '../model/booking/booking-quote';
import { FeatureFlag } from '../model/feature-flag';
import type { Availability, BundleData, BundleSsr } from '../model/flights/availability';
import type { AvailabilityRequest, PaxTypeCriteria } from '../model/flights/availability-request';
import { sortAvailabilityByStops } from '../model/flights/journey-order';
import { StoreService } from '../state/store-service';
import { BOOKING_QUOTE } from './availability-documents';
import { VexaAvailabilityService } from './vexa-availability-service';

/**
 * Every level may be absent or null, so a sale counts as done only if `sellBundleV2` is there and
 * has no `errorCode`. `findSoldBundle` builds the same shape from a booking.
 */
export interface SellBundleAnswer {
  sellBundleV2?: { booking?: { fullBooking?: Booking | null } | null; errorCode?: string | null; errorMessage?: string | null } | null;
}

interface BundleSsrs {
  bundleSsrs?: { values?: BundleSsr[] | null } | null;
}

/** How long a result is reused for the same search, in milliseconds. */
const CACHE_LIFETIME = 600_000;

/** Searches flights, sells bundles for them and prices a trip before it is sold. */
@Injectable({ providedIn: 'root' })
export class AvailabilityService {
  private readonly api = inject(VexaApiService);
  private readonly navApi = inject(NavApiService);
  private readonly vexaAvailabilityService = inject(VexaAvailabilityService);
  private readonly session = inject(BookingInitService);
  private readonly bookings = inject(BookingDataService);
  private readonly store = inject(StoreService);
  private readonly flags = inject(FeatureFlagService);
  private readonly notifications = inject(NotificationService);
  private readonly tellOfTrip = tripMessage();
  /**
   * The key is the JSON of the request and the passenger keys, so the same fields in another order
   * make another entry. Old entries aren't removed by age; they stay until the same search
   * replaces them or the cache is cleared.
   */
  private readonly cache = new Map<string, { result: Availability; timestamp: number }>();

  /**
   * Searches flights and puts the result into the store, in display order. A search without an answer is repeated. If it fails again or is
   * refused, its codes may be the cause, so the last attempt leaves them out. They are removed from the caller's request too.
   */
  getAvailability(request: AvailabilityRequest, passengerKeys: readonly string[] = []): Observable<Availability> {
    // Deferred so that the flag, the clock and the request are read at each subscription. The key
    // is built before any attempt, while the request still has its codes. With the flag off there
    // is no key, and nothing is stored.
    return defer(() => {
      const key = this.flags.isEnabledSync(FeatureFlag.BookingFlowPerformance) ? JSON.stringify({ request, passengerKeys }) : undefined;
      const cached = this.cache.get(key ?? '');
      // Copied on the way out as well, or a screen that changes its result would change the cached
      // one. An entry 599,999 ms old is used, one of 600,000 ms is not. The hit still passes
      // through the outer `tap`, so the store is updated.
      if (cached && Date.now() - cached.timestamp < CACHE_LIFETIME) return of(structuredClone(cached.result));
      // Only these two can lead to an attempt without codes; a currency alone can't.
      const hasCodes = !!request.codes?.promotionCode || !!request.codes?.sourceOrganization;
      // The order of these steps decides what is cached. The first `catchError` repeats the
      // search, except after a refusal with codes, which would only be refused again. The `tap`
      // then caches a success of either attempt. The last `catchError` comes after it, so a result
      // without codes is never stored under a key that contains them. With codes, two lost answers
      // lead to a third request; without codes, the second failure goes to the caller.
      return this.search(request, passengerKeys).pipe(
        catchError((failure: unknown) =>
          hasCodes && !isOutcomeUnknown(failure) ? throwError(() => failure) : this.search(request, passengerKeys),
        ),
        tap((result) => {
          // Caches a copy, because screens may change the result.
          if (key) this.cache.set(key, { result: structuredClone(result), timestamp: Date.now() });
        }),
        catchError((failure: unknown) => (hasCodes ? this.searchWithoutCodes(request, passengerKeys) : throwError(() => failure))),
      );
    }).pipe(tap((availability) => this.store.availabilitySubject.next(availability)));
  }

  /** The gateway's own result, for searches other than the traveller's. Emits null after any failure. */
  getAvailabilityWithoutStoreUpdate(request: AvailabilityRequest, passengerKeys: readonly string[] = []): Observable<Availability | null> {
    // One attempt, with no sorting and no caching. Data that comes together with `errors` counts
    // as a failure here.
    return this.vexaAvailabilityService.getAvailability(request, passengerKeys).pipe(
      map(({ data, errors }) => (errors ? null : (data?.simpleAvailability?.availability ?? null))),
      catchError(() => of(null)),
    );
  }

  /**
   * A search still running when this is called will store its result afterwards.
   */
  clearAvailabilityCache() {
    this.cache.clear();
  }

  /**
   * Nothing is sent until the session has a token. A refusal arrives as a normal value with an
   * `errorCode`, not as an error, so callers have to check the answer as `sellBundleHelper` does.
   */
  sellBundle(bundleCode: string, journeyKey: string): Observable<GraphqlResult<SellBundleAnswer>> {
    return this.session.waitForToken().pipe(
      switchMap((dotrezToken) => {
        const variables = { input: { bundleCode, dotrezToken, journeyKey } };
        const options = { withAuth: false, isPublic: true };
        return this.api.graphMutation<SellBundleAnswer>({ ...SELL_BUNDLE, variables }, VexaServiceName.BookingService, options);
      }),
    );
  }

  /**
   * Sells a bundle if one was chosen. A trip without the bundle is better than none, so a failure only emits null; `tells` also shows it to
   * the traveller.
   */
  sellBundleHelper(
    journeyKey: string,
    passengers: readonly Entry<Passenger>[],
    bundleCode: string | null | undefined,
    tells = true,
  ): Observable<GraphqlResult<SellBundleAnswer> | null> {
    // Having nothing to sell is not a failure, so this returns before the steps that show a
    // message.
    if (!passengers.length || !bundleCode || bundleCode === (BundleCode.NO as string)) return of(null);
    return this.sellBundle(bundleCode, journeyKey).pipe(
      tap((answer) => {
        // Throwing here brings a refusal to the same `catchError` as a lost answer. Only the lost
        // one is looked up in the booking, since a refused bundle can't be in it.
        if (!answer.data?.sellBundleV2 || answer.data.sellBundleV2.errorCode) throw failureOf(errorEntryOf(answer));
      }),
      catchError((failure: unknown) => (isOutcomeUnknown(failure) ? this.findSoldBundle(journeyKey, bundleCode) : of(null))),
      tap((answer) => {
        // Placed after `catchError`, so it sees the null of a refusal as well as that of a lookup
        // that found nothing.
        if (!answer && tells) void this.tellOfTrip('We were unable to upgrade your bundle.');
      }),
    );
  }

  /** If the sale of a bundle was never answered, the booking and its price may include the bundle all the same. */
  private findSoldBundle(journeyKey: string, bundleCode: string): Observable<GraphqlResult<SellBundleAnswer> | null> {
    // The bundle counts as sold if one passenger on one segment of this journey has its code. If
    // the booking can't be loaded either, the result is null, as after a refusal.
    return this.bookings.getBookingFromState().pipe(
      map(({ data }) => {
        const journey = data?.booking?.journeys.find((each) => each.journeyKey === journeyKey);
        const isSold = journey?.segments.some(({ passengerSegment }) =>
          passengerSegment.some(({ value }) => value.bundleCode === bundleCode),
        );
        // Shaped like the answer to a sale, so the caller finds the booking in the usual place.
        return isSold ? { data: { sellBundleV2: { booking: { fullBooking: data?.booking } } } } : null;
      }),
      catchError(() => of(null)),
    );
  }

  /** The price of a trip if it were sold now. */
  getBookingQuote(
    journeys: readonly { journeyKey: string; fareAvailabilityKey: string }[],
    passengers: PaxTypeCriteria,
    infantCount: number,
  ): Observable<GraphqlResult<{ bookingQuote?: BookingQuote | null }>> {
    // Copies just the two keys, because callers may pass whole journey objects and GraphQL rejects
    // input fields that its schema doesn't define.
    const keys = journeys.map(({ journeyKey, fareAvailabilityKey }) => ({ journeyKey, fareAvailabilityKey }));
    const request = { ...BOOKING_QUOTE, variables: { journeys: keys, passengers, infantCount } };
    return this.api.graphQuery(request, VexaServiceName.AvailabilityService, { withAuth: false, isPublic: true, graphPath: true });
  }

  /** Loads the contents of one bundle into the store. */
  getBundleForJourney(bundleCode: string, outbound: boolean): Observable<GraphqlResult<BundleSsrs>> {
    const variables = { query: { bundleCode } };
    return this.navApi.graph<BundleSsrs>({ name: 'getBundle', query: BUNDLE_SSRS_QUERY, variables }).pipe(
      tap(({ data }) => {
        const values = data?.bundleSsrs?.values;
        // Only the requested direction gets the code. Without `values` the store keeps what it
        // has, whereas `getBundleBatch` then stores an empty list.
        if (values) this.storeBundleData(values, outbound ? bundleCode : '', outbound ? '' : bundleCode);
      }),
    );
  }

  /**
   * Loads the contents of a trip's bundles into the store. Two codes are for outbound and inbound; a single one is for the given
   * directions.
   */
  getBundleBatch(bundleCodes: readonly string[], outbound: boolean, inbound: boolean) {
    // With two codes the direction flags aren't read. With one they decide: `[BundleCode.QIRER],
    // true, true` gives that code twice, and `true, false` gives it for outbound only.
    const [first = '', second] = bundleCodes;
    const codes = second === undefined ? [outbound ? first : '', inbound ? first : ''] : [first, second];
    return sendInBatches(bundleCodes, (batch) => this.createBundlesBatch(batch)).pipe(
      tap(([answer]) => {
        const values = answer?.data?.mappedResponses.flatMap((each) => each?.bundleSsrs?.values ?? []);
        this.storeBundleData(values ?? [], codes[0]!, codes[1]!);
      }),
    );
  }

  /**
   * Joins one query per code into a single request. `names` comes from building it and is needed
   * again to pick each code's part out of the answer.
   */
  createBundlesBatch(bundleCodes: readonly string[]) {
    const requests = bundleCodes.map((bundleCode) => ({ query: { bundleCode } }));
    const { names, batchRequest, variables } = buildBatchRequest(BUNDLE_SSRS_QUERY, requests);
    return this.navApi.graph<object>({ name: 'getBundleBatch', query: batchRequest, variables }).pipe(
      map((response) => mapBatchResponses<BundleSsrs>(response, names)),
      map((response) => {
        // The answer to a single operation isn't nested under its name.
        const [only] = names.length === 1 ? (response.data?.mappedResponses ?? []) : [];
        // Wraps the lone answer in `bundleSsrs`, so `getBundleBatch` can read one code and several
        // in the same way.
        return only ? { ...response, data: { mappedResponses: [{ bundleSsrs: only as BundleSsrs['bundleSsrs'] }] } } : response;
      }),
    );
  }

  /**
   * Replaces the whole stored list, both directions at once, so contents loaded by an earlier call
   * are gone.
   */
  storeBundleData(values: readonly BundleSsr[], outboundCode: string, inboundCode: string) {
    const marked = (ssrs: readonly BundleSsr[], outbound: boolean): BundleData[] => ssrs.map((ssr) => ({ ssr, outbound }));
    const heldBy = (code: string) => values.filter(({ bundleCode }) => bundleCode === code);
    // Keeps the first entry for each `ssrCode`: for codes 1, 2, 1 the third entry finds index 0
    // instead of its own 2 and is dropped.
    const distinct = values.filter(({ ssrCode }, i) => values.findIndex((each) => each.ssrCode === ssrCode) === i);
    // Equal codes mean one bundle both ways, so both directions get the same list without
    // duplicates. Otherwise each direction gets just the entries with its own code.
    const [out, back] = outboundCode === inboundCode ? [distinct, distinct] : [heldBy(outboundCode), heldBy(inboundCode)];
    this.store.bundleDataSubject.next([...marked(out, true), ...marked(back, false)]);
  }

  private searchWithoutCodes(request: AvailabilityRequest, passengerKeys: readonly string[]) {
    const { promotionCode } = request.codes ?? {};
    // Replaces the caller's `codes` before searching, so later searches with this request leave
    // them out too. The currency goes with them: `SKY10` and `USD` become an empty object. The
    // promotion code is read first because the notice needs it.
    request.codes = {};
    return this.search(request, passengerKeys).pipe(
      tap(() => {
        // Runs only once this search has succeeded, so nobody is told of regular prices that never
        // came. A request that had only a `sourceOrganization` gets no notice.
        if (!promotionCode) return;
        const text = `We couldn't apply your promotion code ${promotionCode}, so these are the regular prices.`;
        void this.notifications.showNotification(text, { type: NotificationType.Info, timeout: 5000 });
      }),
    );
  }

  /**
   * A single attempt, which leaves repeating to `getAvailability`. An answer with `errors` fails
   * even if it contains flights, so a partial result is neither cached nor shown.
   */
  private search(request: AvailabilityRequest, passengerKeys: readonly string[]): Observable<Availability> {
    return this.vexaAvailabilityService.getAvailability(request, passengerKeys).pipe(
      map((answer) => {
        const availability = answer.data?.simpleAvailability?.availability;
        if (!availability || answer.errors) throw failureOf(errorEntryOf(answer));
        return sortAvailabilityByStops(availability);
      }),
    );
  }
}
