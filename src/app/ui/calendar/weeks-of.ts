import type { Dayjs } from 'dayjs';
import dayjs from 'dayjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';

/** One day as a calendar draws it. */
export interface CalendarDay {
  /** "YYYY-MM-DD": it sorts as text and is the same day in every time zone. */
  date: string;
  number: number;
  /** As it is read out, such as "Thursday, June 10, 2027". */
  name: string;
  /** Belongs to the month before or after. */
  isNeighbour: boolean;
}

/** The weeks, from Sunday on, of the month that begins on `first`: its own days alone, or with those of its neighbours. */
export function weeksOf(first: string, withNeighbours = false): CalendarDay[][] {
  const start = dayjs(first);
  return Array.from({ length: weekCountOf(first) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => start.add(week * 7 + weekday - start.day(), 'day'))
      .map((date) => toCalendarDay(date, date.month() !== start.month()))
      .filter(({ isNeighbour }) => withNeighbours || !isNeighbour),
  );
}

/** How many weeks are over when a day of the month that begins on `first` comes. */
export const weeksBefore = (first: string, day: string) => Math.floor((dayjs(first).day() + dayjs(day).date() - 1) / 7);

export function weekCountOf(first: string) {
  const start = dayjs(first);
  return Math.ceil((start.day() + start.daysInMonth()) / 7);
}

const toCalendarDay = (date: Dayjs, isNeighbour: boolean): CalendarDay => ({
  date: date.format(ISO_DATE_FORMAT),
  number: date.date(),
  name: date.format('dddd, MMMM D, YYYY'),
  isNeighbour,
});
