import { addAmounts, subtractAmounts } from '../../../core/model/money/amounts';
import type { ChangeTotal } from '../payment-summary-figures';

/** One line of what a change costs. */
export interface PartOfTotal {
  name: string;
  amount: number;
}

/** Prices for one guest are rounded to the cent, and the flights are told by them. */
const ROUNDED_OFF = 0.1;

/** What all guests pay, line by line; nothing where that is the flights alone. */
export function partsOfTotal(total: number, flights: number, { bags, seats, extras }: ChangeTotal['besides'], car: number): PartOfTotal[] {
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
