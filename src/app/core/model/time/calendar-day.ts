/** A date as forms ("MM/DD/YYYY"), services ("YYYY-MM-DD", with or without a time) and the clock give it. */
export type DateLike = Date | string | null | undefined;

const MONTH_FIRST = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/;
const YEAR_FIRST = /^(\d{4})-(\d{2})-(\d{2})(?:[T ](\d{2}):(\d{2})(?::(\d{2}))?|$)/;

/**
 * Reads a date as the digits say it, in the device's own time. An offset or "Z" behind it is left out: a birthday is the
 * same day everywhere, and a station's time stands as it is. What is no real date gives an invalid `Date`.
 */
export function readDate(value: DateLike): Date {
  if (value instanceof Date) return value;
  const [, month, day, year] = MONTH_FIRST.exec(value ?? '') ?? [];
  const digits = year ? [year, month, day] : (YEAR_FIRST.exec(value ?? '')?.slice(1) ?? []);
  const [y = NaN, m = NaN, d = NaN, hours = 0, minutes = 0, seconds = 0] = digits.map((each) => Number(each ?? 0));
  const date = new Date(2000, 0, 1, hours, minutes, seconds);
  // Not by the constructor, which takes the year 1 for 1901.
  date.setFullYear(y, m - 1, d);
  // A day that its month lacks rolls over into the next one.
  return date.getMonth() === m - 1 && date.getDate() === d ? date : new Date(NaN);
}

/** The calendar day as the number YYYYMMDD, which sorts as days do; `NaN`, with which every comparison fails, without one. */
export function dayOf(value: DateLike): number {
  const date = readDate(value);
  return date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate();
}

/** The same day `years` earlier. A February 29 that the year lacks still sorts between February 28 and March 1. */
export const yearsBefore = (day: number, years: number) => day - years * 10_000;

/** Somebody's age on a day; a year is complete on the birthday itself. */
export const ageOn = (day: number, birthday: number) => Math.floor((day - birthday) / 10_000);
