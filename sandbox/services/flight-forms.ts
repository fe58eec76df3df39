import type { Segment } from '../world/schedule';
import { isInternational, stationOf } from '../world/stations';
import type { Charge } from '../world/taxes';
import { localTime, offsetAt, utcTime } from '../world/time';
import type { Leg } from '../world/timetable';

/** Answers contain dollars, the world counts in cents. */
export const dollars = (cents: number) => cents / 100;

/** The amount in an answer: points as they are, everything else in dollars. */
export const amountOf = ({ type, amount }: Charge) => (type === 'FarePoints' ? amount : dollars(amount));

interface Stretch {
  from: string;
  to: string;
  departure: number;
  arrival: number;
}

/** The stations, with departure and arrival in local time. */
export const designator = ({ from, to, departure, arrival }: Stretch) => ({
  origin: from,
  destination: to,
  departure: localTime(departure, stationOf(from).zone),
  arrival: localTime(arrival, stationOf(to).zone),
});

export const identifier = ({ flight }: { flight: Leg['flight'] }) => ({
  carrierCode: 'Q3',
  identifier: flight.number,
  opSuffix: null,
});

/** Terminals and each station's offset from UTC in minutes. */
export const legDetails = ({ from, to, departure, arrival }: Leg) => ({
  departureTerminal: stationOf(from).country === 'US' ? 'B' : null,
  arrivalTerminal: stationOf(to).country === 'US' ? 'B' : null,
  departureTimeVariant: offsetAt(stationOf(from).zone, departure),
  arrivalTimeVariant: offsetAt(stationOf(to).zone, arrival),
});

export const utcTimes = ({ departure, arrival }: Leg) => ({ departureTimeUtc: utcTime(departure), arrivalTimeUtc: utcTime(arrival) });

export const seatMapReference = (leg: Leg) => `M${leg.key.slice(1)}`;

export const crossesBorder = (segment: Segment) => isInternational(segment.from, segment.to);
