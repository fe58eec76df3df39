import { THRU_STOP_TERM } from '../../core/config/shared-texts';
import { getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import type { AlternateJourney } from './alternate-flights';

/** A station or stop on the line that represents a flight. */
export interface LineStop {
  primary: string;
  /** Smaller text below. */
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

/** The time between a departure and the current flight's, in the largest whole unit. */
export function distanceFromCurrentFlight(newDeparture: string, currentDeparture: string) {
  // Both flights leave from the same station, so its local time is compared, whatever the device's time zone is.
  const minutes = (Date.parse(localTimeToUtc(newDeparture)) - Date.parse(localTimeToUtc(currentDeparture))) / 60_000;
  if (Number.isNaN(minutes)) return '';
  for (const [unit, length] of UNITS) {
    const count = Math.trunc(Math.abs(minutes) / length);
    if (count) return `${count} ${unit}${count === 1 ? '' : 's'} ${minutes > 0 ? 'after' : 'before'} current flight`;
  }
  return 'Same time as current flight';
}
