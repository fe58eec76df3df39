import { operationOf } from './operations';
import { chance } from './seed';
import { positionOf } from './stations';
import { MINUTE } from './time';
import type { Leg } from './timetable';

/** A point on a plane's route. */
export interface Waypoint {
  latitude: number;
  longitude: number;
  /** In feet. */
  altitude: number;
  /** In knots. */
  airSpeed: number;
  at: number;
}

const TAXI = 14 * MINUTE;
const CRUISE = 36_000;
const REPORT_EVERY = 5 * MINUTE;

/** The planned position after part of the way. The route bends a little to one side, as real airways do. */
function waypoint(leg: Leg, part: number, takeOff: number, landing: number): Waypoint {
  const [from, to] = [positionOf(leg.from), positionOf(leg.to)];
  const bow = 0.06 * (chance('bow', leg.from, leg.to) - 0.5) * Math.sin(Math.PI * part);
  const [north, east] = [to.latitude - from.latitude, to.longitude - from.longitude];
  // The plane climbs for the first sixth of the way and descends for the last.
  const height = Math.min(1, 6 * part, 6 * (1 - part));
  return {
    latitude: from.latitude + north * part + east * bow,
    longitude: from.longitude + east * part - north * bow,
    altitude: Math.round((CRUISE * height) / 100) * 100,
    airSpeed: Math.round(160 + 300 * height),
    at: takeOff + (landing - takeOff) * part,
  };
}

/** A leg's planned route, and the part of it that the plane has reported so far. */
export function flightPath(leg: Leg, now: number) {
  const { cancelled, departureDelay, arrivalDelay, airborne, touchDown } = operationOf(leg, now);
  const takeOff = leg.departure + departureDelay * MINUTE + TAXI;
  const landing = leg.arrival + arrivalDelay * MINUTE - 7 * MINUTE;
  const planned = Array.from({ length: 11 }, (_, i) => waypoint(leg, i / 10, takeOff, landing));
  const until = Math.min(now, touchDown ?? now);
  const reports = cancelled || !airborne ? 0 : 1 + Math.floor((until - takeOff) / REPORT_EVERY);
  const flown = Array.from({ length: reports }, (_, i) => waypoint(leg, (i * REPORT_EVERY) / (landing - takeOff), takeOff, landing));
  return { planned, flown };
}
