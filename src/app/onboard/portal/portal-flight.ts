import { bareFlightNumber } from '../../core/model/flights/flight-number';
import type { Station } from '../../core/model/resources';
import { dateOf } from '../../core/model/time/calendar-day';
import { timeInZone } from '../../core/model/time/time-in-zone';
import { MINUTE } from '../../core/model/time/time-lengths';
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

const CHARTERS = [6000, 6999] as const;

export function readFlight(record: OnboardFlightInfo, stations: readonly Station[] = []): PortalFlight {
  const { flightId, flightDuration, timeToGo, timestamp } = record;
  const number = bareFlightNumber(record.flightNumber);
  const stationOf = (icaoCode: string) => stations.find((station) => station.icaoCode === icaoCode);
  const [origin, destination] = [stationOf(record.origin), stationOf(record.destination)];
  const departure = Date.parse(timestamp) - Math.max(0, flightDuration - timeToGo) * MINUTE;
  return {
    flightId,
    number,
    isCharter: !!number && Number(number) >= CHARTERS[0] && Number(number) <= CHARTERS[1],
    origin: origin?.stationCode ?? record.origin,
    destination: destination?.stationCode ?? record.destination,
    progress: flightDuration ? Math.floor((1 - timeToGo / flightDuration) * 100) : 0,
    day: dateOf(timeInZone(origin?.locationDetails.timeZoneCode, departure)),
  };
}

/** Formats minutes as "1h 35m", without whole days. */
export function formatTimeToGo(minutes: number): string {
  const left = Math.max(0, Math.floor(minutes));
  const hours = Math.floor(left / 60) % 24;
  return `${hours ? `${hours}h ` : ''}${left % 60}m`;
}
