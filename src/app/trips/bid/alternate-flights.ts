import type { AvailabilityJourney } from '../../core/model/flights/availability';
import { getTimeVariant } from '../../core/model/flights/journey-times';
import { airlineNow } from '../../core/model/time/airline-now';
import { dateOf } from '../../core/model/time/calendar-day';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';

/** A flight that guests of an oversold one may take instead. */
export type AlternateJourney = Omit<AvailabilityJourney, 'fares'>;

/** Contains the flights of each day, listed by the pair of stations between which they fly. */
export interface AlternateResult {
  trips?: { journeysAvailableByMarket?: Partial<Record<string, AlternateJourney[] | null>> | null }[] | null;
}

const leavesAt = ({ designator, segments }: AlternateJourney) =>
  Date.parse(localTimeToUtc(designator.departure, getTimeVariant(segments[0]?.legs[0], true)));

/** The flights that can still be taken, in the airline's order, without the current one and those that have left. */
export function alternateJourneys(results: readonly AlternateResult[] | null | undefined, givenUp: readonly unknown[], now = airlineNow()) {
  return (results?.[0]?.trips ?? [])
    .flatMap(({ journeysAvailableByMarket }) => Object.values(journeysAvailableByMarket ?? {})[0] ?? [])
    .filter((journey) => !givenUp.includes(journey.journeyKey) && leavesAt(journey) > now);
}

/** Groups the flights by day. On the current flight's day, each departure time is a group of its own. */
export function alternateFlightsByDate(journeys: readonly AlternateJourney[], currentDeparture: string): [string, AlternateJourney[]][] {
  const groups = new Map<string, AlternateJourney[]>();
  for (const journey of journeys) {
    const departure = journey.designator.departure || '';
    const key = dateOf(departure) === dateOf(currentDeparture) ? departure : dateOf(departure);
    groups.set(key, [...(groups.get(key) ?? []), journey]);
  }
  return [...groups].sort(([a], [b]) => (a < b ? -1 : 1));
}
