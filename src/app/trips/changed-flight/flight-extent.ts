import type { FlightStatusResult, ScheduleChange } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { formatDelayDuration, minutesOffSchedule } from '../../flight-status/status-card/badge-info';

const DAY = 24 * 60;

/** By how much a journey misses its schedule, such as "3h later". Empty if it doesn't, or if it was cancelled. */
export function flightExtent(result: FlightStatusResult | undefined, changes: readonly ScheduleChange[]) {
  if (!result) return '';
  const { journey, statusPacks } = result;
  if (statusPacks[journey.journeyKey]?.status === FlightStatus.Change) {
    const minutes = minutesMoved(result, changes);
    return minutes ? `${inWords(Math.abs(minutes))} ${minutes > 0 ? 'later' : 'earlier'}` : '';
  }
  const minutes = minutesOffSchedule(result, journey.journeyKey);
  return minutes ? inWords(minutes) : '';
}

/** By how much the first changed flight leaves later than it was booked. */
function minutesMoved({ journey }: FlightStatusResult, changes: readonly ScheduleChange[]) {
  const inUtc = (time: string) => Date.parse(`${time.replaceAll('Z', '')}Z`);
  for (const { flightReference, designator } of journey.segments) {
    const before = changes.find((change) => change.flightReference === flightReference)?.oldDepartureDate;
    if (before) return (inUtc(designator.departure) - inUtc(before)) / 60_000;
  }
  return 0;
}

function inWords(minutes: number) {
  const days = Math.round(minutes / DAY);
  if (minutes >= DAY) return `${days} ${days === 1 ? 'day' : 'days'}`;
  return minutes < 60 ? `${minutes} ${minutes === 1 ? 'minute' : 'minutes'}` : formatDelayDuration(minutes);
}
