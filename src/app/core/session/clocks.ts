// The five clocks of a session. The airline ends one twenty minutes after its last use, and the app renews it unnoticed:
//
//   WARNING   MARGIN   the airline's own end, which each renewal moves on
//   ───┬─────────┬─────────┬──▶
//    renew      over      gone
//
// The time to buy runs beside them, over all renewals. Where the phone's clock is ahead, the airline's end is none: then the least time counts.

/** A session counts as over this long before the airline ends it. */
export const MARGIN = 120_000;

/** The app asks for more time this long before a session counts as over, unless the settings say otherwise. */
export const WARNING = 300_000;

/** How long a trip may be in hand before it has to be bought, in minutes. */
export const MINUTES_TO_BUY = 30;

/** A session that was just begun or prolonged has more time left than this. */
const LEAST_TIME = 10 * 60_000;

/** How long a login may keep a session from being used. */
export const LOGIN_LIMIT = 30_000;

/**
 * When a session ends that the airline has just begun or prolonged, by the phone's own clock. On a phone that is ahead it would seem to be
 * over, or about to be, and each new one as well: nobody could buy a flight there, and the airline would be asked without an end.
 */
export function endByOwnClock(expires: string): string {
  const least = Date.now() + LEAST_TIME;
  return Date.parse(expires) < least ? new Date(least).toISOString() : expires;
}
