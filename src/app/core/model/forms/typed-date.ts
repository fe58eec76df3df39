import type { DateLike } from '../time/calendar-day';
import { dayOf } from '../time/calendar-day';

/** Year, month and day; null without a valid date, or for one that stands for "unknown" (year 1, 1900). */
function partsOf(date: DateLike) {
  const day = dayOf(date);
  if (!(day >= 1901_00_00)) return null;
  const digits = String(day);
  return { year: digits.slice(0, 4), month: digits.slice(4, 6), day: digits.slice(6) };
}

/** A date in the format of a form, MM/DD/YYYY; empty if it isn't known. */
export function typedDate(date: DateLike) {
  const parts = partsOf(date);
  return parts ? `${parts.month}/${parts.day}/${parts.year}` : '';
}

/** A typed date in the services' format, YYYY-MM-DD; `null` if it isn't a date. */
export function isoDate(typed: DateLike) {
  const parts = partsOf(typed);
  return parts && `${parts.year}-${parts.month}-${parts.day}`;
}
