import type { Booking } from '../../../core/model/booking/booking';
import { Flows } from '../../../core/model/booking/booking-codes';
import type { Maybe } from '../../../core/model/maybe';

const keysOf = (booking: Maybe<Booking>) => (booking?.journeys ?? []).map(({ journeyKey }) => journeyKey);

/**
 * The journeys for which pets are chosen, and the committed journeys they are compared with. In a flight change these are the new journeys
 * and the ones they replace.
 */
export function getPetcScope(flow: Flows, booking: Booking, committed: Maybe<Booking>, journeyKey?: Maybe<string>) {
  const [now, paid] = [keysOf(booking), keysOf(committed)];
  const edited = (key: string) => key === journeyKey;
  if (flow === Flows.ModifyBooking) return { journeyKeys: now.filter(edited), committedKeys: paid.filter(edited) };
  if (flow !== Flows.AdjustJourney) return { journeyKeys: now, committedKeys: paid };
  return { journeyKeys: now.filter((key) => !paid.includes(key)), committedKeys: paid.filter((key) => !now.includes(key)) };
}
