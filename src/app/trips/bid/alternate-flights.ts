import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { getTimeVariant } from '../../core/model/flights/journey-times';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';

/** A flight that guests of an oversold one may take instead. */
export type AlternateJourney = Omit<AvailabilityJourney, 'fares'>;

/** The flights of each day stand under the stations between which they fly. */
export interface AlternateResult {
  trips?: { journeysAvailableByMarket?: Partial<Record<string, AlternateJourney[] | null>> | null }[] | null;
}

const leavesAt = ({ designator, segments }: AlternateJourney) =>
  Date.parse(localTimeToUtc(designator.departure, getTimeVariant(segments[0]?.legs[0], true)));

/** What can still be taken, in the airline's order: neither the flight that is given up nor one that has left. */
export function alternateJourneys(results: readonly AlternateResult[] | null | undefined, givenUp: readonly unknown[], now = Date.now()) {
  return (results?.[0]?.trips ?? [])
    .flatMap(({ journeysAvailableByMarket }) => Object.values(journeysAvailableByMarket ?? {})[0] ?? [])
    .filter((journey) => !givenUp.includes(journey.journeyKey) && leavesAt(journey) > now);
}

const dayOf = (time: string) => time.split('T')[0]!;

/** By day; on the day of the flight that is given up, each departure stands for itself. */
export function alternateFlightsByDate(journeys: readonly AlternateJourney[], currentDeparture: string): [string, AlternateJourney[]][] {
  const groups = new Map<string, AlternateJourney[]>();
  for (const journey of journeys) {
    const departure = journey.designator.departure || '';
    const key = dayOf(departure) === dayOf(currentDeparture) ? departure : dayOf(departure);
    groups.set(key, [...(groups.get(key) ?? []), journey]);
  }
  return [...groups].sort(([a], [b]) => (a < b ? -1 : 1));
}
