import type { Journey, Segment } from '../model/booking/booking';
import { isWithin24Hours } from '../model/booking/booking-filters';
import type { KnownStatus } from '../model/flights/journey-times';
import { segmentDateTimeInUtc } from '../model/flights/journey-times';
import { lostFlightText } from '../model/flights/lost-flight';
import { airlineNow } from '../model/time/airline-now';
import { LegStatus, LiftStatus } from '../model/wire-enums';

/** Whether the flight leaves within the next 24 hours. By then, a paid seat can no longer be given back. */
export const isSegmentWithin24Hours = (segment: Segment, status?: KnownStatus, now = airlineNow()) =>
  isWithin24Hours(segmentDateTimeInUtc(segment, status, true), now);

/** Whether guests can check in for the flight, which they can from exactly a day before it leaves. */
export const isCheckInOpen = (segment: Segment, status?: KnownStatus, now = airlineNow()) =>
  isWithin24Hours(segmentDateTimeInUtc(segment, status, true), now);

/** Whether any guest can check in online now. No flight may be lost. Each of the other conditions needs only one flight. */
export function journeyEligibleForCheckIn(journey: Journey, status?: KnownStatus, now = airlineNow()) {
  const { segments } = journey;
  return (
    !lostFlightText(journey, status) &&
    segments.some((segment) => isCheckInOpen(segment, status, now)) &&
    segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Default)) &&
    segments.some(({ legs }) => legs.every(({ legInfo }) => !legInfo?.status || legInfo.status === LegStatus.Normal))
  );
}
