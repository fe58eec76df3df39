import { roundAmount } from './amounts';

// Created once: `toLocaleString` creates one for every price, which slows down a calendar full of them.
const thousands = new Intl.NumberFormat('en-US');
const grouped = (amount: number) => thousands.format(Math.abs(amount));

/** Prices on cards are whole dollars, rounded up. A difference has a plus or minus sign. */
export function wholeDollars(amount: number | null | undefined, isDifference = false) {
  const dollars = Math.ceil(roundAmount(amount ?? 0));
  return `${isDifference && dollars ? (dollars > 0 ? '+' : '-') : ''}$${grouped(dollars)}`;
}

export const wholePoints = (points: number) => grouped(Math.round(points));

const exact = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** An amount with its cents, such as "$1,234.50". Zero never has a minus sign. */
export const inDollars = (amount: number) => exact.format(roundAmount(amount));

/** An amount whose cents are left out if there are none: "$30" or "$40.50". */
export const shortDollars = (amount: number) => inDollars(amount).replace('.00', '');
