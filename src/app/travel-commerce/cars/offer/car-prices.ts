import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { addAmounts } from '../../../core/model/money/amounts';
import { wholeDollars } from '../../../core/model/money/whole-prices';

dayjs.extend(utc);

type Time = string | null | undefined;

/** The number of days that a company charges for. Two full hours into a new day count as another day. Undefined without both times. */
export function getNumberOfDays(pickUp: Time, dropOff: Time) {
  if (!pickUp || !dropOff) return undefined;
  const hours = dayjs.utc(dropOff).diff(dayjs.utc(pickUp), 'hour');
  return Math.max(1, Math.floor(hours / 24) + (hours % 24 > 1.5 ? 1 : 0));
}

/** A car's prices for its card, in whole dollars. `before` is the price to strike through, if it differs. */
export function carPrices(maxPrice: number, days?: number, savings = 0) {
  const [total, before] = [wholeDollars(maxPrice), wholeDollars(addAmounts(savings, maxPrice))];
  return { perDay: days && wholeDollars(Math.ceil(maxPrice / days)), before: before === total ? undefined : before, total };
}
