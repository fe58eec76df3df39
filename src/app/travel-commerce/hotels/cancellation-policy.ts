import {
  describeNonRefundableRanges,
  HOTEL_DATE_FORMAT,
  HOTEL_DATE_TIME_FORMAT,
  penaltySize,
  propertyLocalTimeNote,
} from '../../core/model/hotels/cancellation-penalties';
import type { Day } from '../../core/model/hotels/hotel-record';
import { airlineNow } from '../../core/model/time/airline-now';
import type { Penalties, PenaltyWindow, Ranges } from './penalty-windows';
import { formatHotelTime, instantOf, isFullCost, isLost, mergePenaltyWindows, nightsBetween, usualClose } from './penalty-windows';

/** A sentence of the policy, with further sentences that explain it. */
export interface CancellationPolicyMessage {
  message: string;
  subMessages?: string[];
}

interface Stay {
  checkIn: Day;
  nights: number;
  total: number;
  /** The non-refundable nights; empty if there are none. */
  lostNights: string;
  now: number;
}

const LOST = 'If you cancel your reservation, you will not receive a refund or credit to use for a future stay.';
const NO_SHOW =
  'If you fail to check in for this reservation, or if you cancel or change this reservation after check-in, you may incur penalty ' +
  'charges at the discretion of the property of up to 100% of the total booking price.';

const note = propertyLocalTimeNote();
const dateTime = (time: string) => formatHotelTime(time, HOTEL_DATE_TIME_FORMAT);

/** Describes what cancelling a room costs, in the hotel's local time. */
export function buildCancellationPolicyMessages(
  checkIn: Day,
  checkOut: Day,
  total: number,
  refundable: boolean,
  windows?: Penalties,
  ranges?: Ranges,
  now = airlineNow(),
): CancellationPolicyMessage[] {
  const nights = nightsBetween(checkIn, checkOut);
  if (isLost(total, nights, refundable, windows, ranges, now)) return [{ message: LOST }];
  const spans = (ranges ?? []).filter((range): range is { start: string; end: string } => !!range.start && !!range.end);
  const lostNights = spans.length ? describeNonRefundableRanges(spans) : '';
  const merged = mergePenaltyWindows(checkIn, windows);
  const messages = merged.length
    ? describeWindows({ checkIn, nights, total, lostNights, now }, merged)
    : describeFreeUntil(checkIn, refundable, lostNights);
  return [...messages, { message: NO_SHOW }];
}

function describeFreeUntil(checkIn: Day, refundable: boolean, lostNights: string): CancellationPolicyMessage[] {
  const message = `Free cancellations before ${formatHotelTime(checkIn, HOTEL_DATE_FORMAT)} ${note}`;
  if (lostNights) return [{ message: `${message} excluding non-refundable nights ${lostNights}` }];
  return refundable ? [{ message: `${message}.` }] : [];
}

function describeWindows(stay: Stay, windows: PenaltyWindow[]): CancellationPolicyMessage[] {
  const last = windows.at(-1)!;
  const close = [last.end, usualClose(stay.checkIn, last)].reduce((a, b) => (instantOf(b) > instantOf(a) ? b : a));
  return [
    ...windows.flatMap((window, i) => describeWindow(stay, window, i === 0)),
    {
      message: `The cancellation window closes on ${dateTime(close)} ${note}, at which time the booking will become fully non-refundable.`,
    },
  ];
}

function describeWindow(stay: Stay, window: PenaltyWindow, isFirst: boolean): CancellationPolicyMessage[] {
  const { lostNights, now } = stay;
  if (instantOf(window.end) <= now) return [];
  const start = instantOf(window.start) >= now ? dateTime(window.start) : 'now';
  const span = `between ${start} and ${dateTime(window.end)} ${note}`;
  const isAhead = isFirst && instantOf(window.start) > now;
  const penalty = describePenalty(stay, window);
  if (!lostNights) {
    const free = isAhead ? [{ message: `Free cancellations until ${start} ${note}.` }] : [];
    if (!penaltySize(window)) return [...free, { message: `Free cancellations ${span}.` }];
    return penalty ? [...free, { message: `Cancellations ${span} ${penalty.verb} a ${penalty.what}.` }] : free;
  }
  const lost = `Any booked nights ${lostNights} are completely non-refundable.`;
  const others = `for all nights excluding non-refundable nights ${lostNights}.`;
  const before = {
    message: `Cancellations before ${start} ${note}`,
    subMessages: [lost, `Free cancellations until ${start} ${note} ${others}`],
  };
  const more = penaltySize(window)
    ? penalty && `There will be a ${penalty.what} in addition to any nights which are non-refundable ${lostNights}.`
    : `Free cancellations ${span} ${others}`;
  return [...(isAhead ? [before] : []), { message: `Cancellations ${span}`, subMessages: more ? [lost, more] : [lost] }];
}

/** Undefined when the window doesn't give the unit of its penalty. */
function describePenalty({ nights: stayed, total }: Stay, window: PenaltyWindow) {
  const { amount, currency, percent } = window;
  const nights = Number(window.nights);
  const full = isFullCost(window, stayed, total) ? ' (the full cost of the hotel booking)' : '';
  if (amount && currency) return { verb: 'will result in', what: `${currency} ${amount}${full} penalty charge` };
  const verb = 'are subject to';
  if (nights) return { verb, what: `${nights} ${nights === 1 ? 'night' : 'nights'} penalty plus taxes and fees${full}` };
  return percent && percent !== '0' ? { verb, what: `${percent} penalty of the total booking price${full}` } : undefined;
}
