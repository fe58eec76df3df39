/*
 * Sends the requests about oversold flights to the gateway's overcapacity service. Both queries
 * run through one private helper, which first waits for a token and then sends it along with the
 * keys of the flight. The bid is a mutation that skips this wait and carries no token. Replies are
 * handed on still wrapped, so callers unwrap the data themselves.
 */
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { switchMap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import type { GraphqlResult } from '../../core/api/graphql-client';
import type { GraphqlOptions, GraphqlRequest } from '../../core/api/vexa-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import type { AlternateResult } from './alternate-flights';
import { ALTERNATIVE_FLIGHTS, CREATE_BID, SHOULD_REQUEST_BIDS } from './overcapacity-documents';

export interface CreateBidInput {
  pnr: string;
  journeyKey: string;
  /** Only if guests give up a single segment of the journey. */
  segmentKey?: string;
  /**
   * One entry for each leg given up; legKeysOf puts an empty string where a leg has no key.
   */
  legKeys: string[];
  /** In dollars of flight credits. */
  amountPerSeat: number;
  /**
   * The amount isn't multiplied by this before sending: 200 dollars for 3 guests goes out as 200
   * and 3, not as 600.
   */
  numberOfSeats: number;
  desiredFlightJourneyKey: string;
}

const FOR_EVERYBODY: GraphqlOptions = { withAuth: false, isPublic: true, graphPath: true };

/** Asks the gateway whether a flight is oversold and which flights are available instead, and submits bids. Failures reach the caller. */
@Injectable({ providedIn: 'root' })
export class OvercapacityDataAccessService {
  private readonly api = inject(VexaApiService);
  private readonly token = inject(BookingInitService);

  shouldRequestBids(journeyKey: string, segmentKey?: string) {
    // The query and the field inside its answer share a name, hence the nesting.
    return this.ask<{ shouldRequestBids?: { shouldRequestBids?: boolean | null } | null }>(SHOULD_REQUEST_BIDS, { journeyKey, segmentKey });
  }

  alternativeFlights(journeyKey: string, segmentKey?: string) {
    const request = ALTERNATIVE_FLIGHTS;
    return this.ask<{ alternativeFlights?: { alternativeFlights?: AlternateResult[] | null } | null }>(request, { journeyKey, segmentKey });
  }

  createBid(input: CreateBidInput): Observable<GraphqlResult<unknown>> {
    // Copies the shared document, so that the variables of one bid don't stay in the constant.
    const request = { ...CREATE_BID, variables: { input } };
    return this.api.graphMutation(request, VexaServiceName.Overcapacity, { ...FOR_EVERYBODY, hasOwnWords: true });
  }

  private ask<T>(request: GraphqlRequest, flight: { journeyKey: string; segmentKey?: string }): Observable<GraphqlResult<T>> {
    return this.token.waitForToken().pipe(
      switchMap((dotrezToken) => {
        const variables = { dotrezToken, ...flight };
        return this.api.graphQuery<T>({ ...request, variables }, VexaServiceName.Overcapacity, FOR_EVERYBODY);
      }),
    );
  }
}
