import { AddOnType } from '../../core/model/wire-enums';
import { findActiveBookingAddOn } from '../../travel-commerce/cars/car-items';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';

const dayOf = (time: string) => time.slice(0, 'YYYY-MM-DD'.length);

/** Whether a flight leaves on another day than it was booked for, by the station's own clock. */
export function isSignificantChange({ flightChanges, relevantFlightStatusResults }: ChangedFlightInfo): boolean {
  const segments = relevantFlightStatusResults.flatMap(({ journey }) => journey.segments);
  return flightChanges.some(({ flightReference, oldDepartureDate }) => {
    const now = segments.find((segment) => segment.flightReference === flightReference)?.designator.departure;
    return !!now && !!oldDepartureDate && dayOf(now) !== dayOf(oldDepartureDate);
  });
}

export const carOf = ({ addOns }: ChangedFlightInfo) => findActiveBookingAddOn(addOns, AddOnType.Car);

/** Whether the booking's rental car can't stay as it is once the change is accepted: on another day it would wait in vain. */
export const cancelsCar = (info: ChangedFlightInfo) =>
  !!carOf(info) && (info.selfServableReason !== SelfServableReason.ScheduleChanged || isSignificantChange(info));
