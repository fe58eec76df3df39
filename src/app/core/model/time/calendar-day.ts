/** A date from a form ("MM/DD/YYYY"), from a service ("YYYY-MM-DD", with or without a time) or from the clock. */
export type DateLike = Date | string | null | undefined;

const MONTH_FIRST = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/;
const YEAR_FIRST = /^(\d{4})-(\d{2})-(\d{2})(?:[T ](\d{2}):(\d{2})(?::(\d{2}))?|$)/;

/**
 * Reads the digits of a date in the device's local time. It ignores an offset or "Z": a birthday is the same day everywhere, and a
 * station's local time must not shift. Anything but a real date gives an invalid `Date`.
 */
export function readDate(value: DateLike): Date {
  if (value instanceof Date) return value;
  const [, month, day, year] = MONTH_FIRST.exec(value ?? '') ?? [];
  const digits = year ? [year, month, day] : (YEAR_FIRST.exec(value ?? '')?.slice(1) ?? []);
  const [y = NaN, m = NaN, d = NaN, hours = 0, minutes = 0, seconds = 0] = digits.map((each) => Number(each ?? 0));
  const date = new Date(2000, 0, 1, hours, minutes, seconds);
  // The constructor would read the year 1 as 1901.
  date.setFullYear(y, m - 1, d);
  // A day that the month doesn't have rolls over into the next month.
  return date.getMonth() === m - 1 && date.getDate() === d ? date : new Date(NaN);
}

/** The calendar day as the number YYYYMMDD, for comparisons; `NaN` without a date, so that every comparison is false. */
export function dayOf(value: DateLike): number {
  const date = readDate(value);
  return date.getFullYear() * 10_000 + (date.getMonth() + 1) * 100 + date.getDate();
}

/** The same day `years` earlier. February 29 sorts between February 28 and March 1 even in a year that doesn't have it. */
export const yearsBefore = (day: number, years: number) => day - years * 10_000;

/** Somebody's age on a day; a year is complete on the birthday itself. */
export const ageOn = (day: number, birthday: number) => Math.floor((day - birthday) / 10_000);

/** The date of a local time, such as "2027-03-01" for "2027-03-01T09:30:00". */
export function dateOf(time: string): string;
export function dateOf(time: string | null | undefined): string | undefined;
export function dateOf(time: string | null | undefined) {
  return time?.slice(0, 'YYYY-MM-DD'.length);
}
