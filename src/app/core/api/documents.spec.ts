/*
 * Validates the app's GraphQL documents without the service's schema, so a forgotten fragment or
 * an undeclared variable shows up in a test instead of as a refused request. The documents are
 * gathered into one record by name: some are taken from whole modules, others are built with
 * sample arguments. Each entry then becomes a test of its own, and a last test looks at the
 * numbering of a batch.
 */
import {
  buildSchema,
  KnownFragmentNamesRule,
  NoUndefinedVariablesRule,
  NoUnusedFragmentsRule,
  NoUnusedVariablesRule,
  parse,
  UniqueArgumentNamesRule,
  UniqueFragmentNamesRule,
  UniqueOperationNamesRule,
  validate,
} from 'graphql';
import { LOGOUT } from '../account/logout-document';
import * as user from '../account/user-documents';
import * as availability from '../availability/availability-documents';
import * as booking from '../booking/booking-documents';
import { BOOKING_WITH_ADDONS_FRAGMENT, GENERIC_BOOKING_FRAGMENT } from '../booking/booking-fragments';
import * as insurance from '../booking/insurance-documents';
import * as myTrips from '../booking/my-trips-documents';
import * as payment from '../booking/payment-documents';
import * as reservation from '../booking/reservation-documents';
import * as selfService from '../booking/self-service-documents';
import { withFragments } from '../cms/cms-fragments';
import * as cms from '../cms/cms-queries';
import * as home from '../cms/home-queries';
import * as tripInformation from '../flight-status/trip-information-documents';
import * as guests from '../guests/passenger-documents';
import * as seats from '../seats/seat-documents';
import * as resources from '../stations/resource-documents';

// The rules that don't depend on the service's schema.
const rules = [
  KnownFragmentNamesRule,
  NoUndefinedVariablesRule,
  NoUnusedFragmentsRule,
  NoUnusedVariablesRule,
  UniqueArgumentNamesRule,
  UniqueFragmentNamesRule,
  UniqueOperationNamesRule,
];
/**
 * `validate` insists on a valid schema, which needs a query type with at least one field, hence
 * the dummy one. The chosen rules look at the document alone, so the real fields may be missing
 * from it. `parse` throws on a syntax error, which fails the test as well.
 */
const faultsOf = (document: string) =>
  validate(buildSchema('type Query { any: Int }'), parse(document), rules).map(({ message }) => message);

/**
 * Spreading the modules means that a document added to one of them is checked without a change
 * here. Names must differ between the modules, because a later export replaces an earlier one of
 * the same name.
 */
const gateway = { ...availability, ...booking, ...insurance, ...myTrips, ...payment, ...resources, ...selfService, ...user, LOGOUT };
/**
 * The filter keeps the exports that carry a `query` and leaves out others, such as functions that
 * build a document. Those need arguments and are listed one by one below. The batch builders
 * mostly get two keys, so that `UniqueOperationNamesRule` has repeated operations to compare.
 */
const documents: Record<string, string> = {
  ...Object.fromEntries(Object.entries(gateway).flatMap(([name, each]) => ('query' in each ? [[name, each.query]] : []))),
  ...tripInformation,
  ...Object.fromEntries(Object.entries({ ...cms, ...home }).map(([name, query]) => [name, withFragments(query)])),
  bookingFromState: reservation.buildBookingFromStateQuery(GENERIC_BOOKING_FRAGMENT),
  booking: reservation.buildBookingQuery(BOOKING_WITH_ADDONS_FRAGMENT),
  bookingRetrieve: reservation.buildBookingRetrieveMutation(GENERIC_BOOKING_FRAGMENT),
  tripCreate: reservation.buildTripCreateMutation(GENERIC_BOOKING_FRAGMENT),
  addSsrs: reservation.ADD_SSRS_MUTATION,
  ssrSet: reservation.SET_SSR_NOTE_MUTATION,
  deleteThenResellSsrs: reservation.buildDeleteSsrsMutation(['a', 'b'], reservation.ADD_SSRS_MUTATION).batchRequest,
  bundleSsrs: reservation.BUNDLE_SSRS_QUERY,
  passengersSetBatch: guests.PASSENGERS_SET_BATCH_MUTATION,
  updatePassenger: guests.UPDATE_PASSENGER_MUTATION,
  addContact: guests.ADD_CONTACT_MUTATION,
  updateContact: guests.UPDATE_CONTACT_MUTATION,
  updateInfants: guests.buildUpdateInfantsMutation([{ passengerKey: 'a', request: {} }]).batchRequest,
  removeInfants: guests.buildRemoveInfantsMutation(['a', 'b']).batchRequest,
  seatMapsStateless: seats.buildSeatMapsStatelessQuery(seats.SEATMAP_FRAGMENT),
  seatMapByLegKey: seats.buildSeatMapByLegKeyQuery(seats.SEATMAP_FRAGMENT),
  seats: seats.buildSeatsQuery(),
  seatAutoAssignJourney: seats.buildSeatAutoAssignJourneyMutation(),
};

it.each(Object.entries(documents))('%s declares every variable and includes every fragment that it uses', (_, document) => {
  expect(faultsOf(document)).toEqual([]);
});

// Three keys give operations 0 to 2, each with its own `ssrKey` variable. The read has to come
// last, so that it follows the deletions. The check for `operation` skips the fragment
// definitions, which have none.
it('deletes special services by numbered operations and then reads the booking', () => {
  const { batchRequest, variables } = reservation.buildDeleteSsrsMutation(['a', 'b', 'c']);
  const operations = parse(batchRequest).definitions.flatMap((each) => ('operation' in each ? each.name?.value : []));
  expect(operations).toEqual(['deleteSsrs0', 'deleteSsrs1', 'deleteSsrs2', 'bookingFromState']);
  expect(variables).toEqual({ ssrKey0: 'a', ssrKey1: 'b', ssrKey2: 'c' });
});
