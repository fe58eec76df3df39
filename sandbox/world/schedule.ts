import { stationsToChangeAt } from './routes';
import { stationOf } from './stations';
import { HOUR, localDate, MINUTE } from './time';
import type { Flight, Leg } from './timetable';
import { flightId, flightOf, leavingLater, legsOf, timetable } from './timetable';

/** The part of a journey that is flown in one plane, which may stop on the way. */
export interface Segment {
  key: string;
  /** Identifies the flight in fees and seats. */
  reference: string;
  flight: Flight;
  from: string;
  to: string;
  legs: readonly Leg[];
  departure: number;
  arrival: number;
}

export interface Journey {
  key: string;
  from: string;
  to: string;
  /** The day of departure in the first station's time zone. */
  date: string;
  segments: readonly Segment[];
  departure: number;
  arrival: number;
}

const SHORTEST_CHANGE = 45 * MINUTE;
const LONGEST_CHANGE = 4 * HOUR;
const MOST_CHANGES_OFFERED = 8;

/** All flights between two stations without a change of planes, by both codes. */
const serving = new Map<string, Flight[]>();
for (const flight of timetable) {
  flight.stations.forEach((from, i) => {
    for (const to of flight.stations.slice(i + 1)) serving.set(from + to, [...(serving.get(from + to) ?? []), flight]);
  });
}

function segmentOf(flight: Flight, date: string, from: string, to: string, minutesLater = 0): Segment | undefined {
  const all = leavingLater(legsOf(flight, date), minutesLater);
  const legs = all.slice(
    all.findIndex((leg) => leg.from === from),
    all.findIndex((leg) => leg.to === to) + 1,
  );
  if (!legs.length) return undefined;
  return {
    key: `S${flightId(flight, date, from, to, minutesLater)}`,
    reference: `${date.replaceAll('-', '')} Q3 ${flight.number.padStart(4, ' ')} ${from}${to}`,
    flight,
    from,
    to,
    legs,
    departure: legs[0]!.departure,
    arrival: legs.at(-1)!.arrival,
  };
}

function journeyOf(...segments: Segment[]): Journey {
  const [first, last] = [segments[0]!, segments.at(-1)!];
  return {
    key: `J${segments.map((segment) => segment.key.slice(1)).join('_')}`,
    from: first.from,
    to: last.to,
    date: localDate(first.departure, stationOf(first.from).zone),
    segments,
    departure: first.departure,
    arrival: last.arrival,
  };
}

const segmentsBetween = (from: string, to: string, date: string) =>
  (serving.get(from + to) ?? []).flatMap((flight) => segmentOf(flight, date, from, to) ?? []);

const duration = ({ departure, arrival }: Journey) => arrival - departure;

/** Journeys with one change of planes. Each onward flight appears once, with the first flight that makes the journey shortest. */
function withChange(from: string, to: string, date: string): Journey[] {
  const found = stationsToChangeAt(from, to).flatMap((via) => {
    const best = new Map<string, Journey>();
    for (const first of segmentsBetween(from, via, date)) {
      const onward = segmentsBetween(via, to, localDate(first.arrival, stationOf(via).zone))
        .filter(({ departure, flight }) => flight !== first.flight && departure >= first.arrival + SHORTEST_CHANGE)
        .sort((a, b) => a.departure - b.departure)[0];
      if (!onward || onward.departure > first.arrival + LONGEST_CHANGE) continue;
      const journey = journeyOf(first, onward);
      const known = best.get(onward.key);
      if (!known || duration(journey) < duration(known)) best.set(onward.key, journey);
    }
    return [...best.values()];
  });
  const byDuration = found.sort((a, b) => duration(a) - duration(b));
  const longest = byDuration[0] && duration(byDuration[0]) * 1.4 + HOUR;
  return byDuration.filter((journey) => duration(journey) < longest!).slice(0, MOST_CHANGES_OFFERED);
}

const days = new Map<string, readonly Journey[]>();

/** Every journey from one station to another on a day, by departure. */
export function journeysOn(from: string, to: string, date: string): readonly Journey[] {
  const key = `${from}${to}${date}`;
  const known = days.get(key);
  if (known) return known;
  const direct = segmentsBetween(from, to, date).map((segment) => journeyOf(segment));
  // Routes with a flight every half hour have no connections.
  const journeys = direct.length > 30 ? direct : [...direct, ...withChange(from, to, date)];
  journeys.sort((a, b) => a.departure - b.departure);
  if (days.size > 5000) days.clear();
  days.set(key, journeys);
  return journeys;
}

function readSegment(id: string): Segment | undefined {
  const [, number = '', year, month, day, from = '', to = '', minutesLater = 0] =
    /^(\d+)-(\d{4})(\d\d)(\d\d)-(\w{3})(\w{3})(?:-(\d+))?$/.exec(id) ?? [];
  const flight = flightOf(number);
  return flight && segmentOf(flight, `${year}-${month}-${day}`, from, to, Number(minutesLater));
}

/** The key that a journey or a segment has after all its flights have been moved by some minutes. */
export const keyAfterMove = (key: string, minutes: number) =>
  key
    .split('_')
    .map((id) => {
      const [number, date, route, before = 0] = id.split('-');
      return [number, date, route, Number(before) + minutes].join('-');
    })
    .join('_');

/** The journey with this key, or nothing if it isn't flown. */
export function findJourney(key: string): Journey | undefined {
  const segments = key
    .slice(1)
    .split('_')
    .map((id) => readSegment(id));
  return segments.every((segment) => !!segment) ? journeyOf(...segments) : undefined;
}

export const findLeg = (key: string): Leg | undefined => readSegment(key.slice(1))?.legs[0];

/** The whole flight with this number on a day, including all stops. */
export function flightOn(number: string, date: string): Journey | undefined {
  const flight = flightOf(number);
  const segment = flight && segmentOf(flight, date, flight.stations[0]!, flight.stations.at(-1)!);
  return segment && journeyOf(segment);
}
