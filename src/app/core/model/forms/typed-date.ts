import type { DateLike } from '../time/calendar-day';
import { dayOf } from '../time/calendar-day';

/** Year, month and day; nothing without a real date, or with one of those that stand for "unknown" (year 1, 1900). */
function partsOf(date: DateLike) {
  const day = dayOf(date);
  if (!(day >= 1901_00_00)) return null;
  const digits = String(day);
  return { year: digits.slice(0, 4), month: digits.slice(4, 6), day: digits.slice(6) };
}

/** A day as people type it into a form, MM/DD/YYYY; empty when it isn't known. */
export function typedDate(date: DateLike) {
  const parts = partsOf(date);
  return parts ? `${parts.month}/${parts.day}/${parts.year}` : '';
}

/** A typed day as the services want it, YYYY-MM-DD; `null` for what is no date. */
export function isoDate(typed: DateLike) {
  const parts = partsOf(typed);
  return parts && `${parts.year}-${parts.month}-${parts.day}`;
}
