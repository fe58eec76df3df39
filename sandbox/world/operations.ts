import { clock } from './clock';
import { fatesOnTheDay } from './special-cases';
import { DAY, MINUTE } from './time';
import type { Flight, Leg } from './timetable';

/** What the day of travel makes of a leg. Moments in milliseconds; what has not happened yet is missing. */
export interface Operation {
  cancelled: boolean;
  /** Minutes late, or early when below 0. */
  departureDelay: number;
  arrivalDelay: number;
  offBlock?: number;
  airborne?: number;
  touchDown?: number;
  onBlock?: number;
}

/** Nothing is known of how a flight goes until a day before it. */
export const isNear = (leg: Leg, now: number) => leg.departure < now + DAY;

/** What is bound to happen to a flight on the day, if not all goes well. */
export const fateOf = ({ number }: Flight) => fatesOnTheDay.find(({ numbersEndingIn }) => numbersEndingIn.includes(number.slice(-2)));

/** Legs that were sold and aren't flown any more. Every airline of this process has the same timetable. */
const dropped = new Set<string>();

/** Takes a leg out of the timetable long before its day. */
export const drop = ({ key }: Leg) => void dropped.add(key);

export const isCancelled = (leg: Leg, now: number) => dropped.has(leg.key) || (isNear(leg, now) && !!fateOf(leg.flight)?.cancelled);

/** How a leg goes, as known at a moment. */
export function operationOf(leg: Leg, now = clock.now()): Operation {
  if (isCancelled(leg, now)) return { cancelled: true, departureDelay: 0, arrivalDelay: 0 };
  const [departureDelay, arrivalDelay] = (isNear(leg, now) && fateOf(leg.flight)?.minutesLate) || [0, 0];
  const off = leg.departure + departureDelay * MINUTE;
  const on = leg.arrival + arrivalDelay * MINUTE;
  const steps = { offBlock: off, airborne: off + 14 * MINUTE, touchDown: on - 7 * MINUTE, onBlock: on };
  return { cancelled: false, departureDelay, arrivalDelay, ...Object.fromEntries(Object.entries(steps).filter(([, at]) => at <= now)) };
}
