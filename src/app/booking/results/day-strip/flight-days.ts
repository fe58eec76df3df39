import type { DateLike } from '../../../core/model/calendar-day';
import { dayOf } from '../../../core/model/calendar-day';
import type { LowFareEstimate } from '../../../core/model/low-fares';

/** One day of a strip. */
export interface FlightDay extends LowFareEstimate {
  selected: boolean;
  selectable: boolean;
}

/** Whether anything is sold on the day at all. */
export const isOffered = ({ available, noFlights, soldOut }: LowFareEstimate) => !!available && available > 0 && !noFlights && !soldOut;

/** Days are days of the calendar: whatever time stands behind them is left aside. Without a day for the other way any will do. */
export function getFlightAvailability(
  estimates: readonly LowFareEstimate[],
  { isOutbound, selectedDate, otherDate }: { isOutbound: boolean; selectedDate: DateLike; otherDate: DateLike },
): FlightDay[] {
  const [selected, other] = [dayOf(selectedDate), dayOf(otherDate)];
  const overtakes = (day: number) => (isOutbound ? day > other : day < other);
  return estimates.map((estimate) => {
    const day = dayOf(estimate.date);
    return { ...estimate, selected: day === selected, selectable: isOffered(estimate) && !overtakes(day) };
  });
}
