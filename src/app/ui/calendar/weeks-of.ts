import dayjs from 'dayjs';
import { dateOf } from '../../core/model/time/calendar-day';
import { DAY } from '../../core/model/time/time-lengths';

/** A day in a calendar. */
export interface CalendarDay {
  /** "YYYY-MM-DD", which can be sorted as text and means the same day in every time zone. */
  date: string;
  number: number;
  /** For screen readers, such as "Thursday, June 10, 2027". */
  name: string;
  /** Belongs to the previous or the next month. */
  isNeighbour: boolean;
}

const fullDate = new Intl.DateTimeFormat('en-US', { dateStyle: 'full', timeZone: 'UTC' });

/** The weeks, starting on Sundays, of the month that begins on `first`, with or without the neighbouring months' days. */
export function weeksOf(first: string, withNeighbours = false): CalendarDay[][] {
  // Calculated in UTC, where every day has 24 hours. The date library would take ten times as long.
  const start = new Date(first);
  const sunday = start.getTime() - start.getUTCDay() * DAY;
  return Array.from({ length: weekCountOf(first) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => new Date(sunday + (7 * week + weekday) * DAY))
      .map((date) => toCalendarDay(date, date.getUTCMonth() !== start.getUTCMonth()))
      .filter(({ isNeighbour }) => withNeighbours || !isNeighbour),
  );
}

/** The number of weeks of the month beginning on `first` that end before the week of `day`. */
export const weeksBefore = (first: string, day: string) => Math.floor((dayjs(first).day() + dayjs(day).date() - 1) / 7);

export function weekCountOf(first: string) {
  const start = dayjs(first);
  return Math.ceil((start.day() + start.daysInMonth()) / 7);
}

const toCalendarDay = (date: Date, isNeighbour: boolean): CalendarDay => ({
  date: dateOf(date.toISOString()),
  number: date.getUTCDate(),
  name: fullDate.format(date),
  isNeighbour,
});
