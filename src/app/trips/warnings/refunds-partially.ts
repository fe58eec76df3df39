import type { Booking } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';

/** Whether a No Flex fare gives back only a part, as a credit: all but the bookings that are less than a day old. */
export const shouldRefundPartially = (booking: Booking) =>
  booking.journeys.some(({ segments }) =>
    segments.some(({ fares }) => fares?.some(({ productClass }) => productClass === ProductClass.NO)),
  ) && !DOT24hourRefund(booking, booking.journeys[0]!);
