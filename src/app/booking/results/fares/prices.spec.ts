/*
 * Checks the arithmetic of fares, bundles, points and infant taxes, including rounding. The
 * amounts are picked so that floating-point errors, a wrong passenger type or a mixed-up direction
 * would change the result.
 */
import { anAvailability } from '../../../../testing/availability';
import { addPrices, getBundlePointsCost, infantTaxesByDirection, priceForAll, pricePerGuest, withBuddyDiscount } from './prices';

it.each([
  [20.01, 2001],
  [35, 3500],
  [0, 0],
])('converts %d dollars to %d whole points', (dollars, points) => {
  expect(getBundlePointsCost(dollars)).toBe(points);
});

describe('the price of a chosen fare', () => {
  const fare = { farePrice: 100, bundlePrice: 30, farePoints: 9000 };

  // In dollars: (100 + 30) × 3 + 25 = 415, with 9,000 × 3 points. With the bundle in points: 100 ×
  // 3 + 25 = 325 dollars and (9,000 + 3,000) × 3 = 36,000 points. The infant taxes stay in dollars
  // both times.
  it.each([
    ['dollars', false, { dollars: 415, points: 27_000 }],
    ['points, including the bundle', true, { dollars: 325, points: 36_000 }],
  ])('for three guests and a lap infant is paid in %s', (_, bundlesAsPoints, price) => {
    expect(priceForAll(fare, 3, bundlesAsPoints, 25)).toEqual(price);
  });

  it('is free of rounding errors', () => {
    expect(priceForAll({ farePrice: 61.1, bundlePrice: 18.9 }, 1, false)).toEqual({ dollars: 80, points: 0 });
    // Plain addition would give 0.30000000000000004 dollars, and toEqual compares numbers exactly.
    expect(addPrices({ dollars: 0.1, points: 1 }, { dollars: 0.2, points: 2 })).toEqual({ dollars: 0.3, points: 3 });
    expect(pricePerGuest({ farePrice: 5.6, farePoints: 12_000, bundlePrice: 20.01 }, true).points).toBe(14_001);
  });

  it('is 0 without a fare', () => {
    expect(priceForAll(null, 3, true)).toEqual({ dollars: 0, points: 0 });
  });
});

// The first two entries of the chosen type stand for outbound and return. For ADT, 12.34 × 2 =
// 24.68 becomes 25 and 15.01 × 2 = 30.02 becomes 31. Without ADT, the first two ADC entries give
// 99 × 2 = 198 and again 25.
it.each([
  ['uses the taxes for adults', ['CHD', 'ADT', 'ADT', 'ADC'], [25, 31]],
  ['otherwise uses those for adults with a child', ['ADC', 'ADC', 'ADC', 'ADC'], [198, 25]],
])('rounds the taxes on two lap infants up, separately for each direction: %s', (_, types, taxes) => {
  const priceVariations = [99, 12.34, 15.01, 99].map((taxTotal, i) => ({ basePrice: 0, passengerType: types[i]!, taxTotal }));
  expect(infantTaxesByDirection({ results: [], includedSsrs: [{ ssrCode: 'INFT', priceVariations }] }, 2)).toEqual(taxes);
  expect(infantTaxesByDirection({ results: [] }, 2)).toEqual([0, 0]);
});

it("spreads a buddy's discount on fare and excise tax over all guests, without changing the original answer", () => {
  const availability = anAvailability([{ noFlex: 100 }]);
  const [fare] = availability.faresAvailable![0]!.fareInfo.fares[0]!.passengerFares;
  fare!.serviceCharges = [
    { type: 'FarePrice', code: '', amount: 90 },
    { type: 'Tax', code: 'US', amount: 6.75 },
    { type: 'Tax', code: 'ZP', amount: 3.25 },
    { type: 'FarePoints', code: '', amount: 9000 },
  ];
  const discounted = withBuddyDiscount(availability, 50, 3);
  // The buddy pays 90 / 2 + 6.75 / 2 + 3.25 = 51.625, as the points charge is left out and the ZP
  // tax isn't reduced. Spread over three guests: (100 × 2 + 51.625) / 3 = 83.875.
  expect(discounted.faresAvailable![0]!.fareInfo.fares[0]!.passengerFares[0]!.fareAmount).toBe(83.875);
  expect(fare!.fareAmount).toBe(100);
});
