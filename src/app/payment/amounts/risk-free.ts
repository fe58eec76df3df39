import type { Booking } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import { airlineNow } from '../../core/model/time/airline-now';

/** Whether a trip that is booked now can be cancelled without a fee for a day. Trips that are already booked have rules of their own. */
export function isRiskFree(booking: Booking | null, now = airlineNow()): boolean {
  const journey = booking?.journeys[0];
  if (!journey || booking.bookingKey || booking.recordLocator) return false;
  return DOT24hourRefund({ ...booking, info: { ...booking.info, bookedDate: new Date(now).toISOString() } }, journey, now);
}
