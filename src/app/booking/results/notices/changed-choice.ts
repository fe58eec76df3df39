import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { wholeDollars, wholePoints } from '../../../core/model/money/whole-prices';
import type { PriceRise } from '../availability/trip-direction';
import type { Price } from '../fares/prices';

// What the traveller reads when a flight that they have already chosen changes while they choose the next one.

export const FLIGHT_GONE = 'The flight you chose is no longer available. Please choose another.';

export const notSoldIn = (currency: LoyaltyFilter) =>
  `The flight you chose isn't sold in ${currency === LoyaltyFilter.PointsOnly ? 'TavroPoints' : 'dollars'}. Please choose another.`;

export const tellPriceRise = ({ before, now }: PriceRise) =>
  `Your outbound flight now costs ${amountOf(now)} instead of ${amountOf(before)}.`;

const amountOf = ({ points, dollars }: Price) =>
  points ? `${wholePoints(points)} TavroPoints ${wholeDollars(dollars, true)}` : wholeDollars(dollars);
