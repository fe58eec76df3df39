/*
 * Checks how a journey's fares, bundle prices and seat counts become the offers on the cards.
 * `faresOf` builds an availability with two flights and creates the offers of the second, and
 * `amountsOf` reduces offers to their prices by bundle code. Some tests pass the finished offers
 * on to `setRelativeBundleAmounts` or `withOriginalPoints`, which adjust prices without looking at
 * the journey again.
 */
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import type { SeatMap } from '../../../core/seats/seat-map';
import type { AvailableFare } from './available-fares';
import { createAvailableFares, setRelativeBundleAmounts, withOriginalPoints } from './available-fares';
import { countOpenSeats } from './open-seats';

/**
 * Legs with this aircraft make a journey offer AZU as well.
 */
const large = { legInfo: { equipmentType: '223' } };

/** Comes first in each answer, so that picking the wrong flight's fares would show. */
const anotherFlight = { key: 'another', noFlex: 900, branded: 900, bundles: { EZU: 90, BZU: 90, AZU: 90 } };

function faresOf(flight: FlightForSale, options: Partial<Parameters<typeof createAvailableFares>[0]> = {}) {
  const availability = anAvailability([anotherFlight, { key: 'flight 0', ...flight }]);
  // Index 1 is the flight under test, after the decoy. The options are spread last, so a test can
  // override the number of guests.
  return createAvailableFares({ availability, journey: journeysOf(availability)[1]!, guests: 1, ...options });
}
const amountsOf = (fares: AvailableFare[]) => Object.fromEntries(fares.map((fare) => [fare.bundleCode, fare.displayAmount]));

/**
 * Bundles are priced on top of the branded fare, not the bare one: EZU comes to 95 + 0 = 95 and
 * BZU to 95 + 40 = 135.
 */
const aFlight = { noFlex: 80, branded: 95, bundles: { EZU: 0, BZU: 40 } };

it('offers the bare fare and each bundle that the aircraft can have', () => {
  expect(amountsOf(faresOf(aFlight))).toEqual({ NO: 80, EZU: 95, BZU: 135 });
  expect(faresOf({ ...aFlight, legs: [large] }).map(({ bundleCode }) => bundleCode)).toEqual(['NO', 'EZU', 'BZU', 'AZU']);
  // Without a bare or branded fare there are no offers at all, rather than a row of unavailable
  // cards.
  expect(faresOf({})).toEqual([]);
});

it('keeps a card for the bare fare when a journey is only sold with a bundle', () => {
  const [bare, qira] = faresOf({ ...aFlight, noFlex: undefined });
  // The card is unavailable because its fare key is empty; it doesn't count as sold out.
  expect(bare).toMatchObject({ id: 'flight 0-NO', fareKey: '', displayAmount: null, soldOut: false });
  expect(qira).toMatchObject({ fareKey: 'EZ flight 0', displayAmount: 95 });
});

// Covers both limits: 9 seats still count as `lessThanNine`, and a fare is sold out as soon as
// there are fewer seats than guests, even if some are left.
it.each([
  [10, 1, { lessThanNine: false, soldOut: false }],
  [9, 1, { lessThanNine: true, soldOut: false }],
  [2, 3, { lessThanNine: true, soldOut: true }],
  [0, 1, { lessThanNine: true, soldOut: true }],
])('with %d seats left for %d guests, returns %o', (seats, guests, state) => {
  expect(faresOf({ ...aFlight, seats }, { guests })[0]).toMatchObject({ finalAvailableCount: seats, ...state });
});

it('has as many seats left as the fullest flight of the journey', () => {
  // The two numbers are the seats on two connecting flights. The lower one counts, and 2 seats are
  // too few for 3 guests.
  expect(faresOf({ ...aFlight, seats: [20, 2] }, { guests: 3 })[0]).toMatchObject({ finalAvailableCount: 2, soldOut: true });
});

it('shows a bundle as sold out when its seats are gone or missing from the data', () => {
  const soldOut = (ssrs: { ssrNestCode: string; available: number }[]) =>
    Object.fromEntries(faresOf({ ...aFlight, legs: [{ ssrs }] }, { guests: 2 }).map((fare) => [fare.bundleCode, fare.soldOut]));
  expect(soldOut([{ ssrNestCode: 'PECO', available: 1 }])).toEqual({ NO: false, EZU: false, BZU: true });
  // A bundle whose seats aren't listed counts as having 0, so gaps in the data stop the sale
  // instead of promising a seat.
  expect(soldOut([])).toEqual({ NO: false, EZU: false, BZU: true });
});

it('counts the seats on the fullest leg if the plane stops on the way', () => {
  const [journey] = journeysOf(anAvailability([{ ...aFlight, legs: [large, large] }]));
  // Builds just enough of a seat map for counting: one deck with one compartment, whose units are
  // all open and differ only in their property. The cast is needed because the other fields are
  // left out.
  const seatMap = (leg: number, standard: number, premium: number, business: number) => {
    const units = (count: number, code: string) =>
      Array.from({ length: count }, () => ({ availability: 'Open', properties: [{ code, value: 'True' }] }));
    const all = [...units(standard, 'WINDOW'), ...units(premium, 'PREMIUM'), ...units(business, 'BUSINESS')];
    const decks = [{ key: 1, value: { compartments: [{ key: 'Y', value: { units: all } }] } }];
    return { seatmapReference: `flight 0 ${leg}`, decks } as unknown as SeatMap;
  };
  const openSeats = countOpenSeats(journey!, [seatMap(0, 3, 5, 1), seatMap(1, 30, 2, 4)]);
  // BZU has 5 and 2 seats on the two legs and AZU has 1 and 4, so the lower numbers count. The 6
  // for EZU equal the sum of the lower numbers of all three kinds: 3 + 2 + 1.
  expect(openSeats).toEqual({ EZU: 6, BZU: 2, AZU: 1 });
  // The bare fare doesn't use the seat map counts and keeps its 20 seats. AZU has one seat for two
  // guests, so it is sold out.
  const fares = faresOf({ ...aFlight, legs: [large, large] }, { guests: 2, openSeats });
  expect(fares.map(({ finalAvailableCount, soldOut }) => [finalAvailableCount, soldOut])).toEqual([
    [20, false],
    [6, false],
    [2, false],
    [1, true],
  ]);
});

// With a bare fare of 80, EZU shows 95 - 80 = 15 and BZU 40 + 15 = 55. Without a bare fare to pay
// for, Qira (EZU) keeps its full price and becomes the base, so BZU shows 160 - 120 = 40 or 135 -
// 95 = 40.
it.each([
  ['the bare fare', aFlight, { NO: 80, EZU: 15, BZU: 55 }, ['EZU', 'BZU']],
  ['Qira if there is no bare fare', { branded: 120, bundles: { EZU: 0, BZU: 40 } }, { NO: null, EZU: 120, BZU: 40 }, ['BZU']],
  ['Qira if the bare fare is free', { ...aFlight, noFlex: 0 }, { NO: 0, EZU: 95, BZU: 40 }, ['BZU']],
])('shows bundle prices as the difference from %s', (_, flight, amounts, differences) => {
  const fares = setRelativeBundleAmounts(faresOf(flight));
  expect(amountsOf(fares)).toEqual(amounts);
  expect(fares.filter(({ isDifference }) => isDifference).map(({ bundleCode }) => bundleCode)).toEqual(differences);
});

it('shows the full price of Qira when the bare fare is sold out', () => {
  // The sold-out bare fare still shows its 80, but no longer serves as the base for the others.
  const fares = faresOf(aFlight).map((fare) => ({ ...fare, soldOut: fare.bundleCode === BundleCode.NO }));
  expect(amountsOf(setRelativeBundleAmounts(fares))).toEqual({ NO: 80, EZU: 95, BZU: 40 });
});

describe('as a replacement for a booked journey', () => {
  // One guest paid 90 + 60 = 150 for the booked journey, which the new prices are compared with.
  const replaced = { departure: '2030-03-05T10:00:00', fareAmount: 90, bundleAmount: 60, bundleCode: 'BZU', allowFareOverride: false };

  it('shows the difference from the price paid, never below 0 for the same bundle, and no bare fare', () => {
    // EZU now costs 95, which is 55 less than the 150 paid. BZU costs 135, but as it is the booked
    // bundle, its saving of 15 is shown as 0.
    expect(amountsOf(faresOf(aFlight, { replaced }))).toEqual({ EZU: -55, BZU: 0 });
  });

  // The window counts calendar days, not hours: 19 March at 23:00 is more than 14 times 24 hours
  // after the booked departure, yet still within it. Half past midnight on the next day is
  // outside.
  it.each([
    ['2030-03-19T23:00:00', true],
    ['2030-03-20T00:30:00', false],
  ])('can be exchanged free of charge within 14 days: on %s %s', (departure, exchange) => {
    const fares = faresOf({ ...aFlight, departure }, { replaced: { ...replaced, allowFareOverride: true } });
    // Both bundles get the same answer, since it depends on the dates and the booking, not on the
    // bundle.
    expect(fares.map((fare) => fare.exchange)).toEqual([exchange, exchange]);
    expect(fares[1]!.displayAmount).toBe(0);
  });
});

it.each([
  ['its own points', 12_000, 12_000],
  ["the bare fare's points if it lists none", 0, 9000],
])('a fare with a bundle costs %s', (_, named, points) => {
  const availability = anAvailability([{ ...aFlight, points: 9000 }]);
  const { passengerFares } = availability.faresAvailable!.at(-1)!.fareInfo.fares[0]!;
  // Changes the test data in place, so it has to happen before the offers are created. The fare
  // changed is the last one listed, which is sold with a bundle.
  passengerFares[0]!.serviceCharges.at(-1)!.amount = named;
  const [bare, qira] = createAvailableFares({ availability, journey: journeysOf(availability)[0]!, guests: 1 });
  expect([bare!.farePoints, qira!.farePoints]).toEqual([9000, points]);
});

it("shows the regular points price to card holders, including the bundle if it's paid in points", () => {
  const everybody = faresOf({ ...aFlight, points: 10_000 });
  const holder = faresOf({ ...aFlight, points: 9000 });
  // Reduces the result to the regular price noted on each offer, in the order NO, EZU, BZU.
  const marks = (bundlesAsPoints: boolean) =>
    withOriginalPoints(holder, everybody, bundlesAsPoints).map(({ originalTotalPoints }) => originalTotalPoints);
  expect(marks(false)).toEqual([10_000, 10_000, 10_000]);
  // The bundle of BZU costs 40 dollars, which count as 4,000 points on top of the 10,000. The
  // bundle of EZU costs nothing, so its price stays the same.
  expect(marks(true)).toEqual([10_000, 10_000, 14_000]);
  // If the regular price is no different, the fares come back without a price to strike through.
  expect(withOriginalPoints(holder, holder, true)).toEqual(holder);
});
