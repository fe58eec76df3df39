import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { airlineNow } from '../time/airline-now';
import { dateOf } from '../time/calendar-day';

dayjs.extend(utc);

/** A span of time in which cancelling costs something: an amount, a share of the price or some nights. */
export interface CancellationPenalty {
  /** With its offset from UTC. */
  start?: string | null;
  end?: string | null;
  amount?: string | null;
  currency?: string | null;
  percent?: string | null;
  /** The partner usually sends a text. */
  nights?: string | number | null;
}

/** Nights that are never refunded, in the hotel's local time. */
export interface NonRefundableRange {
  start?: string | null;
  end?: string | null;
}

type List<T> = readonly T[] | null | undefined;

export const HOTEL_DATE_TIME_FORMAT = 'MMMM D, YYYY [at] hh:mm A';
export const HOTEL_DATE_FORMAT = 'MMMM D, YYYY';

/** Follows every date and time in a cancellation policy. */
export const propertyLocalTimeNote = () => '(property local time)';

const numberIn = (text: string | null | undefined) => Number(text?.replace(/[^\d.]/g, '') || NaN);
/** Reads only the date, so that a device in another time zone still shows the hotel's day. */
const dayOf = (time: string) => dayjs.utc(dateOf(time));

/** Whether the time has passed; a time without an offset is read as UTC. */
export const hasStarted = (time: string | null | undefined, now = airlineNow()) => !!time && dayjs.utc(time).valueOf() <= now;

/** The size of the penalty, whether in money, percent or nights; 0 if cancelling is free. */
export const penaltySize = ({ amount, percent, nights }: CancellationPenalty) => numberIn(amount || percent) || Number(nights) || 0;

/** Whether the penalty takes the price of the whole stay. */
export function isFullPenalty(penalty: CancellationPenalty, nights: number, totalPrice: number, ranges?: List<NonRefundableRange>) {
  if (penalty.percent) return numberIn(penalty.percent) === 100;
  if (Number(penalty.nights)) return Number(penalty.nights) === nights;
  if (penalty.amount) return numberIn(penalty.amount) === totalPrice;
  const nightsLost = (ranges ?? []).map(({ start, end }) => (start && end ? dayOf(end).diff(dayOf(start), 'day') : 0));
  return nightsLost.reduce((sum, each) => sum + each, 0) === nights;
}

/** Whether the traveller gets nothing back, even if they cancel right now. */
export function isFullyNonRefundable(
  totalPrice: number,
  nights: number,
  refundable: boolean,
  penalties: List<CancellationPenalty>,
  nonRefundableRanges: List<NonRefundableRange>,
  now = airlineNow(),
) {
  if (!penalties?.length) {
    if (refundable) return !!nonRefundableRanges?.length && isFullPenalty({}, nights, totalPrice, nonRefundableRanges);
    // With an empty list the whole stay is non-refundable. With a missing one, only the nights in the ranges are.
    return !!penalties || !nonRefundableRanges?.length;
  }
  return penalties.every((penalty) => hasStarted(penalty.start, now) && isFullPenalty(penalty, nights, totalPrice, nonRefundableRanges));
}

/** "from … to …, from … to … and from … to … (property local time)" */
export function describeNonRefundableRanges(ranges: readonly { start: string; end: string }[]) {
  const spans = ranges.map(({ start, end }) => `from ${dayOf(start).format(HOTEL_DATE_FORMAT)} to ${dayOf(end).format(HOTEL_DATE_FORMAT)}`);
  return `${new Intl.ListFormat('en-GB').format(spans)} ${propertyLocalTimeNote()}`;
}
