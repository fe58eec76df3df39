import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import { cardholderPoints } from '../../../core/model/flights/low-fares';
import { addAmounts } from '../../../core/model/money/amounts';
import { dateOf } from '../../../core/model/time/calendar-day';
import { monthOf } from './month-ranges';

/** The lowest fare for one direction on one day. */
export interface DayFare {
  /** In dollars including taxes, or in points. */
  price: number;
  /** The taxes, which are paid in dollars on top of the points. */
  dollarAddOns: number;
  /** Whether no day of the month is cheaper. Several days can be the best value. */
  isBestValue: boolean;
}

export interface Currency {
  inPoints: boolean;
  /** Whether to show what holders of the airline's credit card pay. */
  isCardholderDiscount: boolean;
}

/** The fares for flights from `origin`, by day. */
export function getDayFares(markets: readonly LowFareDateMarket[], origin: string, currency: Currency): ReadonlyMap<string, DayFare> {
  const fares = new Map<string, DayFare>();
  const lowest = new Map<string, number>();
  for (const { departureDate, lowestFareAmount, ...market } of markets) {
    // The date is local to the station, so it must not be converted to another time zone.
    const day = dateOf(departureDate);
    if (market.origin !== origin || !lowestFareAmount || fares.has(day)) continue;
    const { fareAmount, farePointAmount, taxesAndFeesAmount } = lowestFareAmount;
    const price = currency.inPoints ? pointsFor(farePointAmount, currency) : addAmounts(fareAmount, taxesAndFeesAmount);
    // Some days are only sold in dollars.
    if (price == null) continue;
    fares.set(day, { price, dollarAddOns: taxesAndFeesAmount, isBestValue: false });
    lowest.set(monthOf(day), Math.min(price, lowest.get(monthOf(day)) ?? Infinity));
  }
  for (const [day, fare] of fares) fare.isBestValue = fare.price === lowest.get(monthOf(day));
  return fares;
}

const pointsFor = (points: number | null | undefined, { isCardholderDiscount }: Currency) =>
  points && isCardholderDiscount ? cardholderPoints(points) : points;
