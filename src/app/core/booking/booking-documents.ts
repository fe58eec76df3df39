import { PAYMENT_LIMIT, SALE_LIMIT } from '../api/answer-limit';

// Queries and mutations of the gateway's booking service. `operationName` is the last part of the address, and often differs from the
// document's own name.

const BOOKING_RESULT = 'booking { fullBooking } errorCode errorMessage';
const OUTCOME = 'errorCode errorMessage';

// Journeys and the commit

export const SELL_TRIP = {
  operationName: 'sellTripV2',
  limit: SALE_LIMIT,
  query: `mutation sellTripV2($input: SellTripV2Input!) { sellTripV2(input: $input) { ${BOOKING_RESULT} } }`,
};

export const SELL_BUNDLE = {
  operationName: 'sellBundleV2',
  limit: SALE_LIMIT,
  query: `mutation sellBundleV2($input: SellBundleV2Input!) { sellBundleV2(input: $input) { ${BOOKING_RESULT} } }`,
};

export const DELETE_JOURNEYS = {
  operationName: 'deleteJourneys',
  query: `mutation deleteJourneys($input: DeleteJourneysInput!) { deleteJourneys(input: $input) { ${OUTCOME} } }`,
};

export const MOVE_TRIP = {
  operationName: 'moveTrip',
  limit: SALE_LIMIT,
  query: `mutation MoveTrip($input: MoveTripInput!) { moveTrip(input: $input) { ${OUTCOME} } }`,
};

export const COMMIT_BOOKING = {
  operationName: 'commitBookingV2',
  // No time limit, because the app checks the commit's status in the meantime.
  limit: null,
  query: `mutation CommitBookingV2($input: CommitBookingV2Input!) { commitBookingV2(input: $input) { ${OUTCOME} } }`,
};

export const BOOKING_STATUS = {
  operationName: 'bookingStatus',
  query: `query bookingStatus($redisKey: String!) { bookingStatus(redisKey: $redisKey) { status details errorMessage errorCode } }`,
};

export const ADD_REFUNDS = {
  operationName: 'addRefunds',
  limit: PAYMENT_LIMIT,
  query: `mutation AddRefunds($input: AddRefundsInput!) { addRefunds(input: $input) { ${BOOKING_RESULT} } }`,
};

export const PREVIEW_REFUNDS = {
  operationName: 'previewRefunds',
  query: `
    query previewRefunds($dotrezToken: String!) {
      previewRefunds(dotrezToken: $dotrezToken) {
        refunds { amount currencyCode loyaltyNumber paymentMethodCode parentPaymentKey paymentFields }
        customerCredits { amount currencyCode customerNumber loyaltyNumber parentPaymentKey }
        ${OUTCOME}
      }
    }`,
};

export const BUNDLE_AVAILABILITY = {
  operationName: 'bundleAvailability',
  query: `
    query bundleAvailability($dotrezToken: String!, $bundleCriteria: BookingBundleAvailabilityRequest!, $passengerKeys: [String!]!) {
      bundleAvailability(dotrezToken: $dotrezToken, bundleCriteria: $bundleCriteria, passengerKeys: $passengerKeys) {
        bookingBundleAvailability { bundleCode hasPrice pricesByJourney }
        ${OUTCOME}
      }
    }`,
};

export const SAVE_RESUMABLE_BOOKING = {
  operationName: 'saveResumableBooking',
  query: `
    mutation saveResumableBooking($input: SaveResumableBookingInput!) {
      saveResumableBooking(input: $input) { result ${OUTCOME} }
    }`,
};

// Guests

/** A refusal has only a message, no code. */
export const ADD_PAX = {
  operationName: 'addPax',
  query: `mutation addPax($input: AddPaxInput!) { addPax(input: $input) { booking { fullBooking } errorMessage } }`,
};

export const SET_PASSENGER = {
  operationName: 'setPassenger',
  query: `mutation setPassenger($input: SetPassengerInput!) { setPassenger(input: $input) { ${BOOKING_RESULT} } }`,
};

export const ADD_PASSENGER_DETAILS = {
  operationName: 'addPassengerDetails',
  query: `mutation AddPassengerDetails($input: AddPassengerDetailsInput!) { addPassengerDetails(input: $input) { ${OUTCOME} } }`,
};

export const REMOVE_PAX = {
  operationName: 'removePaxV2',
  query: `
    mutation removePaxV2($input: RemovePaxV2Input!) {
      removePaxV2(input: $input) { booking { fullBooking } refundsBreakdown { fullBreakdown } ${OUTCOME} }
    }`,
};

// Seats and special services

const SERVICE_RESULT = `booking { fullBooking } clientMutationId ${OUTCOME}`;

export const ADD_SEAT = {
  operationName: 'addSeat',
  query: `mutation addSeat($input: AddSeatInput!) { addSeat(input: $input) { ${SERVICE_RESULT} } }`,
};

export const REMOVE_SEAT = {
  operationName: 'removeSeat',
  query: `mutation removeSeat($input: RemoveSeatInput!) { removeSeat(input: $input) { ${SERVICE_RESULT} } }`,
};

export const BOOKING_SEAT_MAPS = {
  operationName: 'bookingApoSeatMap',
  query: `
    query bookingApoSeatMap($dotrezToken: String!, $passengerKeys: [String!]!) {
      bookingApoSeatMap(dotrezToken: $dotrezToken, passengerKeys: $passengerKeys) { apoBookingSeatMap ${OUTCOME} }
    }`,
};

const SSR_OFFERS = 'ssrs { available name passengersAvailability { key value { passengerKey price ssrKey } } ssrCode }';

export const SSR_AVAILABILITY = {
  operationName: 'ssrAvailability',
  query: `
    query SsrAvailability($dotrezToken: String!, $inputSsrAvailability: InputSsrAvailability!) {
      ssrAvailability(dotrezToken: $dotrezToken, inputSsrAvailability: $inputSsrAvailability) {
        errorCode
        journeySsrs { journeyKey ${SSR_OFFERS} }
        segmentSsrs { segmentKey ${SSR_OFFERS} }
      }
    }`,
};

export const ADD_SSRS = {
  operationName: 'addSsrs',
  query: `mutation addSsrs($input: AddSsrInput!) { addSsr(input: $input) { ${SERVICE_RESULT} } }`,
};

export const REMOVE_SSRS = {
  operationName: 'removeSsrs',
  query: `mutation removeSsr($input: RemoveSsrInput!) { removeSsr(input: $input) { ${SERVICE_RESULT} } }`,
};
