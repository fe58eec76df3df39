import type { Availability, AvailabilityJourney } from './availability';

/** A copy of the availability, with the journeys of each direction in the order that travellers prefer. */
export function sortAvailabilityByStops(availability: Availability): Availability {
  const sorted = structuredClone(availability);
  for (const { trips } of sorted.results ?? []) sortJourneys(trips[0]?.journeysAvailableByMarket.journey ?? []);
  return sorted;
}

/** Fewest stops first; with one stop, staying on board before changing planes; then by departure. Sorts in place. */
export const sortJourneys = (journeys: AvailabilityJourney[]) =>
  journeys.sort((a, b) => {
    const [stopsOfA, stopsOfB] = [a.stops ?? Infinity, b.stops ?? Infinity];
    if (stopsOfA !== stopsOfB) return stopsOfA - stopsOfB;
    const staysOnBoard = stopsOfA === 1 ? legsOnFirstPlane(b) - legsOnFirstPlane(a) : 0;
    return staysOnBoard || Date.parse(a.designator.departure) - Date.parse(b.designator.departure);
  });

const legsOnFirstPlane = ({ segments }: AvailabilityJourney) => segments[0]?.legs.length ?? 0;
