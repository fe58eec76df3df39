import { buildBatchRequest } from '../api/batching';
import { BOOKING_FROM_STATE_QUERY } from '../booking/reservation-documents';
import { FragmentName } from '../model/booking/booking-codes';

// The reservation system's mutations for guests. Each also reads the session's booking in the same request.

export const PASSENGERS_SET_BATCH_MUTATION = `
  mutation passengersSetBatch($requests: [Input_PassengerUpdateRequestv2]) {
    passengersSetBatch(requests: $requests) { ...${FragmentName.PassengerFragment} }
  }
  ${BOOKING_FROM_STATE_QUERY}`;

export const UPDATE_PASSENGER_MUTATION = `
  mutation addPassenger($request: Input_PassengerBase, $passengerKey: String) {
    passenger: passengerSetv3(request: $request, passengerKey: $passengerKey) { ...${FragmentName.PassengerFragment} }
  }
  ${BOOKING_FROM_STATE_QUERY}`;

export const ADD_CONTACT_MUTATION = `
  mutation addContact($request: Input_Contact) { contact: contactsAdd(request: $request) { customerNumber } }
  ${BOOKING_FROM_STATE_QUERY}`;

// The service expects the operation's name with this spelling.
export const UPDATE_CONTACT_MUTATION = `
  mutation updateConatact($request: Input_ContactRequest, $contactTypeCode: String) {
    contact: contactsSet(contactTypeCode: $contactTypeCode, request: $request) { customerNumber }
  }
  ${BOOKING_FROM_STATE_QUERY}`;

/** One numbered operation for each infant. */
export const buildUpdateInfantsMutation = (infants: readonly { passengerKey: string; request: object }[]) =>
  buildBatchRequest(
    `mutation updateInfant($passengerKey: String, $request: Input_Infant) {
      infant: passengerInfantSetv3(passengerKey: $passengerKey, request: $request) { dateOfBirth gender name { first last } }
    }`,
    infants,
    [{ fragment: BOOKING_FROM_STATE_QUERY }],
  );

export const buildRemoveInfantsMutation = (passengerKeys: readonly string[]) =>
  buildBatchRequest(
    'mutation removeInfant($passengerKey: String) { infant: passengerInfantDeletev2(passengerKey: $passengerKey) }',
    passengerKeys.map((passengerKey) => ({ passengerKey })),
    [{ fragment: BOOKING_FROM_STATE_QUERY }],
  );
