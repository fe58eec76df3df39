import { bareFlightNumber } from '../../core/model/flights/flight-number';
import type { Station } from '../../core/model/resources';
import type { OnboardFlightInfo } from './portal-records';

/** The flight that the aircraft is on, in the airline's own terms. */
export interface PortalFlight {
  flightId: string;
  /** Digits only. */
  number: string;
  isCharter: boolean;
  /** The airline's station codes, or the aircraft's own code if there is no such station. */
  origin: string;
  destination: string;
  /** How much of the flight is completed, in whole percent. Below 0 before a late departure. */
  progress: number;
  /** The date of departure, in the time zone of the first station. */
  day: string;
}

const MINUTE = 60_000;
const CHARTERS = [6000, 6999] as const;

export function readFlight(record: OnboardFlightInfo, stations: readonly Station[] = []): PortalFlight {
  const { flightId, flightDuration, timeToGo, timestamp } = record;
  const number = bareFlightNumber(record.flightNumber);
  const stationOf = (icaoCode: string) => stations.find((station) => station.icaoCode === icaoCode);
  const [origin, destination] = [stationOf(record.origin), stationOf(record.destination)];
  return {
    flightId,
    number,
    isCharter: !!number && Number(number) >= CHARTERS[0] && Number(number) <= CHARTERS[1],
    origin: origin?.stationCode ?? record.origin,
    destination: destination?.stationCode ?? record.destination,
    progress: flightDuration ? Math.floor((1 - timeToGo / flightDuration) * 100) : 0,
    day: dayIn(origin?.locationDetails.timeZoneCode, Date.parse(timestamp) - Math.max(0, flightDuration - timeToGo) * MINUTE),
  };
}

/** As "2027-03-14". If the device doesn't know the time zone, it uses its own. */
function dayIn(timeZone: string | null | undefined, moment: number): string {
  if (Number.isNaN(moment)) return '';
  // No locale's own format is safe, because browsers change them.
  const format = (timeZone?: string) => {
    const parts = new Intl.DateTimeFormat('en-US', { timeZone, year: 'numeric', month: '2-digit', day: '2-digit' }).formatToParts(moment);
    return (['year', 'month', 'day'] as const).map((type) => parts.find((part) => part.type === type)!.value).join('-');
  };
  try {
    return format(timeZone ?? undefined);
  } catch {
    return format();
  }
}

/** Formats minutes as "1h 35m", without whole days. */
export function formatTimeToGo(minutes: number): string {
  const left = Math.max(0, Math.floor(minutes));
  const hours = Math.floor(left / 60) % 24;
  return `${hours ? `${hours}h ` : ''}${left % 60}m`;
}
