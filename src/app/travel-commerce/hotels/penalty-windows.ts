import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import type { CancellationPenalty, NonRefundableRange } from '../../core/model/hotels/cancellation-penalties';
import { isFullyNonRefundable, isFullPenalty, penaltySize } from '../../core/model/hotels/cancellation-penalties';
import type { Day } from '../../core/model/hotels/hotel-record';

dayjs.extend(utc);

/** A window with a start and an end, each with the hotel's offset from UTC. */
export type PenaltyWindow = CancellationPenalty & { start: string; end: string };

export type Penalties = readonly CancellationPenalty[] | null | undefined;
export type Ranges = readonly NonRefundableRange[] | null | undefined;

/** The moment of a time with an offset. A time without one is read as UTC. */
export const instantOf = (time: string) => dayjs.utc(time).valueOf();

/** Formats a time in the hotel's time zone, whatever the device's. */
export const formatHotelTime = (time: string, pattern: string) => dayjs.utc(time.slice(0, 'YYYY-MM-DDTHH:mm:ss'.length)).format(pattern);

export const addDays = (day: Day, count: number): Day => dayjs.utc(day).add(count, 'day').format('YYYY-MM-DD');

export const nightsBetween = (checkIn: Day, checkOut: Day) => dayjs.utc(checkOut).diff(dayjs.utc(checkIn), 'day');

const offsetOf = (time: string | null | undefined) => /(?:Z|[+-]\d{2}:?\d{2})$/.exec(time ?? '')?.[0] ?? 'Z';

/** The start of the arrival day in the hotel's time zone, which the penalties use. */
export const startOfStay = (checkIn: Day, { start }: CancellationPenalty) => `${checkIn}T00:00:00${offsetOf(start)}`;

/** When a window without an end closes: at the end of the day before arrival. */
export const usualClose = (checkIn: Day, { start }: CancellationPenalty) => `${addDays(checkIn, -1)}T23:59:00${offsetOf(start)}`;

/** Whether cancelling costs as much as staying. */
export const isFullCost = (window: CancellationPenalty, nights: number, total: number) => isFullPenalty(window, nights, total);

/** Whether cancelling brings no refund from now on. A refundable rate without penalties always brings one. */
export const isLost = (total: number, nights: number, refundable: boolean, windows: Penalties, ranges: Ranges, now: number) =>
  (!refundable || !!windows?.length) && isFullyNonRefundable(total, nights, refundable, windows, ranges, now);

/**
 * Sorts the windows, gives each an end, and fills every gap with a free window. Drops free windows at the start, because cancelling is free
 * until the first penalty anyway.
 */
export function mergePenaltyWindows(checkIn: Day, windows: Penalties): PenaltyWindow[] {
  const sorted = (windows ?? [])
    .filter((window): window is CancellationPenalty & { start: string } => !!window.start)
    .sort((a, b) => instantOf(a.start) - instantOf(b.start));
  const merged = sorted.flatMap((window, i): PenaltyWindow[] => {
    const next = sorted[i + 1];
    const end = window.end || (next?.start ?? usualClose(checkIn, window));
    const whole = { ...window, end };
    if (!next || instantOf(end) >= instantOf(next.start)) return [whole];
    return [whole, { start: end, end: next.start, nights: 0, currency: next.currency }];
  });
  const first = merged.findIndex((window) => penaltySize(window) > 0);
  return first < 0 ? [] : merged.slice(first);
}
