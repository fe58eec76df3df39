import {
  heroCheckCircleMini,
  heroClockMini,
  heroExclamationCircleMini,
  heroPaperAirplaneMini,
  heroXCircleMini,
} from '@ng-icons/heroicons/mini';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';

/** A status as a text and an icon, with the classes of its colours. */
export interface FlightStatusBadgeInfo {
  text: string;
  icon: string;
  textColor: string;
  borderColor: string;
  backgroundColor: string;
}

type Look = Omit<FlightStatusBadgeInfo, 'text'>;
const green: Look = {
  icon: heroCheckCircleMini,
  textColor: 'text-green-700',
  borderColor: 'border-green-200',
  backgroundColor: 'bg-green-50',
};
const yellow: Look = {
  icon: heroExclamationCircleMini,
  textColor: 'text-yellow-800',
  borderColor: 'border-yellow-200',
  backgroundColor: 'bg-yellow-50',
};
const red: Look = { icon: heroXCircleMini, textColor: 'text-red-700', borderColor: 'border-red-200', backgroundColor: 'bg-red-50' };
const blue: Look = {
  icon: heroPaperAirplaneMini,
  textColor: 'text-sky-blue-700',
  borderColor: 'border-sky-blue-200',
  backgroundColor: 'bg-sky-blue-50',
};
const gray: Look = { icon: heroClockMini, textColor: 'text-gray-600', borderColor: 'border-gray-300', backgroundColor: 'bg-gray-50' };

export const UNKNOWN_STATUS = 'Unknown';

/** The badge for the status of a journey, a segment or a leg, given its key. */
export function buildFlightStatusBadgeInfo(result: FlightStatusResult, key: string, now = Date.now()): FlightStatusBadgeInfo {
  const { status = FlightStatus.Unknown, description = '' } = result.statusPacks[key] ?? {};
  switch (status) {
    case FlightStatus.OnTime:
      return { text: 'On Time', ...green };
    case FlightStatus.Early:
      return { text: withDuration('Early', minutesAhead(result, 'early', key, now)), ...green };
    case FlightStatus.Change:
      return { text: 'Schedule Change', ...yellow };
    case FlightStatus.Delayed:
      return { text: withDuration('Delayed', minutesAhead(result, 'delays', key, now)), ...yellow };
    case FlightStatus.Cancelled:
      return { text: 'Cancelled', ...red };
    case FlightStatus.Past:
      return description ? { text: description, ...blue } : { text: 'Past Flight', ...gray };
    case FlightStatus.InProgress:
      return { text: description || 'In Progress', ...blue };
    case FlightStatus.Unknown:
      return { text: UNKNOWN_STATUS, ...gray };
  }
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
