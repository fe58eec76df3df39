import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { wholeDollars } from '../../../core/model/money/whole-prices';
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

/** A car's price as its card shows it, in whole dollars. `before` is struck through, where it is another. */
export function carPrices(maxPrice: number, days?: number, savings = 0) {
  const [total, before] = [wholeDollars(maxPrice), wholeDollars(addAmounts(savings, maxPrice))];
  return { perDay: days && wholeDollars(Math.ceil(maxPrice / days)), before: before === total ? undefined : before, total };
}
