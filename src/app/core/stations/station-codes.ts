import type { Designator } from '../model/booking/booking';

/** Booked or on offer. */
interface Flown {
  segments: readonly { legs: readonly { designator: Designator }[] }[];
}

/** Every station where a leg of the journeys starts or ends, in travel order and without duplicates, followed by the extra ones. */
export function getStationCodesOfJourneys(journeys: readonly Flown[], extra: readonly string[] = []) {
  const legs = journeys.flatMap(({ segments }) => segments).flatMap((segment) => segment.legs);
  const codes = legs.flatMap(({ designator }) => [designator.origin, designator.destination]);
  return [...new Set([...codes, ...extra])].filter(Boolean);
}
