import type { Maybe } from '../maybe';
import type { Booking, Journey } from './booking';

const isBetweenSameStations = (a: Journey, b: Journey) =>
  a.designator.origin === b.designator.origin && a.designator.destination === b.designator.destination;

/**
 * The journey of an earlier version of the booking that this one continues. Guests keep what they have paid for on it, even if it is another
 * flight now. The journey's position decides, because its key contains flight numbers and times, so that it changes with each of them. Only
 * when a journey has been removed, the others have moved up.
 */
export function continuedJourney(journey: Journey, { journeys }: Booking, earlier: Maybe<Booking>): Journey | undefined {
  const before = earlier?.journeys ?? [];
  if (before.length === journeys.length) return before[journeys.findIndex(({ journeyKey }) => journeyKey === journey.journeyKey)];
  return before.find(({ journeyKey }) => journeyKey === journey.journeyKey) ?? before.find((each) => isBetweenSameStations(each, journey));
}
