import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { StatusLook } from '../../widgets/journey/status-look';
import { statusLook } from '../../widgets/journey/status-look';

/** A status as a text and an icon, with the classes of its colours. */
export interface FlightStatusBadgeInfo extends StatusLook {
  text: string;
}

export const UNKNOWN_STATUS = 'Unknown';

const WORDS: Readonly<Record<FlightStatus, string>> = {
  [FlightStatus.OnTime]: 'On Time',
  [FlightStatus.Early]: 'Early',
  [FlightStatus.Delayed]: 'Delayed',
  [FlightStatus.Change]: 'Schedule Change',
  [FlightStatus.Cancelled]: 'Canceled',
  [FlightStatus.InProgress]: 'In Progress',
  [FlightStatus.Past]: 'Past Flight',
  [FlightStatus.Unknown]: UNKNOWN_STATUS,
};

/** The badge for the status of a journey, a segment or a leg, given its key. */
export function buildFlightStatusBadgeInfo(result: FlightStatusResult, key: string, now = Date.now()): FlightStatusBadgeInfo {
  return { text: badgeText(result, key, now), ...statusLook(result.statusPacks[key]) };
}

function badgeText(result: FlightStatusResult, key: string, now: number) {
  const { status = FlightStatus.Unknown, description = '' } = result.statusPacks[key] ?? {};
  const word = WORDS[status];
  if (status === FlightStatus.Early) return withDuration(word, minutesAhead(result, 'early', key, now));
  if (status === FlightStatus.Delayed) return withDuration(word, minutesAhead(result, 'delays', key, now));
  return ([FlightStatus.Past, FlightStatus.InProgress].includes(status) && description) || word;
}

const withDuration = (word: string, minutes: number) => [word, formatDelayDuration(minutes)].filter(Boolean).join(' ');

/** Such as "1h 15m"; a part that is zero is left out. */
export function formatDelayDuration(minutes: number) {
  const [hours, rest] = [Math.trunc(minutes / 60), minutes % 60];
  return [hours && `${hours}h`, rest && `${rest}m`].filter(Boolean).join(' ');
}

/**
 * By how much the next departure or arrival misses the schedule. Looks only at the legs behind the key, because another flight's delay
 * doesn't count.
 */
function minutesAhead(result: FlightStatusResult, kind: 'delays' | 'early', key: string, now: number) {
  const own = legKeysOf(result, key).flatMap((legKey) => [`${legKey}departure`, `${legKey}arrival`]);
  const notices = Object.entries(result[kind]).flatMap(([name, notice]) => (notice && own.includes(name) ? [notice] : []));
  return notices.find(({ displayTimeUTC }) => Date.parse(displayTimeUTC) >= now)?.minutes ?? 0;
}

function legKeysOf({ journey: { segments } }: FlightStatusResult, key: string) {
  const all = segments.flatMap(({ legs }) => legs.map(({ legKey }) => legKey));
  const segment = segments.find(({ segmentKey }) => segmentKey === key);
  if (segment) return segment.legs.map(({ legKey }) => legKey);
  return all.includes(key) ? [key] : all;
}
