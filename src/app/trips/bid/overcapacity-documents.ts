/*
 * Assembles the queries and the mutation from shared pieces of text. Both queries use the same
 * declaration and argument list, so a change there affects both, and the variable names must match
 * those that OvercapacityDataAccessService sends.
 */
import type { GraphqlRequest } from '../../core/api/vexa-api-service';

// The GraphQL documents for oversold flights.

const OUTCOME = 'errorCode errorMessage';
/**
 * Only the segment key may be missing, which is the case for a whole journey.
 */
const DECLARED = '($dotrezToken: String!, $journeyKey: String!, $segmentKey: String)';
const GIVEN = '(dotrezToken: $dotrezToken, journeyKey: $journeyKey, segmentKey: $segmentKey)';

export const SHOULD_REQUEST_BIDS: GraphqlRequest = {
  operationName: 'shouldRequestBids',
  query: `query ShouldRequestBids${DECLARED} { shouldRequestBids${GIVEN} { shouldRequestBids ${OUTCOME} } }`,
};

export const ALTERNATIVE_FLIGHTS: GraphqlRequest = {
  operationName: 'alternativeFlights',
  query: `query AlternativeFlights${DECLARED} { alternativeFlights${GIVEN} { alternativeFlights ${OUTCOME} } }`,
};

export const CREATE_BID: GraphqlRequest = {
  operationName: 'createBid',
  query: `
    mutation createBid($input: CreateBidInput!) {
      createBid(input: $input) {
        flightBid { pnr legKeys journeyKey segmentKey amountPerSeat numberOfSeats bidStatus desiredFlightJourneyKey }
        ${OUTCOME}
      }
    }`,
};
