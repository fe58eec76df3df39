import type { Dayjs } from 'dayjs';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { readDate } from '../../../core/model/time/calendar-day';

/** The first and last day of a range, both as "YYYY-MM-DD". */
export type DayRange = readonly [string, string];

const rangeOf = (first: Dayjs, last: Dayjs): DayRange => [first.format(ISO_DATE_FORMAT), last.format(ISO_DATE_FORMAT)];
const later = (one: Dayjs, other: Dayjs) => (one.isAfter(other) ? one : other);

/** The days that a calendar loads first: from the month of departure to the third month after the return. */
export function getInitialLoadWindow(beginDate: string, endDate: string, today: string): DayRange {
  const [begin, end, now] = [beginDate, endDate, today].map((day) => dayjs(readDate(day))) as [Dayjs, Dayjs, Dayjs];
  const first = begin.isValid() ? begin : now;
  const last = begin.isValid() && end.isValid() ? end : first;
  return rangeOf(later(first.startOf('month'), now), last.startOf('month').add(3, 'month').endOf('month'));
}

/** Splits the range into whole months, without those that have passed or are loaded. The current month starts today. */
export function getMonthRangesToLoad(beginDate: string, endDate: string, loadedMonths: ReadonlySet<string>, today: string): DayRange[] {
  const now = dayjs(readDate(today));
  const end = readDate(endDate).getTime();
  const ranges: DayRange[] = [];
  for (let month = later(dayjs(readDate(beginDate)), now).startOf('month'); month.valueOf() <= end; month = month.add(1, 'month')) {
    if (!loadedMonths.has(monthOf(month.format(ISO_DATE_FORMAT)))) ranges.push(rangeOf(later(month, now), month.endOf('month')));
  }
  return ranges;
}

/** The month of a day, as "YYYY-MM". */
export const monthOf = (day: string) => day.slice(0, 'YYYY-MM'.length);
