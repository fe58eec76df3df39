import type { Booking, Journey } from '../../core/model/booking/booking';
import { isFederalGovernmentJourney } from '../../core/model/booking/booking-predicates';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import { getSsrs } from '../../core/requests/booked-ssrs';

/** Whether a flight is refunded in full whoever cancels it, because that was bought with it or the booking is new. */
export const staysRefundable = (booking: Booking, { journeyKey }: Journey) =>
  getSsrs(booking, { journeyKeys: [journeyKey], ssrCodes: [SsrCode.RefundableToOriginalFormOfPayment] }).length > 0 ||
  booking.journeys.some((journey) => isFederalGovernmentJourney(journey)) ||
  DOT24hourRefund(booking, booking.journeys[0]!);
