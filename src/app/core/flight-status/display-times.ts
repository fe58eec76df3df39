import type { DisplayGate, DisplayTime, OperationDetails } from '../model/flights/flight-status';
import { localTimeToUtc } from '../model/time/local-time-to-utc';

type Text = string | null | undefined;

/** The best time known, moved by some minutes, still on the station's own clock; empty without any. */
export function getDisplayTime(actual: Text, estimated: Text, scheduled: Text, offset = 0): DisplayTime {
  const type = actual ? 'Actual' : estimated ? 'Estimated' : 'Scheduled';
  const time = actual || estimated || scheduled;
  // Counted as if the station stood at UTC: there no hour is skipped.
  return { type, time: localTimeToUtc(time, -offset).slice(0, 'YYYY-MM-DDTHH:mm:ss'.length) };
}

export const getDisplayGate = (actual: Text, estimated: Text): DisplayGate =>
  actual ? { type: 'Actual', gate: actual } : { type: 'Estimated', gate: estimated || 'TBD' };

/** By how many whole minutes the best time known misses the schedule; below 0 it is early. */
export function getMinuteDifference(actual: Text, estimated: Text, scheduled: Text) {
  const difference = Date.parse(localTimeToUtc(actual || estimated)) - Date.parse(localTimeToUtc(scheduled));
  return Math.trunc(difference / 60_000) || 0;
}

/** How far a flight has come; nothing before it leaves. */
export function getFlightStatusDescription(details: OperationDetails | null | undefined) {
  const times = details?.tripOperationTimes;
  if (times?.onBlockTimes?.actual) return 'Arrived';
  if (times?.touchDownTimes?.actual) return 'Taxiing to Gate';
  if (times?.airborneTime) return 'In the Air';
  return times?.offBlockTime ? 'Departed from Gate' : undefined;
}
