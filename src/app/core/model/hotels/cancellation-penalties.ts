import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';

dayjs.extend(utc);

/** A span of time in which cancelling costs something: an amount, a share of the price or some nights. */
export interface CancellationPenalty {
  /** With its offset from UTC. */
  start?: string | null;
  end?: string | null;
  amount?: string | null;
  currency?: string | null;
  percent?: string | null;
  nights?: number | null;
}

/** Nights that are never refunded, in the hotel's own time. */
export interface NonRefundableRange {
  start?: string | null;
  end?: string | null;
}

type List<T> = readonly T[] | null | undefined;

export const HOTEL_DATE_TIME_FORMAT = 'MMMM D, YYYY [at] hh:mm A';
export const HOTEL_DATE_FORMAT = 'MMMM D, YYYY';

/** Stands behind every time and date of a cancellation policy. */
export const propertyLocalTimeNote = () => '(property local time)';

const numberIn = (text: string | null | undefined) => Number(text?.replace(/[^\d.]/g, '') || NaN);
/** The calendar day as the text says it: a hotel's day is no other day on a device far away. */
const dayOf = (time: string) => dayjs.utc(time.slice(0, 'YYYY-MM-DD'.length));

/** Whether the time has come; one without an offset is taken as UTC. */
export const hasStarted = (time: string | null | undefined, now = Date.now()) => !!time && dayjs.utc(time).valueOf() <= now;

/** How much the penalty takes, in whatever it is measured; 0 for a free one. */
export const penaltySize = ({ amount, percent, nights }: CancellationPenalty) => numberIn(amount || percent) || nights || 0;

/** Whether the penalty takes the price of the whole stay. */
export function isFullPenalty(penalty: CancellationPenalty, nights: number, totalPrice: number, ranges?: List<NonRefundableRange>) {
  if (penalty.percent) return numberIn(penalty.percent) === 100;
  if (penalty.nights) return penalty.nights === nights;
  if (penalty.amount) return numberIn(penalty.amount) === totalPrice;
  const nightsLost = (ranges ?? []).map(({ start, end }) => (start && end ? dayOf(end).diff(dayOf(start), 'day') : 0));
  return nightsLost.reduce((sum, each) => sum + each, 0) === nights;
}

/** Whether nothing comes back, however early the traveller cancels from now on. */
export function isFullyNonRefundable(
  totalPrice: number,
  nights: number,
  refundable: boolean,
  penalties: List<CancellationPenalty>,
  nonRefundableRanges: List<NonRefundableRange>,
  now = Date.now(),
) {
  if (!penalties?.length) {
    if (refundable) return !!nonRefundableRanges?.length && isFullPenalty({}, nights, totalPrice, nonRefundableRanges);
    // An empty list says that there are no penalties; a missing one says nothing about the nights that are never refunded.
    return !!penalties || !nonRefundableRanges?.length;
  }
  return penalties.every((penalty) => hasStarted(penalty.start, now) && isFullPenalty(penalty, nights, totalPrice, nonRefundableRanges));
}

/** "from … to …, from … to … and from … to … (property local time)" */
export function describeNonRefundableRanges(ranges: readonly { start: string; end: string }[]) {
  const spans = ranges.map(({ start, end }) => `from ${dayOf(start).format(HOTEL_DATE_FORMAT)} to ${dayOf(end).format(HOTEL_DATE_FORMAT)}`);
  return `${new Intl.ListFormat('en-GB').format(spans)} ${propertyLocalTimeNote()}`;
}
