import type { GraphqlRequest } from '../../core/api/vexa-api-service';

// Requests to the gateway's check-in service. The last part of a request's address may differ from the document's own name.

const OUTCOME = 'errorCode errorMessage';

export const CHECK_IN: GraphqlRequest = {
  operationName: 'checkin',
  query: `mutation checkin($input: CheckinInput!) { checkin(input: $input) { ${OUTCOME} } }`,
};

export const CHECK_IN_BY_SEGMENT: GraphqlRequest = {
  operationName: 'checkinBySegment',
  query: `mutation checkinBySegment($input: CheckinBySegmentInput!) { checkinBySegment(input: $input) { ${OUTCOME} } }`,
};

export const UNDO_CHECK_IN: GraphqlRequest = {
  operationName: 'unCheckin',
  query: `mutation unCheckinPax($input: UnCheckinPaxInput!) { unCheckinPax(input: $input) { ${OUTCOME} } }`,
};

export const REMOVE_FROM_WATCHLIST: GraphqlRequest = {
  operationName: 'removeBookingFromWatchlist',
  query: `mutation removeBookingFromWatchlist($input: RemoveBookingFromWatchlistInput!) {
    removeBookingFromWatchlist(input: $input) { ${OUTCOME} }
  }`,
};

export const VERIFY_DOCUMENT: GraphqlRequest = {
  operationName: 'verifyDocument',
  query: `mutation verifyDocument($input: VerifyDocumentInput!) { verifyDocument(input: $input) { success ${OUTCOME} } }`,
};

export const INVALIDATE_DOCUMENT: GraphqlRequest = {
  operationName: 'invalidateDocument',
  query: `mutation invalidateDocument($input: InvalidateDocumentInput!) { invalidateDocument(input: $input) { success ${OUTCOME} } }`,
};

export const VERIFIED_DOCUMENT: GraphqlRequest = {
  operationName: 'verifiedDocument',
  query: `query VerifiedDocument($dotrezToken: String!, $passengerKey: String!, $infant: Boolean!, $documentTypeCode: String!) {
    verifiedDocument(dotrezToken: $dotrezToken, passengerKey: $passengerKey, infant: $infant, documentTypeCode: $documentTypeCode) {
      verified ${OUTCOME}
    }
  }`,
};

/** Belongs to the booking service. */
export const RECORD_LOCATION: GraphqlRequest = {
  operationName: 'recordLocation',
  query: `mutation recordLocation($input: RecordEventLocationInput!) { recordLocation(input: $input) { ${OUTCOME} } }`,
};
