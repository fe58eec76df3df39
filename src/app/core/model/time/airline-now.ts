import { readSession, removeSession, writeSession } from '../../../platform/storage/session-storage';
import type { DateLike } from './calendar-day';
import { dayOf } from './calendar-day';
import { MINUTE } from './time-lengths';

const KEY = 'airlineAhead';

/** Answers may be slow, and smaller differences don't matter to anybody. */
const LEAST_DIFFERENCE = 15 * MINUTE;

/** The time by the airline's clock, in milliseconds. Decides what is possible before a flight, whatever the phone's clock says. */
export const airlineNow = () => Date.now() + (readSession<number>(KEY) ?? 0);

/** Whether a day is over on another day, or today if none is given. A passport, for example, is still valid on its last day. */
export const isDayOver = (day: DateLike, on?: DateLike) => dayOf(day) < (dayOf(on) || dayOf(new Date(airlineNow())));

/** Compares the phone's clock with the airline's. The tab remembers the difference, because a reload may not reveal it again. */
export function compareClocks(airlineTime: number) {
  const ahead = airlineTime - Date.now();
  if (Math.abs(ahead) >= LEAST_DIFFERENCE) writeSession(KEY, ahead);
  else removeSession(KEY);
}
