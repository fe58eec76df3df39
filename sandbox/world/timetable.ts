import type { Aircraft } from './aircraft';
import { aircraftFor } from './aircraft';
import type { Route } from './routes';
import { routes, throughRoutes } from './routes';
import { chance } from './seed';
import { distance, stationOf } from './stations';
import { MINUTE, momentOf, offsetAt, weekday } from './time';

/** A flight in the timetable, with the same number and time on each of its days. */
export interface Flight {
  number: string;
  /** Two, or three if the plane continues after a stop. */
  stations: readonly string[];
  /** Minutes after midnight on the first station's clock. */
  departure: number;
  weekdays: string;
  aircraft: Aircraft;
}

/** One take-off and landing. */
export interface Leg {
  key: string;
  flight: Flight;
  /** The day on which the flight leaves its first station. */
  date: string;
  from: string;
  to: string;
  /** Moments in milliseconds, as scheduled. */
  departure: number;
  arrival: number;
}

const GROUND_TIME = 55 * MINUTE;

function zoneShift(from: string, to: string): number {
  const summer = Date.UTC(2026, 6, 1);
  return offsetAt(stationOf(to).zone, summer) - offsetAt(stationOf(from).zone, summer);
}

/** From gate to gate. Flights to the east are faster because of the wind. */
function blockMinutes(from: string, to: string): number {
  const knots = 430 + Math.sign(zoneShift(from, to)) * 25;
  return Math.round((distance(from, to) / knots) * 60) + 36;
}

/** Spreads a route's flights over the day, in the local time of the station that they leave. */
function departures(route: Route, from: string, to: string): number[] {
  const roundTheClock = route.daily > 30 && route.to === 'LAS';
  const [first, last] = roundTheClock ? [0, 24 * 60] : route.daily > 30 ? [5.5 * 60, 22.5 * 60] : [6 * 60, 20 * 60];
  const gap = (last - first) / route.daily;
  const times = Array.from({ length: route.daily }, (_, i) => {
    const shift = route.daily > 30 ? 0 : 0.05 + 0.6 * chance(from, to, i);
    return Math.round((first + gap * (i + shift)) / 5) * 5;
  });
  // The last flight of the day to the east is a night flight.
  if (route.daily > 1 && route.daily < 30 && zoneShift(from, to) >= 120) times[times.length - 1] = 22 * 60 + 35;
  return times;
}

function makeTimetable(): Flight[] {
  const flights: Flight[] = [];
  const add = (number: number, stations: string[], departure: number, weekdays: string) => {
    const longest = Math.max(...stations.slice(1).map((to, i) => distance(stations[i]!, to)));
    flights.push({ number: String(number), stations, departure, weekdays, aircraft: aircraftFor(longest, String(number)) });
  };
  throughRoutes.forEach((stations, i) => {
    add(21 + 2 * i, [...stations], 7 * 60 + 25 + i * 20, '0123456');
    add(22 + 2 * i, [...stations].reverse(), 9 * 60 + 10 + i * 15, '0123456');
  });
  let next = 101;
  for (const route of routes) {
    // Outbound flights have odd numbers, return flights even ones.
    departures(route, route.from, route.to).forEach((time, i) => add(next + 2 * i, [route.from, route.to], time, route.weekdays));
    departures(route, route.to, route.from).forEach((time, i) => add(next + 1 + 2 * i, [route.to, route.from], time, route.weekdays));
    next += 2 * route.daily;
  }
  return flights;
}

export const timetable: readonly Flight[] = makeTimetable();

const byNumber = new Map(timetable.map((flight) => [flight.number, flight]));

export const flightOf = (number: string) => byNumber.get(number);

const fliesOn = (flight: Flight, date: string) => flight.weekdays.includes(String(weekday(date)));

/** Identifies part of a flight on one day: "601-20270314-BOSSEA", or "601-20270314-BOSSEA-35" if it leaves 35 minutes later. */
export const flightId = (flight: Flight, date: string, from: string, to: string, minutesLater = 0) =>
  `${flight.number}-${date.replaceAll('-', '')}-${from}${to}${minutesLater ? `-${minutesLater}` : ''}`;

/** Identifies a leg whatever its time, because a new time changes neither the plane nor who sits where. */
export const planeOf = ({ flight, date, from, to }: Leg) => `L${flightId(flight, date, from, to)}`;

const legs = new Map<string, readonly Leg[]>();

/** The legs of a flight on a day, or none if it isn't flown that day. */
export function legsOf(flight: Flight, date: string): readonly Leg[] {
  if (!fliesOn(flight, date)) return [];
  const key = `${flight.number}-${date}`;
  const known = legs.get(key);
  if (known) return known;
  let departure = momentOf(date, flight.departure, stationOf(flight.stations[0]!).zone);
  const flown = flight.stations.slice(1).map((to, i) => {
    const from = flight.stations[i]!;
    const leg = {
      key: `L${flightId(flight, date, from, to)}`,
      flight,
      date,
      from,
      to,
      departure,
      arrival: departure + blockMinutes(from, to) * MINUTE,
    };
    departure = leg.arrival + GROUND_TIME;
    return leg;
  });
  if (legs.size > 50_000) legs.clear();
  legs.set(key, flown);
  return flown;
}

/** The same legs at a new time. */
export const leavingLater = (legs: readonly Leg[], minutes: number): readonly Leg[] =>
  minutes
    ? legs.map((leg) => ({
        ...leg,
        key: `L${flightId(leg.flight, leg.date, leg.from, leg.to, minutes)}`,
        departure: leg.departure + minutes * MINUTE,
        arrival: leg.arrival + minutes * MINUTE,
      }))
    : legs;
