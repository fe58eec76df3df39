/*
 * Tests the questions asked of a booking, on small bookings put together from the shared test
 * builders. `journeyWith` makes a journey of one segment and `onBundles` fills that segment with
 * guests on given bundles, so a case states only what matters to it. Several cases pin down the
 * edges: no journeys, guests without a bundle or a customer number, and a booking with parts
 * missing.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import type { User } from '../account';
import { LegStatus } from '../wire-enums';
import type { Booking, Fare, Segment } from './booking';
import { BundleCode, PAXTypes, ProductClass } from './booking-codes';
import {
  allJourneysHaveBundle,
  allJourneysOnProductClass,
  bookingHasBundle,
  countJourneysNotOnBundle,
  countPassengerTypes,
  hasFirstJourneyFlown,
  isBookingInternational,
  isJourneyInternational,
  isUnbundledQiraJourney,
  isUnpurchasedUpgradeBundle,
  isUserOnBooking,
  redeemedUpgradesOf,
} from './booking-predicates';

const journeyWith = (segment: Partial<Segment>) => aJourney({ segments: [aSegment(segment)] });
/**
 * Puts one guest on the segment per code, in that order. An undefined code stands for a guest
 * without a bundle.
 */
const onBundles = (...codes: (BundleCode | undefined)[]) =>
  journeyWith({ passengerSegment: aboard(...codes.map((bundleCode) => ({ bundleCode }))) });
const { QIRA, QIRER, QIRER_UPGRADE } = BundleCode;

it('counts guests and their lap infants by type', () => {
  // The third guest has no type and is skipped together with the infant, which leaves two adults
  // and one infant.
  const { passengers } = aBooking({ guests: [{}, { infant: {} }, { passengerTypeCode: null, infant: {} }] });
  expect(countPassengerTypes(passengers)).toEqual({ ADT: 2, INFT: 1 });
  // With a list of types, others are not counted at all, so there is no `INFT` entry rather than
  // one of 0.
  expect(countPassengerTypes(passengers, [PAXTypes.ADT])).toEqual({ ADT: 2 });
});

it("counts only the airline's own flights as international, unless any carrier is allowed", () => {
  // The carrier code differs from the airline's own, so the journey counts only with the second
  // argument set. The check on the whole booking does not look at the carrier.
  const journey = journeyWith({ international: true, identifier: { carrierCode: 'AB' } });
  expect([isJourneyInternational(journey), isJourneyInternational(journey, true)]).toEqual([false, true]);
  expect(isBookingInternational(aBooking({ journeys: [journey] }))).toBe(true);
});

// The last column holds the expected results in the order of the checks below: has the bundle, all
// have it, journeys not on it. Without journeys the second is false, although no guest has another
// bundle. The number counts journeys, not guests.
it.each([
  ['no journeys', [], [false, false, 0]],
  ['one bundle throughout', [onBundles(QIRER, QIRER), onBundles(QIRER)], [true, true, 0]],
  ['a guest on another bundle', [onBundles(QIRER, QIRA), onBundles(QIRER)], [true, false, 1]],
  ['a guest without a bundle', [onBundles(QIRER), onBundles(undefined)], [true, false, 1]],
])('compares bundles in a booking with %s', (_, journeys, [has, all, others]) => {
  const booking = aBooking({ journeys });
  expect(bookingHasBundle(booking, QIRER)).toBe(has);
  expect(allJourneysHaveBundle(booking, QIRER)).toBe(all);
  expect(countJourneysNotOnBundle(booking, QIRER)).toBe(others);
});

it('compares the fares of all segments', () => {
  const fares: Fare[] = [{ productClass: ProductClass.G }];
  const sold = (...segments: Partial<Segment>[]) => aBooking({ journeys: [aJourney({ segments: segments.map(aSegment) })] });
  expect(allJourneysOnProductClass(sold({ fares }, { fares }), ProductClass.G)).toBe(true);
  // A single segment without a matching fare is enough to fail the whole booking.
  expect(allJourneysOnProductClass(sold({ fares }, {}), ProductClass.G)).toBe(false);
  // `every` is true for an empty list, so the predicate has to test for journeys first.
  expect(allJourneysOnProductClass(aBooking({ journeys: [] }), ProductClass.G)).toBe(false);
  expect(isUnbundledQiraJourney(journeyWith({ fares, passengerSegment: aboard({}) }))).toBe(true);
  expect(isUnbundledQiraJourney(journeyWith({ fares, passengerSegment: aboard({ bundleCode: QIRA }) }))).toBe(false);
});

// An upgrade counts as bought when its guest has a fee with the same code and the same flight
// reference. The third row has the right code on another flight and so still has to be bought.
it.each<[string, BundleCode, string[], boolean]>([
  ['a bundle bought with the fare', QIRER, [], false],
  ['an upgrade without its fee', QIRER_UPGRADE, [], true],
  ['an upgrade whose fee is for another flight', QIRER_UPGRADE, ['other'], true],
  ['an upgrade with its fee', QIRER_UPGRADE, ['flight'], false],
])('knows whether %s still has to be bought', (_, bundleCode, paidFlights, unpurchased) => {
  const fees = paidFlights.map((flightReference) => ({ code: QIRER_UPGRADE, flightReference }));
  const booking = aBooking({ guests: [{ fees }], journeys: [onBundles(bundleCode)] });
  expect(isUnpurchasedUpgradeBundle(booking, 'journey')).toBe(unpurchased);
  // An unknown journey key finds no segment, which gives an empty list of upgrades and not an
  // error.
  expect(isUnpurchasedUpgradeBundle(booking, 'elsewhere')).toBe(false);
});

it('finds an upgrade even if only a later guest has it', () => {
  // The first guest is on a plain bundle, so a check of that guest alone would miss the upgrade.
  const booking = aBooking({ guests: [{}, { name: { first: 'Ken' } }], journeys: [onBundles(QIRA, QIRER_UPGRADE)] });
  expect(redeemedUpgradesOf(booking, 'journey')).toMatchObject([{ name: { first: 'Ken' }, bundleCode: QIRER_UPGRADE }]);
  expect(isUnpurchasedUpgradeBundle(booking, 'journey')).toBe(true);
});

it.each<[string, Partial<User> | null, boolean]>([
  ['a guest', { customerNumber: '7' }, true],
  ['somebody else', { customerNumber: '8' }, false],
  ['an account without a number, like the other guest', { customerNumber: null }, false],
  ['nobody signed in', null, false],
])('looks for the signed-in traveller among the guests: %s', (_, user, isGuest) => {
  // One guest has null as customer number. Comparing the numbers alone would match an account that
  // has null too, so the predicate first requires the account to have one.
  const booking = aBooking({ guests: [{ customerNumber: null }, { customerNumber: '7' }] });
  expect(isUserOnBooking({ user: user as User | null, booking })).toBe(isGuest);
});

it('counts the first journey as flown once one of its flights has closed', () => {
  // The first leg is left as built and the second is `ClosedPending`: one closed leg is enough,
  // and the pending state counts as closed.
  const closed = journeyWith({ legs: [aLeg(), aLeg({ legInfo: { status: LegStatus.ClosedPending } })] });
  expect(hasFirstJourneyFlown(aBooking({ journeys: [closed, aJourney()] }))).toBe(true);
  expect(hasFirstJourneyFlown(aBooking({ journeys: [aJourney(), closed] }))).toBe(false);
});

it('copes with an incomplete booking', () => {
  // The cast allows a journey without segments, which the type rules out. The predicates have to
  // answer false here instead of throwing.
  const partial = { journeys: [{}] } as Booking;
  expect([isBookingInternational(partial), isUnpurchasedUpgradeBundle(partial, 'journey'), hasFirstJourneyFlown(null)]).toEqual([
    false,
    false,
    false,
  ]);
});
