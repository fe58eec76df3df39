import type { LowFareEstimate } from '../../../core/model/flights/low-fares';
import type { DateLike } from '../../../core/model/time/calendar-day';
import { dayOf } from '../../../core/model/time/calendar-day';

/** One day of a strip. */
export interface FlightDay extends LowFareEstimate {
  selectable: boolean;
}

/** Whether any flights are on sale that day. */
export const isOffered = ({ available, noFlights, soldOut }: LowFareEstimate) => !!available && available > 0 && !noFlights && !soldOut;

/** The closest days with flights before and after a date. */
export const daysBeside = (days: readonly FlightDay[], date: DateLike) =>
  [
    days.findLast((day) => day.selectable && dayOf(day.date) < dayOf(date)),
    days.find((day) => day.selectable && dayOf(day.date) > dayOf(date)),
  ].filter((day) => day !== undefined);

/** Compares calendar days and ignores the time. Without a date for the other flight, any day will do. */
export function getFlightAvailability(estimates: readonly LowFareEstimate[], isOutbound: boolean, otherDate: DateLike): FlightDay[] {
  const other = dayOf(otherDate);
  const overtakes = (day: number) => (isOutbound ? day > other : day < other);
  return estimates.map((estimate) => ({ ...estimate, selectable: isOffered(estimate) && !overtakes(dayOf(estimate.date)) }));
}
