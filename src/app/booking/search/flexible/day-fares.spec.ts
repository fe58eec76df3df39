/*
 * Checks getDayFares through short texts of day, price and a "best" mark. The cases cover ties and
 * months, the opposite direction, days without a fare, and prices in points with and without the
 * card holder's discount.
 */
import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import type { Currency } from './day-fares';
import { getDayFares } from './day-fares';

/**
 * The points are a hundred times the fare, and the taxes of 10.1 count only in dollars: 78.9 gives
 * 89 dollars or 7890 points.
 */
const aDay = (departureDate: string, fareAmount: number, market: Partial<LowFareDateMarket> = {}): LowFareDateMarket => ({
  departureDate: `${departureDate}T00:00:00`,
  origin: 'BOS',
  destination: 'DEN',
  lowestFareAmount: { fareAmount, farePointAmount: fareAmount * 100, taxesAndFeesAmount: 10.1 },
  ...market,
});
const pricesOf = (markets: LowFareDateMarket[], currency: Partial<Currency> = {}) =>
  [...getDayFares(markets, 'BOS', { inPoints: false, isCardholderDiscount: false, ...currency })].map(
    ([day, { price, isBestValue }]) => `${day} ${price}${isBestValue ? ' best' : ''}`,
  );

it('marks the cheapest days of each month, separately for each direction', () => {
  const back = { origin: 'DEN', destination: 'BOS' };
  // June has two equal lowest prices, so both are best. July's only day is best although it costs
  // more than any in June. The return flight at 20 would take June's mark if directions were
  // mixed.
  const days = [aDay('2030-06-01', 78.9), aDay('2030-06-02', 99), aDay('2030-06-03', 78.9), aDay('2030-07-01', 120)];
  expect(pricesOf([...days, aDay('2030-06-04', 20, back)])).toEqual([
    '2030-06-01 89 best',
    '2030-06-02 109.1',
    '2030-06-03 89 best',
    '2030-07-01 130.1 best',
  ]);
});

it('has no fare for a day without anything on sale', () => {
  expect(pricesOf([aDay('2030-06-01', 0, { lowestFareAmount: null })])).toEqual([]);
});

it('ignores days sold only in dollars when it looks for the best value in points', () => {
  // Null points mean the day can't be bought with points, so it is left out instead of counting as
  // a price of 0.
  const inDollars = aDay('2030-06-01', 0, { lowestFareAmount: { fareAmount: 50, farePointAmount: null, taxesAndFeesAmount: 10 } });
  expect(pricesOf([inDollars, aDay('2030-06-02', 90)], { inPoints: true })).toEqual(['2030-06-02 9000 best']);
});

it.each([
  [false, 123.45, '2030-06-01 12345 best'],
  [true, 123.45, '2030-06-01 11111 best'],
  [true, 0, '2030-06-01 0 best'],
])('shows points, for a card holder: %s', (isCardholderDiscount, fare, expected) => {
  expect(pricesOf([aDay('2030-06-01', fare)], { inPoints: true, isCardholderDiscount })).toEqual([expected]);
});
