import { operationOf } from './operations';
import { chance } from './seed';
import { positionOf } from './stations';
import { MINUTE } from './time';
import type { Leg } from './timetable';

/** A point that a plane passes. */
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

/** Where the leg's plane is planned to be after a part of the way: beside the straight line, as the airways lead. */
function waypoint(leg: Leg, part: number, takeOff: number, landing: number): Waypoint {
  const [from, to] = [positionOf(leg.from), positionOf(leg.to)];
  const bow = 0.06 * (chance('bow', leg.from, leg.to) - 0.5) * Math.sin(Math.PI * part);
  const [north, east] = [to.latitude - from.latitude, to.longitude - from.longitude];
  // It climbs for the first sixth of the way and comes down on the last.
  const height = Math.min(1, 6 * part, 6 * (1 - part));
  return {
    latitude: from.latitude + north * part + east * bow,
    longitude: from.longitude + east * part - north * bow,
    altitude: Math.round((CRUISE * height) / 100) * 100,
    airSpeed: Math.round(160 + 300 * height),
    at: takeOff + (landing - takeOff) * part,
  };
}

/** The way that a leg is planned to take, and how much of it the plane has reported by now. */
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
