import type { Booking } from '../../core/model/booking/booking';
import type { Maybe } from '../../core/model/maybe';

/** For each journey of the committed booking, whether it has been replaced. */
export const replacedJourneyFlags = (booking: Maybe<Booking>, committed: Maybe<Booking>): boolean[] =>
  (committed?.journeys ?? []).map(({ journeyKey }) => !booking?.journeys.some((journey) => journey.journeyKey === journeyKey));

export function flightChangeHeading(replaced: readonly boolean[]): string {
  if (replaced.every(Boolean)) return 'FLIGHT CHANGES';
  return replaced[0] ? 'OUTBOUND FLIGHT CHANGE' : 'RETURN FLIGHT CHANGE';
}
