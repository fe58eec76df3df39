import { clock } from './clock';
import { fatesOnTheDay } from './special-cases';
import { DAY, MINUTE } from './time';
import type { Flight, Leg } from './timetable';

/** How a leg runs on the day. Moments are in milliseconds, and missing as long as they are in the future. */
export interface Operation {
  cancelled: boolean;
  /** In minutes, negative if it is early. */
  departureDelay: number;
  arrivalDelay: number;
  offBlock?: number;
  airborne?: number;
  touchDown?: number;
  onBlock?: number;
}

/** How a flight runs is known only from a day before it. */
export const isNear = (leg: Leg, now: number) => leg.departure < now + DAY;

/** The fate of a flight on the day, if it doesn't run as planned. */
export const fateOf = ({ number }: Flight) => fatesOnTheDay.find(({ numbersEndingIn }) => numbersEndingIn.includes(number.slice(-2)));

/** Legs that were sold but are no longer flown. All airlines in this process share one timetable. */
const dropped = new Set<string>();

/** Takes a leg out of the timetable long before its day. */
export const drop = ({ key }: Leg) => void dropped.add(key);

export const isCancelled = (leg: Leg, now: number) => dropped.has(leg.key) || (isNear(leg, now) && !!fateOf(leg.flight)?.cancelled);

/** How a leg runs, as far as it is known at a moment. */
export function operationOf(leg: Leg, now = clock.now()): Operation {
  if (isCancelled(leg, now)) return { cancelled: true, departureDelay: 0, arrivalDelay: 0 };
  const [departureDelay, arrivalDelay] = (isNear(leg, now) && fateOf(leg.flight)?.minutesLate) || [0, 0];
  const off = leg.departure + departureDelay * MINUTE;
  const on = leg.arrival + arrivalDelay * MINUTE;
  const steps = { offBlock: off, airborne: off + 14 * MINUTE, touchDown: on - 7 * MINUTE, onBlock: on };
  return { cancelled: false, departureDelay, arrivalDelay, ...Object.fromEntries(Object.entries(steps).filter(([, at]) => at <= now)) };
}

/** Whether a leg has landed, however late or early. A cancelled leg is over when it should have landed. */
export const isOver = (leg: Leg, now: number) => leg.arrival + operationOf(leg, now).arrivalDelay * MINUTE <= now;
