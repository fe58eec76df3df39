import type { AddOn, Booking } from '../../core/model/booking/booking';
import { hasFirstJourneyFlown } from '../../core/model/booking/booking-predicates';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { AddOnType } from '../../core/model/wire-enums';
import { findActiveBookingAddOn } from './car-items';

/** Whether the first flight leaves too soon to cancel the booking's car. `status` tells whether the flight leaves later than booked. */
export const isTooLateToCancelCar = (booking: Booking, status: KnownStatus) =>
  hasFirstJourneyFlown(booking) || booking.journeys.slice(0, 1).some((first) => !getEditJourneyInfo(first, status).canEdit);

/** The booking's car, if it can still be cancelled. `isForced` ignores the time, because the first flight itself is given up. */
export function findCancelEligibleCar(booking: Booking, status: KnownStatus, isForced = false): AddOn | undefined {
  return isForced || !isTooLateToCancelCar(booking, status) ? findActiveBookingAddOn(booking.addOns, AddOnType.Car) : undefined;
}
