import type { Booking } from '../../core/model/booking/booking';
import { calculateJourneyTotal, calculateSegmentTotal } from '../../core/model/money/booking-totals';
import type { GivenUpFlight } from './given-up-flight';
import { isJourney } from './given-up-flight';

/** Guests can't give up a seat for nothing. */
export const LOWEST_BID = 1;

/** The price that each guest has paid for the flight, without seats, bags and extras. */
export function baseBid(booking: Booking, flight: GivenUpFlight | undefined) {
  const total = isJourney(flight) ? calculateJourneyTotal(flight, booking, true) : calculateSegmentTotal(flight, booking, true);
  return total / booking.passengers.length;
}

/** Rounds to whole cents first, because 100 × 1.1 is slightly more than 110 in floating point. */
const upToFullTens = (amount: number) => Math.ceil(Math.round(amount * 100) / 1000) * 10;

/** The amounts offered to each guest, rounded up to full tens of dollars. */
export const compensationOptions = (base: number, multipliers: readonly number[]) =>
  multipliers.map((multiplier) => upToFullTens(base * multiplier)).filter((amount) => amount >= LOWEST_BID);
