import dayjs from 'dayjs';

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

const DAY = 24 * 60 * 60_000;
const fullDate = new Intl.DateTimeFormat('en-US', { dateStyle: 'full', timeZone: 'UTC' });

/** The weeks, from Sunday on, of the month that begins on `first`: its own days alone, or with those of its neighbours. */
export function weeksOf(first: string, withNeighbours = false): CalendarDay[][] {
  // Counted in UTC and written in UTC: there every day has 24 hours. The date library takes ten times as long.
  const start = new Date(first);
  const sunday = start.getTime() - start.getUTCDay() * DAY;
  return Array.from({ length: weekCountOf(first) }, (_, week) =>
    Array.from({ length: 7 }, (_, weekday) => new Date(sunday + (7 * week + weekday) * DAY))
      .map((date) => toCalendarDay(date, date.getUTCMonth() !== start.getUTCMonth()))
      .filter(({ isNeighbour }) => withNeighbours || !isNeighbour),
  );
}

/** How many weeks are over when a day of the month that begins on `first` comes. */
export const weeksBefore = (first: string, day: string) => Math.floor((dayjs(first).day() + dayjs(day).date() - 1) / 7);

export function weekCountOf(first: string) {
  const start = dayjs(first);
  return Math.ceil((start.day() + start.daysInMonth()) / 7);
}

const toCalendarDay = (date: Date, isNeighbour: boolean): CalendarDay => ({
  date: date.toISOString().slice(0, 10),
  number: date.getUTCDate(),
  name: fullDate.format(date),
  isNeighbour,
});
