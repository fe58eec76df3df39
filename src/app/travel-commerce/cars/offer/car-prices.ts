import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { addAmounts } from '../../../core/model/money/amounts';

dayjs.extend(utc);

type Time = string | null | undefined;

/**
 * For how many days a company charges, by the place's own clock: whole hours count, and from the second one on they begin a new day.
 * Nothing without both times.
 */
export function getNumberOfDays(pickUp: Time, dropOff: Time) {
  if (!pickUp || !dropOff) return undefined;
  const hours = dayjs.utc(dropOff).diff(dayjs.utc(pickUp), 'hour');
  return Math.max(1, Math.floor(hours / 24) + (hours % 24 > 1.5 ? 1 : 0));
}

const wholeDollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD', maximumFractionDigits: 0 });

/** In whole dollars, rounded up: "$1,095". */
export const priceUp = (amount: number) => wholeDollars.format(Math.ceil(amount));

/** A car's price as its card shows it. `before` is struck through; it is missing where nobody knows the savings. */
export const carPrices = (total: number, days?: number, savings?: number) => ({
  perDay: days && priceUp(total / days),
  before: savings === undefined ? undefined : priceUp(addAmounts(savings, total)),
  total: priceUp(total),
});
