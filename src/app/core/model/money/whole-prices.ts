import { roundAmount } from './amounts';

// Made once: `toLocaleString` makes one for every price, which a calendar full of them would feel.
const thousands = new Intl.NumberFormat('en-US');
const grouped = (amount: number) => thousands.format(Math.abs(amount));

/** Prices on cards are whole dollars, rounded up; a difference says in which direction it goes. */
export function wholeDollars(amount: number | null | undefined, isDifference = false) {
  const dollars = Math.ceil(roundAmount(amount ?? 0));
  return `${isDifference && dollars ? (dollars > 0 ? '+' : '-') : ''}$${grouped(dollars)}`;
}

export const wholePoints = (points: number) => grouped(Math.round(points));
