import type { Journey } from '../../core/model/booking/booking';
import { ProductClass } from '../../core/model/booking/booking-codes';

/** What the selection needs to know about a flight of the trip. */
export interface SelectableFlight {
  isNoFlex: boolean;
  /** False for a flight that has left or is about to, or that may be free to change. */
  isAdjustable: boolean;
  isSelected: boolean;
}

export const isNoFlexJourney = ({ segments }: Journey) => segments[0]?.fares?.[0]?.productClass === ProductClass.NO;

/**
 * The selection after the traveller has pressed a flight, or the reason why it can't change. No Flex fares can only be cancelled together.
 */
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
