import type { Journey, Leg, LegInfo, Segment } from '../booking/booking';
import { localTimeToUtc } from '../time/local-time-to-utc';
import type { FlightStatusResult } from './flight-status';

/** A journey's live status, as far as it is known. */
export type KnownStatus = Partial<FlightStatusResult> | null | undefined;
type Flight = Pick<Segment, 'designator' | 'legs'>;

/** The times of a leg, booked or on offer. */
export interface TimedLeg extends Pick<Leg, 'legKey' | 'designator'> {
  legInfo?: Pick<LegInfo, 'departureTimeUtc' | 'arrivalTimeUtc' | 'departureTimeVariant' | 'arrivalTimeVariant'> | null;
}

const end = (isDeparture: boolean) => (isDeparture ? 'departure' : 'arrival');
const legAt = ({ legs }: Flight, isDeparture: boolean) => legs.at(isDeparture ? 0 : -1);
/** Treats a journey like one segment with all its legs. */
const asFlight = ({ designator, segments }: Journey): Flight => ({ designator, legs: segments.flatMap(({ legs }) => legs) });

const instantOf = (time: string | null | undefined) => Date.parse(localTimeToUtc(time));

/** The offset from UTC, in minutes, of the station where a leg departs or arrives; `undefined` if it isn't known. */
export function findTimeVariant(leg: TimedLeg | undefined, isDeparture: boolean) {
  const variant = leg?.legInfo?.[`${end(isDeparture)}TimeVariant`];
  if (typeof variant === 'number') return variant;
  // Some booking reads return UTC times in place of the offsets.
  const offset = (instantOf(leg?.designator[end(isDeparture)]) - instantOf(leg?.legInfo?.[`${end(isDeparture)}TimeUtc`])) / 60_000;
  return Number.isNaN(offset) ? undefined : offset;
}

/** Like `findTimeVariant`, but 0 if it isn't known. */
export const getTimeVariant = (leg: TimedLeg | undefined, isDeparture: boolean) => findTimeVariant(leg, isDeparture) ?? 0;

/** A segment's departure or arrival in the station's local time: the live time, or else the booked one. */
export const getSegmentDate = (isDeparture: boolean, status: KnownStatus, segment: Flight) =>
  status?.[`${end(isDeparture)}DisplayTimes`]?.[legAt(segment, isDeparture)?.legKey ?? '']?.time || segment.designator[end(isDeparture)];

export const getJourneyDate = (isDeparture: boolean, status: KnownStatus, journey: Journey) =>
  getSegmentDate(isDeparture, status, asFlight(journey));

export const segmentDateTimeInUtc = (segment: Flight, status: KnownStatus, isDeparture: boolean) =>
  localTimeToUtc(getSegmentDate(isDeparture, status, segment), getTimeVariant(legAt(segment, isDeparture), isDeparture));

export const journeyDateTimeInUtc = (journey: Journey, status: KnownStatus, isDeparture: boolean) =>
  segmentDateTimeInUtc(asFlight(journey), status, isDeparture);
