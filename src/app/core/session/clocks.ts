import { compareClocks } from '../model/time/airline-now';

// The time limits of a session. The airline ends a session twenty minutes after its last use, and the app prolongs it in the background:
//
//   WARNING   MARGIN   the airline's own end, which moves with each renewal
//   ───┬─────────┬─────────┬──▶
//    renew    expired    gone
//
// The time to buy a trip runs separately and isn't extended by renewals. If the phone's clock is wrong, the airline's end can't be used:
// LEAST_TIME counts instead if the clock is ahead, and SESSION_LENGTH if it is behind.

/** How long a session lasts that has just begun or been prolonged. */
const SESSION_LENGTH = 20 * 60_000;

/** A session counts as expired this long before the airline ends it. */
export const MARGIN = 120_000;

/** The app prolongs a session this long before it counts as expired, unless the settings say otherwise. */
export const WARNING = 300_000;

/** How long the traveller has to buy a trip, in minutes. */
export const MINUTES_TO_BUY = 30;

/** A session that has just begun or been prolonged has at least this much time left. */
const LEAST_TIME = 10 * 60_000;

/** How long a session may wait for a login. */
export const LOGIN_LIMIT = 30_000;

/**
 * When a session that has just begun or been prolonged ends, by the phone's own clock. If that clock is ahead, every new session would seem
 * to have expired: nobody could buy a flight, and the app would request sessions endlessly. If it is behind, the app would prolong the
 * session too late, and the traveller would lose the trip. The end also reveals the airline's time.
 */
export function endByOwnClock(expires: string): string {
  const end = Date.parse(expires);
  compareClocks(end - SESSION_LENGTH);
  const now = Date.now();
  const own = Math.min(Math.max(end, now + LEAST_TIME), now + SESSION_LENGTH);
  return isNaN(own) ? expires : new Date(own).toISOString();
}
