import { readSession, removeSession, writeSession } from '../../../platform/storage/session-storage';
import { MINUTE } from './time-lengths';

const KEY = 'airlineAhead';

/** Answers may be slow, and smaller differences don't matter to anybody. */
const LEAST_DIFFERENCE = 15 * MINUTE;

/** The time by the airline's clock, in milliseconds. Decides what is possible before a flight, whatever the phone's clock says. */
export const airlineNow = () => Date.now() + (readSession<number>(KEY) ?? 0);

/** Compares the phone's clock with the airline's. The tab remembers the difference, because a reload may not reveal it again. */
export function compareClocks(airlineTime: number) {
  const ahead = airlineTime - Date.now();
  if (Math.abs(ahead) >= LEAST_DIFFERENCE) writeSession(KEY, ahead);
  else removeSession(KEY);
}
