/*
 * Checks the order of offered journeys, and that missing lists are tolerated.
 */
import type { Availability, AvailabilityJourney } from './availability';
import { sortAvailabilityByStops, sortJourneys } from './journey-order';
import { journeysOf } from './offered-journeys';

it('treats a missing list as a day without flights', () => {
  // Covers two gaps: a trip whose journey list is null, and a direction without any trip.
  const found = { results: [{ trips: [{ journeysAvailableByMarket: { journey: null } }] }, { trips: [] }] } as unknown as Availability;
  expect(journeysOf(sortAvailabilityByStops(found))).toEqual([]);
});

it('sorts nonstop flights first, then through flights, then connections, each by departure', () => {
  // Sorting reads only the number of legs, so empty array slots are enough.
  const journey = (journeyKey: string, stops: number | undefined, legs: number, hour: string) =>
    ({
      journeyKey,
      stops,
      designator: { departure: `2027-03-01T${hour}:00:00` },
      segments: [{ legs: Array(legs) }],
    }) as unknown as AvailabilityJourney;
  // Departure decides last: 'unknown' leaves earliest but counts as having infinitely many stops,
  // and 'change early' at 06:00 follows the through flights because its first segment has one leg
  // instead of two.
  const sorted = sortJourneys([
    journey('unknown', undefined, 1, '05'),
    journey('change early', 1, 1, '06'),
    journey('through late', 1, 2, '20'),
    journey('nonstop late', 0, 1, '21'),
    journey('through early', 1, 2, '19'),
    journey('nonstop early', 0, 1, '07'),
  ]);
  expect(sorted.map(({ journeyKey }) => journeyKey)).toEqual([
    'nonstop early',
    'nonstop late',
    'through early',
    'through late',
    'change early',
    'unknown',
  ]);
});
