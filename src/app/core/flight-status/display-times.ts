import type { DisplayGate, DisplayTime, OperationDetails } from '../model/flights/flight-status';
import { localTimeToUtc } from '../model/time/local-time-to-utc';

type Text = string | null | undefined;

/** The best known time, moved by `offset` minutes and still in the station's local time. Empty if none is known. */
export function getDisplayTime(actual: Text, estimated: Text, scheduled: Text, offset = 0): DisplayTime {
  const type = actual ? 'Actual' : estimated ? 'Estimated' : 'Scheduled';
  const time = actual || estimated || scheduled;
  // Calculates as if the station were in UTC, where clock changes don't skip an hour.
  return { type, time: localTimeToUtc(time, -offset).slice(0, 'YYYY-MM-DDTHH:mm:ss'.length) };
}

export const getDisplayGate = (actual: Text, estimated: Text): DisplayGate =>
  actual ? { type: 'Actual', gate: actual } : { type: 'Estimated', gate: estimated || 'TBD' };

/** The difference between the best known time and the schedule, in whole minutes. Negative if the flight is early. */
export function getMinuteDifference(actual: Text, estimated: Text, scheduled: Text) {
  const difference = Date.parse(localTimeToUtc(actual || estimated)) - Date.parse(localTimeToUtc(scheduled));
  return Math.trunc(difference / 60_000) || 0;
}

/** A flight's progress, or undefined before it leaves. */
export function getFlightStatusDescription(details: OperationDetails | null | undefined) {
  const times = details?.tripOperationTimes;
  if (times?.onBlockTimes?.actual) return 'Arrived';
  if (times?.touchDownTimes?.actual) return 'Taxiing to Gate';
  if (times?.airborneTime) return 'In the Air';
  return times?.offBlockTime ? 'Departed from Gate' : undefined;
}
