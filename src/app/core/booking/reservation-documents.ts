import type { BatchRequest } from '../api/batching';
import { buildBatchRequest } from '../api/batching';
import type { Fragment } from './booking-fragments';
import { GENERIC_BOOKING_FRAGMENT } from './booking-fragments';

// Queries and mutations of the reservation system for bookings. Its answers contain enums by name.

export const buildBookingFromStateQuery = ({ name, fragment }: Fragment) => `
  query bookingFromState { booking { ...${name} } }
  ${fragment}`;

/** Reads a committed booking. Omit the fragment's text if a batch appends it once for all its queries. */
export const buildBookingQuery = ({ name, fragment }: Fragment, withText = true) => `
  query booking($request: Input_RetrieveBookingv2) { booking: bookingsv2(request: $request) { ...${name} } }
  ${withText ? fragment : ''}`;

/** Loads a committed booking into the session. */
export const buildBookingRetrieveMutation = ({ name, fragment }: Fragment) => `
  mutation bookingRetrieve($request: Input_RetrieveBookingv2) { booking: bookingRetrievev3(request: $request) { ...${name} } }
  ${fragment}`;

export const buildTripCreateMutation = ({ name, fragment }: Fragment) => `
  mutation tripCreate($request: Input_BookingSellRequest) { booking: tripCreatev4(request: $request) { ...${name} } }
  ${fragment}`;

/** Reads the session's booking. Also appended to mutations, so that the same request returns the changed booking. */
export const BOOKING_FROM_STATE_QUERY = buildBookingFromStateQuery(GENERIC_BOOKING_FRAGMENT);

export const ADD_SSRS_MUTATION = `
  mutation addSsrs($request: Input_SsrByKeysRequestv2) { ssrsAdd: ssrsAddv2(request: $request) { ssrCode } }
  ${BOOKING_FROM_STATE_QUERY}`;

export const SET_SSR_NOTE_MUTATION = `
  mutation ssrSet($ssrKey: String, $note: String) { ssrSet(ssrKey: $ssrKey, note: $note) { note } }
  ${BOOKING_FROM_STATE_QUERY}`;

/** Deletes up to 11 special services, or up to 10 when `ADD_SSRS_MUTATION` follows. */
export const buildDeleteSsrsMutation = (ssrKeys: readonly string[], followedBy = BOOKING_FROM_STATE_QUERY): BatchRequest =>
  buildBatchRequest(
    'mutation deleteSsrs($ssrKey: String) { ssrDelete: ssrsDelete(ssrKey: $ssrKey) }',
    ssrKeys.map((ssrKey) => ({ ssrKey })),
    [{ fragment: followedBy }],
  );

/** Reads the contents of a fare bundle. */
export const BUNDLE_SSRS_QUERY = `
  query bundleSsrs($query: Input_ResourceBundleQuery) {
    bundleSsrs(query: $query) {
      values {
        amounts { amount ssrNumber }
        bundleCode
        bundleSsrType
        ssrCode
        discountPercent
        currencyCode
        isFeeWaived
        ssrNumber
        upgradeFromSsrCode
      }
    }
  }`;
