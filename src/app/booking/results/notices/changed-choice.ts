import type { Booking } from '../../../core/model/booking/booking';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { subtractAmounts } from '../../../core/model/money/amounts';
import { paxTypeFareTotal } from '../../../core/model/money/fares';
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

/** The price of the trip on the page that sells it. */
export interface ShownPrice {
  total: Price;
  /** The same with bundles in dollars. */
  inDollars: Price;
  /** Whether the price excludes the taxes on lap infants, for each flight. */
  lacksInfantTaxes: readonly boolean[];
}

/**
 * For a trip that was sold at a higher price than the page had shown; empty if it wasn't. A difference of less than a dollar comes from
 * rounding.
 */
export function tellDearerSale({ total, inDollars, lacksInfantTaxes }: ShownPrice, booking: Booking): string {
  const { balanceDue = 0, pointsBalanceDue } = booking.breakdown ?? {};
  const missing = { dollars: infantTaxesIn(booking, lacksInfantTaxes), points: 0 };
  const shown = addPrices(total, missing);
  const riseFrom = ({ dollars, points }: Price) => ({
    dollars: subtractAmounts(balanceDue, dollars),
    points: (pointsBalanceDue ?? 0) - points,
  });
  // The airline may charge the bundles of a trip in points in either currency. The other one differs by their whole price.
  const [a, b] = [riseFrom(shown), riseFrom(addPrices(inDollars, missing))];
  const rise = Math.abs(a.dollars) < Math.abs(b.dollars) ? a : b;
  if (dollarsInPoints(rise.dollars) + rise.points < dollarsInPoints(1)) return '';
  return `Your trip now costs ${amountOf(addPrices(shown, rise))} instead of ${amountOf(shown)}.`;
}

const infantTaxesIn = ({ journeys, passengers }: Booking, isWanted: readonly boolean[]) =>
  passengers.filter(({ value }) => value.infant).length *
  journeys.reduce((sum, journey, i) => sum + (isWanted[i] ? paxTypeFareTotal(journey, PAXTypes.INFT) : 0), 0);

const amountOf = ({ points, dollars }: Price) =>
  points ? `${wholePoints(points)} TavroPoints ${wholeDollars(dollars, true)}` : wholeDollars(dollars);
