import type { Journey, Leg, LegInfo, Segment } from '../booking/booking';
import { localTimeToUtc } from '../time/local-time-to-utc';
import type { FlightStatusResult } from './flight-status';

/** A journey's live status, as far as it is known. */
export type KnownStatus = Partial<FlightStatusResult> | null | undefined;
type Flight = Pick<Segment, 'designator' | 'legs'>;

/** A leg as far as its times go, booked or on offer. */
export interface TimedLeg extends Pick<Leg, 'legKey' | 'designator'> {
  legInfo?: Pick<LegInfo, 'departureTimeUtc' | 'arrivalTimeUtc' | 'departureTimeVariant' | 'arrivalTimeVariant'> | null;
}

const end = (isDeparture: boolean) => (isDeparture ? 'departure' : 'arrival');
const legAt = ({ legs }: Flight, isDeparture: boolean) => legs.at(isDeparture ? 0 : -1);
/** A journey is timed like one segment that has all its legs. */
const asFlight = ({ designator, segments }: Journey): Flight => ({ designator, legs: segments.flatMap(({ legs }) => legs) });

const instantOf = (time: string | null | undefined) => Date.parse(localTimeToUtc(time));

/** The offset from UTC, in minutes, of the station where a leg departs or arrives; `undefined` when nothing tells it. */
export function findTimeVariant(leg: TimedLeg | undefined, isDeparture: boolean) {
  const variant = leg?.legInfo?.[`${end(isDeparture)}TimeVariant`];
  if (typeof variant === 'number') return variant;
  // Some reads of a booking bring the instants in place of the offsets.
  const offset = (instantOf(leg?.designator[end(isDeparture)]) - instantOf(leg?.legInfo?.[`${end(isDeparture)}TimeUtc`])) / 60_000;
  return Number.isNaN(offset) ? undefined : offset;
}

/** As `findTimeVariant`, with 0 for an unknown one. */
export const getTimeVariant = (leg: TimedLeg | undefined, isDeparture: boolean) => findTimeVariant(leg, isDeparture) ?? 0;

/** When a segment departs or arrives by the station's clock: its live time, else the booked one. */
export const getSegmentDate = (isDeparture: boolean, status: KnownStatus, segment: Flight) =>
  status?.[`${end(isDeparture)}DisplayTimes`]?.[legAt(segment, isDeparture)?.legKey ?? '']?.time || segment.designator[end(isDeparture)];

export const getJourneyDate = (isDeparture: boolean, status: KnownStatus, journey: Journey) =>
  getSegmentDate(isDeparture, status, asFlight(journey));

export const segmentDateTimeInUtc = (segment: Flight, status: KnownStatus, isDeparture: boolean) =>
  localTimeToUtc(getSegmentDate(isDeparture, status, segment), getTimeVariant(legAt(segment, isDeparture), isDeparture));

export const journeyDateTimeInUtc = (journey: Journey, status: KnownStatus, isDeparture: boolean) =>
  segmentDateTimeInUtc(asFlight(journey), status, isDeparture);
