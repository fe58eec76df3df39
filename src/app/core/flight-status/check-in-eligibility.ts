import type { Journey, Segment } from '../model/booking/booking';
import type { KnownStatus } from '../model/flights/journey-times';
import { segmentDateTimeInUtc } from '../model/flights/journey-times';
import { LegStatus, LiftStatus } from '../model/wire-enums';

const DAY = 24 * 60 * 60;

const inSeconds = (time: number) => Math.floor(time / 1000);

/** Whether the flight can be checked in by its time: from a day before it leaves until it leaves, both ends included. */
export function isSegmentWithin24Hours(segment: Segment, status?: KnownStatus, now = Date.now()) {
  const seconds = inSeconds(Date.parse(segmentDateTimeInUtc(segment, status, true))) - inSeconds(now);
  return seconds >= 0 && seconds <= DAY;
}

/** Whether somebody can be checked in online now. Each condition may hold for another flight of the journey. */
export function journeyEligibleForCheckIn({ segments }: Journey, status?: KnownStatus, now = Date.now()) {
  return (
    segments.some((segment) => isSegmentWithin24Hours(segment, status, now)) &&
    segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Default)) &&
    segments.some(({ legs }) => legs.every(({ legInfo }) => !legInfo?.status || legInfo.status === LegStatus.Normal))
  );
}
