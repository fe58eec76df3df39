/*
 * Tests the sale check, the upgrade offer and the fare totals of ChosenTripService on a one-way
 * trip for three guests. The start function builds a real TripDirection and a fake search service
 * that share the same signals. It hands back choose, which picks a bundle, and the store, request
 * and kept results, which a test can change afterwards.
 */
import { computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { anAvailability } from '../../../../testing/availability';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { Availability } from '../../../core/model/flights/availability';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { StoreService } from '../../../core/state/store-service';
import { createAvailableFares, selectedFareOf } from '../fares/available-fares';
import { AvailabilityHelperService } from './availability-helper-service';
import { ChosenTripService, PointsEligibility } from './chosen-trip-service';
import { TripDirection } from './trip-direction';

const { MonetaryOnly, PointsOnly } = LoyaltyFilter;
/**
 * Prices are per guest. In the points tests, the 40 for BZU counts as 4,000 points.
 */
const aFlight = { noFlex: 80, branded: 95, bundles: { EZU: 0, BZU: 40 } };

interface Traveller {
  seats?: number;
  inPoints?: boolean;
  balance?: number;
  isSignedIn?: boolean;
}

/**
 * The default of isSignedIn is taken from inPoints, which must therefore come before it in the
 * pattern.
 */
function start({ seats = 20, inPoints = false, balance = -1, isSignedIn = inPoints }: Traveller = {}) {
  const guests = 3;
  const availability = anAvailability([{ ...aFlight, seats, points: inPoints ? 9000 : 0 }]);
  const journey = journeysOf(availability)[0]!;
  const terms = {
    guests: signal(guests),
    currency: signal(inPoints ? PointsOnly : MonetaryOnly),
    bundlesAsPoints: signal(inPoints),
    openSeats: signal({}),
    cardholder: { getOriginalFare: () => null },
  };
  const outbound = new TripDirection({ ...terms, infantTaxesOn: () => 0 });
  outbound.show(availability, [journey], () => true);
  const availabilityRequest = signal({ beginDate: '2030-03-05' });
  // Read at the moment resultsIn is called, so a test can fill it after start has returned. A
  // currency left out has no results and adds 0 to the total.
  const kept: Partial<Record<LoyaltyFilter, { availability: Availability }>> = {};
  const search = {
    outbound,
    total: outbound.total,
    // There is no inbound direction here, so the trip must stay one-way.
    isRoundTrip: () => false,
    availabilityRequest,
    loyaltyType: terms.currency,
    displayBundlesAsPoints: terms.bundlesAsPoints,
    paxNeedingSeatCount: computed(() => guests),
    resultsIn: (loyalty: LoyaltyFilter) => kept[loyalty] ?? {},
  };
  TestBed.configureTestingModule({ providers: [{ provide: AvailabilityHelperService, useValue: search }] });
  const store = TestBed.inject(StoreService);
  store.loyaltyPointsSubject.next(balance);
  // The service asks for both a user and a token before it treats the traveller as signed in.
  if (isSignedIn) {
    store.userSubject.next({ profile: {} } as never);
    store.auth0TokenSubject.next('token');
  }
  const fares = createAvailableFares({ availability, journey, guests });
  // Also records the fare in outbound, so the search total includes it by the time the service is
  // asked.
  const choose = (bundleCode: string) => {
    const fare = selectedFareOf(fares.find(({ id }) => id.endsWith(bundleCode))!);
    outbound.choose(journey, fare);
    return fare;
  };
  return { trip: TestBed.inject(ChosenTripService), store, fares, choose, availabilityRequest, kept };
}

// Three guests at 9,000 points need 27,000, so 26,999 fails by one. Being signed out is reported
// first, even with a large balance.
it.each([
  ['in dollars', {}, PointsEligibility.NOT_LOYALTY_BOOKING, true],
  ['by a signed-out traveller', { inPoints: true, isSignedIn: false, balance: 99_999 }, PointsEligibility.NOT_LOGGED_IN, false],
  ['in points before the balance is known', { inPoints: true }, PointsEligibility.INSUFFICIENT_POINTS, false],
  ['with one point too few', { inPoints: true, balance: 26_999 }, PointsEligibility.INSUFFICIENT_POINTS, false],
  ['with just enough', { inPoints: true, balance: 27_000 }, PointsEligibility.ELIGIBLE, true],
])('checks whether a trip can be sold: %s', (_, traveller, status, canSellTrip) => {
  const { trip, choose } = start(traveller);
  choose('NO');
  expect([trip.getLoyaltyBookingStatus(), trip.canSellTrip()]).toEqual([status, canSellTrip]);
});

describe('an upgrade offer', () => {
  // Three guests need three seats: 3 are enough for an offer, 2 are not. From BZU there is no
  // offer, however many seats are left.
  it.each([
    ['NO', 3, 'EZU'],
    ['NO', 2, undefined],
    ['EZU', 20, 'BZU'],
    ['EZU', 2, undefined],
    ['BZU', 20, undefined],
  ])('from %s with %d seats left is %s', (from, seats, to) => {
    const { trip, choose, fares } = start({ seats });
    expect(trip.checkForUpsell(choose(from), fares)?.bundleCode).toBe(to);
  });

  it('is made once, until the trip is sold or its day changes', () => {
    const { trip, choose, fares, availabilityRequest } = start();
    const offered = () => !!trip.checkForUpsell(choose('NO'), fares);
    expect([offered(), offered()]).toEqual([true, false]);
    // A trip is recognised by its places and dates, so a new day makes it a new trip.
    availabilityRequest.set({ beginDate: '2030-03-06' });
    expect([offered(), offered()]).toEqual([true, false]);
    trip.resetUpsellData();
    expect(offered()).toBe(true);
  });

  it('is made in points only if the balance covers it for every guest', () => {
    // The chosen fare takes 27,000 and BZU adds 3 times 4,000, so this balance is one short of
    // 39,000. A refusal isn't remembered as an offer, so the second check can still succeed.
    const { trip, choose, fares, store } = start({ inPoints: true, balance: 27_000 + 3 * 4000 - 1 });
    expect(trip.checkForUpsell(choose('EZU'), fares)).toBeNull();
    store.loyaltyPointsSubject.next(27_000 + 3 * 4000);
    expect(trip.checkForUpsell(choose('EZU'), fares)?.bundleCode).toBe('BZU');
  });

  it('is not made if the flight has no higher bundle', () => {
    const { trip, choose } = start();
    const bare = anAvailability([{ noFlex: 80 }]);
    const fares = createAvailableFares({ availability: bare, journey: journeysOf(bare)[0]!, guests: 3 });
    expect(trip.checkForUpsell(choose('NO'), fares)).toBeNull();
  });
});

it('compares the price of the chosen flight in both currencies, not of the first one found', () => {
  const { trip, choose, kept } = start({ inPoints: true });
  // The trip is in points, so its 9,000 a guest come from the chosen fare, while the dollars must
  // be looked up here: 95 a guest, 285 in all, without the 40 for the bundle.
  kept[MonetaryOnly] = { availability: anAvailability([aFlight, { ...aFlight, noFlex: 500 }]) };
  choose('BZU');
  expect(trip.getTotalFareCost()).toEqual({ monetary: 3 * 95, points: 3 * 9000 });
});
