import type { Journey, Segment } from '../model/booking/booking';
import type { KnownStatus } from '../model/flights/journey-times';
import { segmentDateTimeInUtc } from '../model/flights/journey-times';
import { lostFlightText } from '../model/flights/lost-flight';
import { airlineNow } from '../model/time/airline-now';
import { LegStatus, LiftStatus } from '../model/wire-enums';

const DAY = 24 * 60 * 60;

const inSeconds = (time: number) => Math.floor(time / 1000);

/** Whether check-in is open for the flight, which it is from exactly a day before the flight leaves until it leaves. */
export function isSegmentWithin24Hours(segment: Segment, status?: KnownStatus, now = airlineNow()) {
  const seconds = inSeconds(Date.parse(segmentDateTimeInUtc(segment, status, true))) - inSeconds(now);
  return seconds >= 0 && seconds <= DAY;
}

/** Whether any guest can check in online now. No flight may be lost. Each of the other conditions needs only one flight. */
export function journeyEligibleForCheckIn(journey: Journey, status?: KnownStatus, now = airlineNow()) {
  const { segments } = journey;
  return (
    !lostFlightText(journey, status) &&
    segments.some((segment) => isSegmentWithin24Hours(segment, status, now)) &&
    segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Default)) &&
    segments.some(({ legs }) => legs.every(({ legInfo }) => !legInfo?.status || legInfo.status === LegStatus.Normal))
  );
}
