import type { Booking } from '../../core/model/booking/booking';
import {
  bookingHasWaitListConfirmedSegment,
  isGdsBooking,
  isGroupBooking,
  isNormalSegment,
} from '../../core/model/booking/booking-predicates';
import { SegmentType } from '../../core/model/flights/flight-status';

/** The kinds of booking that apply. Each of them limits what guests can change by themselves. */
export function bookingKinds(booking: Booking) {
  const { journeys } = booking;
  const segments = journeys.flatMap((journey) => journey.segments);
  const [out, back] = journeys.map(({ designator }) => designator);
  const isThereAndBack = !!out && !!back && out.origin === back.destination && out.destination === back.origin;
  return {
    specialBooking:
      journeys.length > 2 ||
      (journeys.length === 2 && !isThereAndBack) ||
      segments.some(({ segmentType }) => segmentType === SegmentType.Passive),
    /** Airline staff and their friends, who fly standby. */
    nonrevBooking: bookingHasWaitListConfirmedSegment(booking),
    groupBooking: isGroupBooking(booking),
    /** Another airline operates some of the flights. */
    interlineBooking: segments.some((segment) => !isNormalSegment(segment)),
    gdsBooking: isGdsBooking(booking),
  };
}

/** Whether the guests still owe the price to their travel agency. If the app sold them anything now, it would charge that price, too. */
export const isWithAgency = ({ booking, gdsBooking }: { booking: Booking; gdsBooking: boolean }) =>
  gdsBooking && (booking.breakdown?.balanceDue ?? 0) > 0;
