import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import { addAmounts } from '../../../core/model/money/amounts';
import { monthOf } from './month-ranges';

/** What one way costs at least on one day. */
export interface DayFare {
  /** Dollars with all taxes, or points. */
  price: number;
  /** The taxes, which are paid in dollars beside points. */
  dollarAddOns: number;
  /** Nothing is cheaper that month. Several days can be. */
  isBestValue: boolean;
}

export interface Currency {
  inPoints: boolean;
  /** Holders of the airline's card pay a tenth fewer points; the gateway tells everybody's. */
  isCardholderDiscount: boolean;
}

/** The fares of the days on which one flies from `origin`, by day. */
export function getDayFares(markets: readonly LowFareDateMarket[], origin: string, currency: Currency): ReadonlyMap<string, DayFare> {
  const fares = new Map<string, DayFare>();
  const lowest = new Map<string, number>();
  for (const { departureDate, lowestFareAmount, ...market } of markets) {
    // The time behind the day is the station's own: no clock here may move it.
    const day = departureDate.slice(0, 'YYYY-MM-DD'.length);
    if (market.origin !== origin || !lowestFareAmount || fares.has(day)) continue;
    const { fareAmount, farePointAmount, taxesAndFeesAmount } = lowestFareAmount;
    const price = currency.inPoints ? pointsFor(farePointAmount, currency) : addAmounts(fareAmount, taxesAndFeesAmount);
    // Some days are sold for dollars alone.
    if (price == null) continue;
    fares.set(day, { price, dollarAddOns: taxesAndFeesAmount, isBestValue: false });
    lowest.set(monthOf(day), Math.min(price, lowest.get(monthOf(day)) ?? Infinity));
  }
  for (const [day, fare] of fares) fare.isBestValue = fare.price === lowest.get(monthOf(day));
  return fares;
}

// Multiplied first: nine tenths of 12,345 are a half exactly, which goes up.
const pointsFor = (points: number | null | undefined, { isCardholderDiscount }: Currency) =>
  points && isCardholderDiscount ? Math.round((points * 9) / 10) : points;
