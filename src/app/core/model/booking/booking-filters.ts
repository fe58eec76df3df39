import type { KnownStatus } from '../flights/journey-times';
import { journeyDateTimeInUtc, segmentDateTimeInUtc } from '../flights/journey-times';
import { airlineNow } from '../time/airline-now';
import { DAY, HOUR, MINUTE, SECOND } from '../time/time-lengths';
import type { Booking, Journey, Segment } from './booking';

/** Whole seconds from now until then; negative for the past, `NaN` without a time. */
export const secondsUntil = (utc: string, now: number) => Math.floor(Date.parse(utc) / SECOND) - Math.floor(now / SECOND);

/** Whether the time is within the next 24 hours. Both ends count. */
export function isWithin24Hours(utc: string, now: number) {
  const seconds = secondsUntil(utc, now);
  return seconds >= 0 && seconds <= DAY / SECOND;
}

// These filters take the journey's live status, which overrides the booked times, and look at either its departure or its arrival.

export const futureJourneyFilter = (journey: Journey, status: KnownStatus, isDeparture: boolean, now = airlineNow()) =>
  secondsUntil(journeyDateTimeInUtc(journey, status, isDeparture), now) > 0;

export const pastJourneyFilter = (journey: Journey, status: KnownStatus, isDeparture: boolean, now = airlineNow()) =>
  secondsUntil(journeyDateTimeInUtc(journey, status, isDeparture), now) < 0;

export const futureSegmentFilter = (segment: Segment, status: KnownStatus, isDeparture: boolean, now = airlineNow()) =>
  secondsUntil(segmentDateTimeInUtc(segment, status, isDeparture), now) > 0;

/** Flights can be changed until an hour before they leave. */
export const adjustableJourneyFilter = (journey: Journey, status: KnownStatus, isDeparture = true, now = airlineNow()) =>
  secondsUntil(journeyDateTimeInUtc(journey, status, isDeparture), now) > HOUR / SECOND;

/** Seats, bags and extras can be changed until a quarter of an hour before the flight leaves. */
export const modifiableJourneyFilter = (journey: Journey, status: KnownStatus, isDeparture = true, now = airlineNow()) =>
  secondsUntil(journeyDateTimeInUtc(journey, status, isDeparture), now) > (15 * MINUTE) / SECOND;

// A booking passes if one of its journeys does. The statuses are in the order of the journeys.

export const futureBookingFilter = (
  { journeys }: Booking,
  statuses: readonly KnownStatus[] | null | undefined,
  isDeparture: boolean,
  now = airlineNow(),
) => journeys.some((journey, i) => futureJourneyFilter(journey, statuses?.[i], isDeparture, now));

export const pastBookingFilter = (
  { journeys }: Booking,
  statuses: readonly KnownStatus[] | null | undefined,
  isDeparture: boolean,
  now = airlineNow(),
) => journeys.some((journey, i) => pastJourneyFilter(journey, statuses?.[i], isDeparture, now));

/** Whether a journey hasn't left yet, or was scheduled to leave no more than `days` days ago. */
export const futurePlusRecentBookingFilter = ({ journeys }: Booking, days: number, now = airlineNow()) =>
  journeys.some((journey) => secondsUntil(journeyDateTimeInUtc(journey, null, true), now) > (-days * DAY) / SECOND);
