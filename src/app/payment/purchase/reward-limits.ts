import type { Booking } from '../../core/model/booking/booking';
import { addAmounts, roundAmount, subtractAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints, RewardMultipliers } from '../../core/model/money/reward-multipliers';

/** Points, and flight credits in dollars. */
export interface Rewards {
  points: number;
  credits: number;
}

export const NO_REWARDS: Rewards = { points: 0, credits: 0 };

export const pointsInDollars = (points: number) => roundAmount(points * RewardMultipliers.rewardToDollars);

/** Whether the fares are priced in points, which are owed in addition to the dollars. */
export const isPointsBooking = ({ breakdown }: Booking) => (breakdown?.totalPoints ?? 0) > 0 || (breakdown?.pointsBalanceDue ?? 0) > 0;

/**
 * The most points and the most credits that can be applied to the booking now, given how much of the other is already applied. Neither can
 * pay for a hotel or trip protection, which other companies sell. In a booking priced in points, points can't pay for taxes and extras
 * either, and credits can pay for nothing else. `extras` is the total for seats, bags and the like.
 */
export function rewardLimits(
  booking: Booking | null,
  due: { dollars: number; points: number },
  balances: Rewards,
  applied: Rewards,
  extras: number,
): Rewards {
  if (!booking) return NO_REWARDS;
  const inPoints = isPointsBooking(booking);
  const inMoneyOnly = inPoints ? addAmounts(booking.breakdown?.journeyTotals?.totalTax ?? 0, extras) : 0;
  const payableInPoints = subtractAmounts(due.dollars, Math.max(inMoneyOnly, applied.credits));
  const payableByCredits = subtractAmounts(due.dollars, pointsInDollars(applied.points));
  return {
    points: Math.max(Math.min(balances.points - due.points, dollarsInPoints(payableInPoints)), 0),
    credits: Math.max(Math.min(balances.credits, payableByCredits, inPoints ? inMoneyOnly : Infinity), 0),
  };
}
