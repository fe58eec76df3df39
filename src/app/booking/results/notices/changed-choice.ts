import type { Booking } from '../../../core/model/booking/booking';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { subtractAmounts } from '../../../core/model/money/amounts';
import { dollarsInPoints } from '../../../core/model/money/reward-multipliers';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import type { PriceRise } from '../availability/trip-direction';
import type { Price } from '../fares/prices';
import { addPrices } from '../fares/prices';

// What the traveller reads when a flight that they have already chosen changes while they choose the next one.

export const FLIGHT_GONE = 'The flight you chose is no longer available. Please choose another.';

export const notSoldIn = (currency: LoyaltyFilter) =>
  `The flight you chose isn't sold in ${currency === LoyaltyFilter.PointsOnly ? 'TavroPoints' : 'dollars'}. Please choose another.`;

export const tellPriceRise = ({ before, now }: PriceRise) =>
  `Your outbound flight now costs ${amountOf(now)} instead of ${amountOf(before)}.`;

/**
 * For a trip that was sold at a higher price than the page had shown; empty if it wasn't. `inDollars` is the shown price with bundles in
 * dollars. A difference of less than a dollar comes from rounding.
 */
export function tellDearerSale(shown: Price, inDollars: Price, { breakdown }: Booking): string {
  const { balanceDue = 0, pointsBalanceDue } = breakdown ?? {};
  const riseFrom = ({ dollars, points }: Price) => ({
    dollars: subtractAmounts(balanceDue, dollars),
    points: (pointsBalanceDue ?? 0) - points,
  });
  // The airline may charge the bundles of a trip in points in either currency. The other one differs by their whole price.
  const [a, b] = [riseFrom(shown), riseFrom(inDollars)];
  const rise = Math.abs(a.dollars) < Math.abs(b.dollars) ? a : b;
  if (dollarsInPoints(rise.dollars) + rise.points < dollarsInPoints(1)) return '';
  return `Your trip now costs ${amountOf(addPrices(shown, rise))} instead of ${amountOf(shown)}.`;
}

const amountOf = ({ points, dollars }: Price) =>
  points ? `${wholePoints(points)} TavroPoints ${wholeDollars(dollars, true)}` : wholeDollars(dollars);
