/*
 * Turns four kinds of flight and price searches into GraphQL variables and sends them to the
 * gateway's availability service. Each public method pairs its own search shape with one of the
 * imported documents. Three of them go through `askInSession`, which waits for the session token
 * and adds it to the variables, while the search for the soonest day goes straight to `ask` and
 * sends no token. Both routes end in `ask`, which adds the feature flag and makes the request only
 * on subscription.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, switchMap } from 'rxjs';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { BookingInitService } from '../api/booking-init-service';
import type { GraphqlResult } from '../api/graphql-client';
import { VexaApiService } from '../api/vexa-api-service';
import { VexaServiceName } from '../api/vexa-service-name';
import { FareCompressionType, LoyaltyFilter } from '../model/booking/request-codes';
import { FeatureFlag } from '../model/feature-flag';
import type { Availability } from '../model/flights/availability';
import type { AvailabilityRequest, PaxTypeCriteria } from '../model/flights/availability-request';
import type { LowFareEstimate, LowFares } from '../model/flights/low-fares';
import { LOWFARE, LOWFARE_ESTIMATE, LOWFARE_PRICES, LOWFARE_SOONEST_DATE, SIMPLE_AVAILABILITY } from './availability-documents';

/** A search for the low fares of a route between two days, both as "YYYY-MM-DD". */
export interface LowFareSearch {
  origin: string;
  destination: string;
  beginDate: string;
  endDate: string;
  passengers: PaxTypeCriteria;
  codes?: AvailabilityRequest['codes'];
  loyalty?: LoyaltyFilter;
  /** Leaves out the flights behind the prices. */
  pricesOnly?: boolean;
}

/**
 * Has no passengers, codes or loyalty filter, because the estimate request sends none of them.
 */
export interface LowFareEstimateSearch {
  origin: string;
  destination: string;
  beginDate: string;
  endDate: string;
  /** Whether to return the prices in points. */
  pointsRequest?: boolean;
}

/**
 * Each level can be null or absent, so a reader has to check both before using the flights.
 */
export interface SimpleAvailabilityAnswer {
  simpleAvailability?: { availability?: Availability | null } | null;
}

/**
 * Works on a copy, so the caller's criteria stay as they are. An empty country falls back to 'US'
 * as well as a missing one, since `||` is used instead of `??`.
 */
const withCountry = (passengers: PaxTypeCriteria) => ({ ...passengers, residentCountry: passengers.residentCountry || 'US' });
const WHOLE_PRICES = { bypassCache: false, getAllDetails: false, includeTaxesAndFees: true };

/** Requests flights and prices from the gateway. Answers are passed on unchanged. */
@Injectable({ providedIn: 'root' })
export class VexaAvailabilityService {
  private readonly api = inject(VexaApiService);
  private readonly session = inject(BookingInitService);
  private readonly flags = inject(FeatureFlagService);

  /** The lowest fares of each day. */
  getLowfare({ origin, destination, beginDate, endDate, passengers, pricesOnly, ...search }: LowFareSearch) {
    const { codes = {}, loyalty = LoyaltyFilter.MonetaryOnly } = search;
    // `pricesOnly` changes only the document. The variables are the same in both cases, so the two
    // documents have to accept the same ones.
    return this.askInSession<{ lowfare?: LowFares | null }>(pricesOnly ? LOWFARE_PRICES : LOWFARE, {
      ...WHOLE_PRICES,
      passengers: withCountry(passengers),
      filters: { groupByDate: true, loyalty },
      codes,
      criteria: [{ originStationCodes: [origin], destinationStationCodes: [destination], beginDate, endDate }],
    });
  }

  /** The lowest price of each day, faster and less exact. */
  getLowFareEstimates({ origin, destination, beginDate, endDate, pointsRequest = false }: LowFareEstimateSearch) {
    return this.askInSession<{ lowfareEstimate?: { lowFares?: LowFareEstimate[] | null } | null }>(LOWFARE_ESTIMATE, {
      originStationCode: origin,
      destinationStationCode: destination,
      beginDate,
      endDate,
      pointsRequest,
    });
  }

  /** The first day with seats left, for each journey. */
  getSoonestAvailableLowFare(
    journeys: readonly { origin: string; destination: string }[],
    passengers: PaxTypeCriteria,
    codes: AvailabilityRequest['codes'] = {},
  ) {
    // Calls `ask` directly, so it neither waits for a session nor passes a token.
    return this.ask<{ lowfareSoonestDate?: LowFares | null }>(LOWFARE_SOONEST_DATE, {
      ...WHOLE_PRICES,
      passengers: withCountry(passengers),
      filters: { groupByDate: true, loyalty: LoyaltyFilter.MonetaryOnly },
      codes,
      journeys,
    });
  }

  /**
   * The caller's `compressionType` is overridden, because the fixed one is written after the
   * spread filters. An empty `passengerKeys` spreads the number 0, which adds nothing, so the
   * field is then left out.
   */
  getAvailability(request: AvailabilityRequest, passengerKeys: readonly string[] = []) {
    // Takes `infantCount` out, so it isn't sent with the criteria.
    const { infantCount, ...criteria } = request;
    return this.askInSession<SimpleAvailabilityAnswer>(SIMPLE_AVAILABILITY, {
      searchCriteria: {
        ...criteria,
        passengers: withCountry(request.passengers),
        filters: { ...request.filters, compressionType: FareCompressionType.CompressByProductClass },
      },
      ...(passengerKeys.length && { passengerKeys }),
    });
  }

  private askInSession<T>(document: { operationName: string; query: string }, variables: object) {
    // If another token is emitted while a request is running, `switchMap` drops that request and
    // asks again with the new token.
    return this.session.waitForToken().pipe(switchMap((dotrezToken) => this.ask<T>(document, { ...variables, dotrezToken })));
  }

  private ask<T>(document: { operationName: string; query: string }, variables: object): Observable<GraphqlResult<T>> {
    // Reads the flag on each subscription, so a repeated request uses its current value.
    return defer(() => {
      const request = { ...document, variables: { ...variables, useEss: this.flags.isEnabledSync(FeatureFlag.EssFe) } };
      return this.api.graphQuery<T>(request, VexaServiceName.AvailabilityService, { withAuth: false, isPublic: true, graphPath: true });
    });
  }
}
