/** A session that was just begun or prolonged has more time left than this. */
const LEAST_MILLIS = 10 * 60_000;

/**
 * When a session ends that the airline has just begun or prolonged, by the phone's own clock. On a phone that is ahead it would seem to be
 * over, or about to be, and each new one as well: nobody could buy a flight there, and the airline would be asked without an end.
 */
export function endByOwnClock(expires: string): string {
  const least = Date.now() + LEAST_MILLIS;
  return Date.parse(expires) < least ? new Date(least).toISOString() : expires;
}
