import type { Booking } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import { airlineNow } from '../../core/model/time/airline-now';
import type { HotelProperty } from '../../travel-commerce/hotels/hotel-property';

/**
 * Whether everything that is booked now can be cancelled without a fee for a day. Hotels and trips that are already booked have rules of their
 * own.
 */
export function isRiskFree(booking: Booking | null, hotel: HotelProperty | null, now = airlineNow()): boolean {
  const journey = booking?.journeys[0];
  if (hotel || !journey || booking.bookingKey || booking.recordLocator) return false;
  return DOT24hourRefund({ ...booking, info: { ...booking.info, bookedDate: new Date(now).toISOString() } }, journey, now);
}
