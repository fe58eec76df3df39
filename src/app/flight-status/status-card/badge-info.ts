import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { airlineNow } from '../../core/model/time/airline-now';
import type { FlightStatusBadgeInfo } from '../../widgets/journey/flight-status-badge';
import { UNKNOWN_STATUS } from '../../widgets/journey/flight-status-badge';
import { statusLook } from '../../widgets/journey/status-look';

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
export function buildFlightStatusBadgeInfo(result: FlightStatusResult, key: string, now = airlineNow()): FlightStatusBadgeInfo {
  return { text: badgeText(result, key, now), ...statusLook(result.statusPacks[key]) };
}

function badgeText(result: FlightStatusResult, key: string, now: number) {
  const { status = FlightStatus.Unknown, description = '' } = result.statusPacks[key] ?? {};
  const word = WORDS[status];
  const duration = formatDelayDuration(minutesOffSchedule(result, key, now));
  if (duration) return `${word} ${duration}`;
  return ([FlightStatus.Past, FlightStatus.InProgress].includes(status) && description) || word;
}

/** Such as "1h 15m"; a part that is zero is left out. */
export function formatDelayDuration(minutes: number) {
  const [hours, rest] = [Math.trunc(minutes / 60), minutes % 60];
  return [hours && `${hours}h`, rest && `${rest}m`].filter(Boolean).join(' ');
}

/**
 * By how much the next departure or arrival of a late or early flight misses the schedule; 0 for other flights. Looks only at the legs
 * behind the key, because another flight's delay doesn't count.
 */
export function minutesOffSchedule(result: FlightStatusResult, key: string, now = airlineNow()) {
  const status = result.statusPacks[key]?.status;
  if (status !== FlightStatus.Delayed && status !== FlightStatus.Early) return 0;
  const kind = status === FlightStatus.Delayed ? 'delays' : 'early';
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
