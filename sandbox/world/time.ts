export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

const formats = new Map<string, Intl.DateTimeFormat>();
const offsets = new Map<string, number>();

/** How many minutes a zone's clock is ahead of UTC at a moment, including daylight saving time. */
export function offsetAt(zone: string, moment: number): number {
  // Clocks change only on the hour in UTC, so one offset per hour is enough.
  const hour = Math.floor(moment / HOUR);
  const key = `${zone}${hour}`;
  const known = offsets.get(key);
  if (known !== undefined) return known;
  let format = formats.get(zone);
  if (!format) {
    format = new Intl.DateTimeFormat('en-US', { timeZone: zone, hourCycle: 'h23', dateStyle: 'short', timeStyle: 'short' });
    formats.set(zone, format);
  }
  const parts = Object.fromEntries(format.formatToParts(hour * HOUR).map(({ type, value }) => [type, Number(value)]));
  const local = Date.UTC(2000 + parts['year']!, parts['month']! - 1, parts['day'], parts['hour'], parts['minute']);
  const offset = (local - hour * HOUR) / MINUTE;
  offsets.set(key, offset);
  return offset;
}

/** The moment when a zone's clock is this many minutes past midnight on a day. */
export function momentOf(date: string, minutes: number, zone: string): number {
  const clock = Date.parse(`${date}T00:00:00Z`) + minutes * MINUTE;
  const guess = clock - offsetAt(zone, clock) * MINUTE;
  return clock - offsetAt(zone, guess) * MINUTE;
}

/** The local time in a zone at a moment: "2027-03-14T09:05:00". */
export const localTime = (moment: number, zone: string) => new Date(moment + offsetAt(zone, moment) * MINUTE).toISOString().slice(0, 19);

export const utcTime = (moment: number) => new Date(moment).toISOString().slice(0, 19) + 'Z';

/** The calendar day in a zone. */
export const localDate = (moment: number, zone: string) => localTime(moment, zone).slice(0, 10);

export const addDays = (date: string, days: number) => new Date(Date.parse(`${date}T00:00:00Z`) + days * DAY).toISOString().slice(0, 10);

export const daysBetween = (from: string, to: string) => Math.round((Date.parse(to) - Date.parse(from)) / DAY);

export const weekday = (date: string) => new Date(`${date}T00:00:00Z`).getUTCDay();

/** Every day from the first to the last, including both. A time after a "T" is ignored. */
export function daysFrom(first: string, last: string): string[] {
  const start = first.slice(0, 10);
  const count = Math.min(daysBetween(start, last.slice(0, 10)), 400);
  return Array.from({ length: Math.max(0, count + 1) }, (_, i) => addDays(start, i));
}
