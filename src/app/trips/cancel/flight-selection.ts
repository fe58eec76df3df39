import type { Journey } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';

/** One flight of the trip, as far as the choice of what is cancelled goes. */
export interface SelectableFlight {
  isNoFlex: boolean;
  /** One that has left, or is about to, can't be given back. */
  isAdjustable: boolean;
  isSelected: boolean;
}

export const isNoFlexJourney = ({ segments }: Journey) => segments[0]?.fares?.[0]?.productClass === ProductClass.NO;

/** The flights after a press on one of them, or why it can't be. Fares without flexibility are only given up together. */
export function selectFlight(flights: readonly SelectableFlight[], pressed: number): readonly SelectableFlight[] | string {
  const flight = flights[pressed];
  if (!flight?.isAdjustable) return flights;
  const others = flights.filter((each) => each !== flight && each.isSelected);
  if (others.some(({ isNoFlex }) => isNoFlex)) return 'If you have a NoFlex Fare, you need to cancel your whole flight';
  const isSelected = !flight.isSelected;
  if (flight.isNoFlex) return flights.map((each) => ({ ...each, isSelected: isSelected && each.isAdjustable }));
  if (!isSelected && !others.length) return 'At least one flight must be selected.';
  return flights.map((each) => (each === flight ? { ...each, isSelected } : each));
}
