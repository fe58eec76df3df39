/*
 * Builds the badge for a flight's status, with the look from statusLook and the words from a
 * table. The table must have an entry for each FlightStatus, or it doesn't compile.
 */
import type { StatusPack } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { FlightStatusBadgeInfo } from '../../widgets/journey/flight-status-badge';
import { statusLook } from '../../widgets/journey/status-look';

const words: Readonly<Record<FlightStatus, string>> = {
  [FlightStatus.OnTime]: 'On Time',
  [FlightStatus.Early]: 'On Time',
  [FlightStatus.Delayed]: 'Delayed',
  [FlightStatus.Change]: 'Changed',
  [FlightStatus.Cancelled]: 'Canceled',
  [FlightStatus.InProgress]: 'In Progress',
  [FlightStatus.Past]: 'On Past',
  [FlightStatus.Unknown]: '',
};

/** A flight's status in a word or two; an unknown one has no text. */
export function cardStatus(pack: StatusPack | undefined): FlightStatusBadgeInfo {
  const { status = FlightStatus.Unknown, description = '' } = pack ?? {};
  // The text comes after the spread, so it replaces one from statusLook. Only a flight in progress
  // shows its own description, and falls back to 'In Progress' if that is empty.
  return { ...statusLook(pack), text: (status === FlightStatus.InProgress && description) || words[status] };
}
