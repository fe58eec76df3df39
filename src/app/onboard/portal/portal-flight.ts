import { bareFlightNumber } from '../../core/model/flights/flight-number';
import type { Station } from '../../core/model/resources';
import type { OnboardFlightInfo } from './portal-records';

/** The flight that the aircraft is on, in the airline's own terms. */
export interface PortalFlight {
  flightId: string;
  /** Digits alone. */
  number: string;
  isCharter: boolean;
  /** Codes of the airline's stations; the aircraft's own where there is no such station. */
  origin: string;
  destination: string;
  /** How much of it is flown, in whole percent. Below 0 before a late start. */
  progress: number;
  /** On which it left, as the calendar of its first station has it. */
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

/** "2027-03-14". A zone that the device doesn't know leaves its own. */
function dayIn(timeZone: string | null | undefined, moment: number): string {
  if (Number.isNaN(moment)) return '';
  const format = (zone?: string) => new Intl.DateTimeFormat('en-CA', { timeZone: zone, dateStyle: 'short' }).format(moment);
  try {
    return format(timeZone ?? undefined);
  } catch {
    return format();
  }
}

/** Minutes as "1h 35m", the hours of a day at most. */
export function formatTimeToGo(minutes: number): string {
  const left = Math.max(0, Math.floor(minutes));
  const hours = Math.floor(left / 60) % 24;
  return `${hours ? `${hours}h ` : ''}${left % 60}m`;
}
