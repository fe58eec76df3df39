import type { Booking } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';

/** Whether the booking has a No Flex fare that is only partly refunded, as a credit. A booking less than a day old is refunded in full. */
export const shouldRefundPartially = (booking: Booking) =>
  booking.journeys.some(({ segments }) =>
    segments.some(({ fares }) => fares?.some(({ productClass }) => productClass === ProductClass.NO)),
  ) && !DOT24hourRefund(booking, booking.journeys[0]!);
