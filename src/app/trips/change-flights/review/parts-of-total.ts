import { addAmounts, subtractAmounts } from '../../../core/model/money/amounts';
import type { ChangeTotal } from '../payment-summary-figures';

/** One line of a change's total cost. */
export interface PartOfTotal {
  name: string;
  amount: number;
}

/**
 * The price of the flights is calculated from prices per guest, which are rounded to the cent. Smaller differences than this come from the
 * rounding.
 */
const ROUNDED_OFF = 0.1;

/** The price for all guests, line by line; empty if it consists of the flights alone. */
export function partsOfTotal(
  total: number,
  flights: number,
  { bags, seats, extras }: NonNullable<ChangeTotal['besides']>,
  car: number,
): PartOfTotal[] {
  const rest = subtractAmounts(total, flights, bags, seats, extras, car);
  const isRoundedOff = Math.abs(rest) < ROUNDED_OFF;
  const parts = [
    { name: 'Flights', amount: isRoundedOff ? addAmounts(flights, rest) : flights },
    { name: 'Bags', amount: bags },
    { name: 'Seats', amount: seats },
    { name: 'Extras', amount: extras },
    { name: 'Canceled Rental Car', amount: car },
    { name: 'Taxes and Carrier Fees', amount: isRoundedOff ? 0 : rest },
  ].filter(({ amount }) => amount);
  return parts.length === 1 && parts[0]!.name === 'Flights' ? [] : parts;
}
