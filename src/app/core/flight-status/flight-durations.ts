import type { KnownStatus, TimedLeg } from '../model/flights/journey-times';
import { findTimeVariant } from '../model/flights/journey-times';
import { localTimeToUtc } from '../model/time/local-time-to-utc';
import type { Written } from './written';

/** The parts of a segment and a journey that contain times, for booked and offered flights. */
interface TimedSegment {
  segmentKey: string;
  legs: readonly TimedLeg[];
}
interface TimedJourney {
  segments: readonly TimedSegment[];
}

export interface Duration {
  hours: number;
  /** The minutes beyond the whole hours. */
  minutes: number;
}

type ByKey<T> = Partial<Record<string, T>>;

// Each function accepts the journey's live status, whose times take priority over the schedule. If a start or end isn't known, the duration
// is an empty text, or 0.

export function getFlightDurationFromJourney<AsText extends boolean = false>(
  { segments }: TimedJourney,
  asText?: AsText,
  status?: KnownStatus,
) {
  const legs = segments.flatMap((segment) => segment.legs);
  // Guests who miss a connection won't arrive as planned.
  return write(layoversOf(segments, status).some(isMissed) ? NaN : timeAloft(legs, status), asText);
}

/** By segment key. */
export const getFlightDurationsFromJourney = <AsText extends boolean = false>(
  { segments }: TimedJourney,
  asText?: AsText,
  status?: KnownStatus,
): ByKey<Written<AsText, Duration>> =>
  Object.fromEntries(segments.map(({ segmentKey, legs }) => [segmentKey, write(timeAloft(legs, status), asText)]));

/** Uses only the schedule. */
export const getFlightDurationFromSegment = <AsText extends boolean = false>({ legs }: TimedSegment, asText?: AsText) =>
  write(timeAloft(legs), asText);

/** The time for changing planes after each segment but the last, by segment key; "Missed" if the next flight has left by then. */
export const getLayoverTimesFromJourney = <AsText extends boolean = false>(
  { segments }: TimedJourney,
  asText?: AsText,
  status?: KnownStatus,
): ByKey<Written<AsText, Duration>> =>
  Object.fromEntries(
    layoversOf(segments, status).map((time, i) => [segments[i]!.segmentKey, asText && isMissed(time) ? 'Missed' : write(time, asText)]),
  ) as ByKey<Written<AsText, Duration>>;

/** The time on the ground after each leg but the last, while the guests stay on board, by leg key. */
export const getThruWaitTimesFromSegment = <AsText extends boolean = false>(
  { legs }: Pick<TimedSegment, 'legs'>,
  asText?: AsText,
  status?: KnownStatus,
): ByKey<Written<AsText, Duration>> =>
  Object.fromEntries(legs.slice(0, -1).map((leg, i) => [leg.legKey, write(timeOnGround(leg, legs[i + 1], status), asText)]));

/** Like `getThruWaitTimesFromSegment`, for all segments. */
export const getThruWaitTimesFromJourney = <AsText extends boolean = false>(
  { segments }: TimedJourney,
  asText?: AsText,
  status?: KnownStatus,
): ByKey<Written<AsText, Duration>> =>
  Object.assign({}, ...segments.map((segment) => getThruWaitTimesFromSegment(segment, asText, status))) as ByKey<Written<AsText, Duration>>;

const timeAloft = (legs: readonly TimedLeg[], status?: KnownStatus) =>
  instantOf(legs.at(-1), false, status) - instantOf(legs[0], true, status);

const layoversOf = (segments: readonly TimedSegment[], status: KnownStatus) =>
  segments.slice(0, -1).map(({ legs }, i) => timeOnGround(legs.at(-1), segments[i + 1]!.legs[0], status));

const isMissed = (layover: number) => layover < 0;

const timeOnGround = (before: TimedLeg | undefined, after: TimedLeg | undefined, status: KnownStatus) =>
  instantOf(after, true, status) - instantOf(before, false, status);

/** The time when a leg departs or arrives, in milliseconds, or `NaN` if it isn't known. */
function instantOf(leg: TimedLeg | undefined, isDeparture: boolean, status: KnownStatus): number {
  if (!leg) return NaN;
  const displayed = status?.[isDeparture ? 'departureDisplayTimes' : 'arrivalDisplayTimes']?.[leg.legKey]?.time;
  // These UTC times may come without the "Z".
  if (!displayed) return Date.parse(localTimeToUtc(leg.legInfo?.[isDeparture ? 'departureTimeUtc' : 'arrivalTimeUtc']));
  const variant = findTimeVariant(leg, isDeparture);
  return variant === undefined ? NaN : Date.parse(localTimeToUtc(displayed, variant));
}

function write<AsText extends boolean>(milliseconds: number, asText: AsText | undefined): Written<AsText, Duration> {
  const total = Math.trunc(milliseconds / 60_000);
  const [hours, minutes] = [Math.trunc(total / 60) || 0, total % 60 || 0];
  const text = Number.isNaN(total) ? '' : hours ? `${hours}h ${minutes}m` : `${minutes}m`;
  return (asText ? text : { hours, minutes }) as Written<AsText, Duration>;
}
