import type { Designator } from '../model/booking/booking';

/** Booked or on offer. */
interface Flown {
  segments: readonly { legs: readonly { designator: Designator }[] }[];
}

/** Every station at which a leg of the journeys begins or ends, in the order of travel and each once, then the extra ones. */
export function getStationCodesOfJourneys(journeys: readonly Flown[], extra: readonly string[] = []) {
  const legs = journeys.flatMap(({ segments }) => segments).flatMap((segment) => segment.legs);
  const codes = legs.flatMap(({ designator }) => [designator.origin, designator.destination]);
  return [...new Set([...codes, ...extra])].filter(Boolean);
}
