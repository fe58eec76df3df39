import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { dateOf } from '../../core/model/time/calendar-day';
import { AddOnType } from '../../core/model/wire-enums';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';

/** Whether a flight now leaves on another day than booked, in the station's local time. */
export function isSignificantChange({ flightChanges, relevantFlightStatusResults }: ChangedFlightInfo): boolean {
  const segments = relevantFlightStatusResults.flatMap(({ journey }) => journey.segments);
  return flightChanges.some(({ flightReference, oldDepartureDate }) => {
    const now = segments.find((segment) => segment.flightReference === flightReference)?.designator.departure;
    return !!now && !!oldDepartureDate && dateOf(now) !== dateOf(oldDepartureDate);
  });
}

export const carOf = ({ addOns }: ChangedFlightInfo) => findActiveBookingAddOn(addOns, AddOnType.Car);

/** Whether accepting the change cancels the booking's rental car. A schedule change does so only if the flight moves to another day. */
export const cancelsCar = (info: ChangedFlightInfo) =>
  !!carOf(info) && (info.selfServableReason !== SelfServableReason.ScheduleChanged || isSignificantChange(info));
