/*
 * Runs rewardLimits over a table of amounts owed, balances and rewards already applied, once for a
 * booking in dollars and once for one priced in points.
 */
import { aBooking } from '../../../testing/bookings';
import type { Rewards } from './reward-limits';
import { rewardLimits } from './reward-limits';

const inMoney = aBooking();
/** Includes 45.60 of taxes. Anything else that it owes is for bundles, which points can pay for, too. */
const inPoints = aBooking({ breakdown: { balanceDue: 0, totalPoints: 12_000, journeyTotals: { totalTax: 45.6 } } });
const rewards = (points: number, credits: number): Rewards => ({ points, credits });

// A limit leaves room for the other kind of reward, not for its own. With 29,999 points applied to
// 300 dollars, points may still go up to 30,000, while credits may pay only the last 0.01.
it.each<[string, typeof inMoney, { dollars: number; points: number }, Rewards, Rewards, Rewards]>([
  // Owed, in the account, already applied, and the most that can be applied
  ['everything in the account', inMoney, { dollars: 300, points: 0 }, rewards(20_000, 10), rewards(0, 0), rewards(20_000, 10)],
  ['no more than is owed', inMoney, { dollars: 300.05, points: 0 }, rewards(40_000, 400), rewards(0, 0), rewards(30_005, 300.05)],
  ['what credits leave', inMoney, { dollars: 300, points: 0 }, rewards(40_000, 50), rewards(0, 50), rewards(25_000, 50)],
  ['what points leave', inMoney, { dollars: 300, points: 0 }, rewards(40_000, 400), rewards(29_999, 0), rewards(30_000, 0.01)],
  ['nothing when money comes back', inMoney, { dollars: -42.5, points: 0 }, rewards(40_000, 400), rewards(0, 0), rewards(0, 0)],
  [
    'credits for taxes and extras alone',
    inPoints,
    { dollars: 65.6, points: 12_000 },
    rewards(12_500, 200),
    rewards(0, 0),
    rewards(0, 65.6),
  ],
  ['points for bundles alone', inPoints, { dollars: 95.6, points: 12_000 }, rewards(40_000, 200), rewards(0, 65.6), rewards(3000, 65.6)],
])('lets rewards pay %s', (_, booking, due, balances, applied, limits) => {
  // The 20 of extras matters only for the booking in points, where 45.60 + 20 caps credits at
  // 65.60. In the last row 95.60 - 65.60 leaves 30 dollars, or 3000 points.
  expect(rewardLimits(booking, due, balances, applied, 20)).toEqual(limits);
});
