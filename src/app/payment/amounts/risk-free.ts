import type { Booking } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';

/** Whether a trip that is booked now could be given back for a day. What is booked already tells its own rules. */
export function isRiskFree(booking: Booking | null, now = Date.now()): boolean {
  const journey = booking?.journeys[0];
  if (!journey || booking.bookingKey || booking.recordLocator) return false;
  return DOT24hourRefund({ ...booking, info: { ...booking.info, bookedDate: new Date(now).toISOString() } }, journey, now);
}
