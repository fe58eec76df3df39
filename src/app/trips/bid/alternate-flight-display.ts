import { THRU_STOP_TERM } from '../../core/config/shared-texts';
import { getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import type { AlternateJourney } from './alternate-flights';

/** A station or a stop on the line of a flight. */
export interface LineStop {
  primary: string;
  /** In small below it. */
  secondary: string;
}

export function lineBreakdown(journey: AlternateJourney): LineStop[] {
  const layovers = getLayoverTimesFromJourney(journey, true);
  const between = journey.segments.flatMap(({ segmentKey, designator, legs }, i) => [
    ...legs.slice(0, -1).map((leg) => ({ primary: THRU_STOP_TERM, secondary: leg.designator.destination })),
    ...(i < journey.segments.length - 1 ? [{ primary: designator.destination, secondary: layovers[segmentKey] ?? '' }] : []),
  ]);
  const { origin, destination } = journey.designator;
  return [{ primary: origin, secondary: '' }, ...between, { primary: destination, secondary: '' }];
}

const UNITS = [
  ['day', 24 * 60],
  ['hour', 60],
  ['minute', 1],
] as const;

/** How far a departure lies from the one that is given up, in the largest whole unit. */
export function distanceFromCurrentFlight(newDeparture: string, currentDeparture: string) {
  // By the clock of the station that both leave from, whichever clock the device has.
  const minutes = (Date.parse(localTimeToUtc(newDeparture)) - Date.parse(localTimeToUtc(currentDeparture))) / 60_000;
  if (Number.isNaN(minutes)) return '';
  for (const [unit, length] of UNITS) {
    const count = Math.trunc(Math.abs(minutes) / length);
    if (count) return `${count} ${unit}${count === 1 ? '' : 's'} ${minutes > 0 ? 'after' : 'before'} current flight`;
  }
  return 'Same time as current flight';
}
