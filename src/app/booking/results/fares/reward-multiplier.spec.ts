/*
 * Checks the dollar value of a point and whether it was calculated or is the default.
 */
import type { PointValue } from './reward-multiplier';
import { getRewardMultiplier } from './reward-multiplier';

// 250 + 5.6 dollars for 25,000 points are 0.010224 each, truncated to 0.0102. Without charges the
// value would be 0.01 either way, so rateSource is what tells the default apart.
it.each<[string, Parameters<typeof getRewardMultiplier>, PointValue]>([
  ['in dollars', [false, 250, 25_000, 5.6], { multiplier: null, rateSource: null }],
  ['with both prices known', [true, 250, 25_000, 5.6], { multiplier: 0.0102, rateSource: 'provided' }],
  ['without rounding errors', [true, 315.4, 10_000, 5.6], { multiplier: 0.0321, rateSource: 'provided' }],
  ['without charges', [true, 250, 25_000], { multiplier: 0.01, rateSource: 'default' }],
  ['with one price only', [true, 0, 25_000, 5.6], { multiplier: 0.01, rateSource: 'default' }],
])('calculates the value of a point in a purchase %s', (_, purchase, value) => {
  expect(getRewardMultiplier(...purchase)).toEqual(value);
});
