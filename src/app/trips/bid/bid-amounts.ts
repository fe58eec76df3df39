import type { Booking } from '../../core/model/booking/booking';
import { calculateJourneyTotal, calculateSegmentTotal } from '../../core/model/money/booking-totals';
import type { GivenUpFlight } from './given-up-flight';
import { isJourney } from './given-up-flight';

/** Nobody gives a seat away. */
export const LOWEST_BID = 1;

/** What each guest has paid for the flight, without seats, bags and extras. */
export function baseBid(booking: Booking, flight: GivenUpFlight | undefined) {
  const total = isJourney(flight) ? calculateJourneyTotal(flight, booking, true) : calculateSegmentTotal(flight, booking, true);
  return total / booking.passengers.length;
}

/** From whole cents, or 100 × 1.1 would be more than 110. */
const upToFullTens = (amount: number) => Math.ceil(Math.round(amount * 100) / 1000) * 10;

/** What each guest is offered, in full tens of dollars. */
export const compensationOptions = (base: number, multipliers: readonly number[]) =>
  multipliers.map((multiplier) => upToFullTens(base * multiplier)).filter((amount) => amount >= LOWEST_BID);
