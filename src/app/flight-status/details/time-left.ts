import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { getTimeVariant } from '../../core/model/flights/journey-times';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';

const count = (number: number, unit: string) => (number >= 1 ? `${number} ${unit}${number === 1 ? '' : 's'}` : '');

/** The time left, such as "2 hours and 5 minutes remain"; empty in the last minute. */
export function timeLeft(milliseconds: number) {
  const minutes = Math.trunc(milliseconds / 60_000);
  const text = [count(Math.trunc(minutes / 60), 'hour'), count(minutes % 60, 'minute')].filter(Boolean).join(' and ');
  return text && `${text} remain${minutes === 1 || minutes === 60 ? 's' : ''}`;
}

/** The flight's duration before it leaves, the time left while it is under way, and nothing once it has arrived. */
export function flightTime(result: FlightStatusResult, now: number) {
  const legs = result.journey.segments[0]?.legs ?? [];
  const [first, last] = [legs[0], legs.at(-1)];
  if (!first || !last) return '';
  if (!result.actualDepartureDateTimes[first.legKey]) return getFlightDurationFromJourney(result.journey, true, result);
  if (result.actualArrivalDateTimes[last.legKey]) return '';
  const arrival = localTimeToUtc(result.arrivalDisplayTimes[last.legKey]?.time, getTimeVariant(last, false));
  return timeLeft(Date.parse(arrival) - now);
}
