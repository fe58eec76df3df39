import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import type { Booking, Journey } from '../booking/booking';
import { adjustableJourneyFilter, modifiableJourneyFilter, pastJourneyFilter, secondsUntil } from '../booking/booking-filters';
import { LiftStatus } from '../wire-enums';
import { FlightStatus } from './flight-status';
import type { KnownStatus } from './journey-times';
import { journeyDateTimeInUtc } from './journey-times';

dayjs.extend(utc);

const DAY = 24 * 60 * 60;

// What a guest may still do with a booked journey, and the reason when it's too late.

/** Adding and changing seats, bags and extras. */
export function getEditJourneyInfo(journey: Journey, status: KnownStatus, now = Date.now()) {
  if (pastJourneyFilter(journey, status, true, now)) return { canEdit: false, restrictedMessage: 'Past flights cannot be edited' };
  const canEdit = modifiableJourneyFilter(journey, status, true, now);
  return { canEdit, restrictedMessage: canEdit ? '' : 'Flights that depart within the next 15 minutes cannot be edited' };
}

/** Whether the journey leaves within the next 24 hours. */
export function isJourneyWithin24Hours(journey: Journey, status: KnownStatus, now = Date.now()) {
  const seconds = secondsUntil(journeyDateTimeInUtc(journey, status, true), now);
  return seconds >= 0 && seconds <= DAY;
}

/** Giving back what was bought with the journey. */
export const getRemoveFromJourneyInfo = (
  journey: Journey,
  status?: KnownStatus,
  now = Date.now(),
): { canRemove: boolean; restrictedMessage?: string } =>
  isJourneyWithin24Hours(journey, status, now)
    ? { canRemove: false, restrictedMessage: 'Journeys with a flight time within 24 hours allow only booking additions' }
    : { canRemove: true };

export const isAnyoneBoarded = ({ segments }: Journey) =>
  segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Boarded));

/** Changing the flights or cancelling them; a flight that the airline cancelled can be changed even after its time. */
export function getAdjustOrCancelJourneyInfo(journey: Journey, status: KnownStatus, now = Date.now()) {
  const cancelled = status?.statusPacks?.[journey.journeyKey]?.status === FlightStatus.Cancelled;
  if (!cancelled && pastJourneyFilter(journey, status, true, now)) {
    return { canAdjust: false, restrictedMessage: 'Past flights cannot be changed or canceled.' };
  }
  const canAdjust = (cancelled || adjustableJourneyFilter(journey, status, true, now)) && !isAnyoneBoarded(journey);
  return { canAdjust, restrictedMessage: canAdjust ? '' : 'Flights that depart within the next hour cannot be changed or canceled' };
}

/** Whether the whole price comes back: the booking is less than a day old and was made a week or more before the flight. */
export function DOT24hourRefund({ info }: Booking, journey: Journey, now = Date.now()) {
  const booked = dayjs.utc(info?.bookedDate ?? '');
  const isFresh = !booked.add(24, 'hours').isBefore(now);
  return isFresh && booked.add(168, 'hours').isBefore(journeyDateTimeInUtc(journey, null, true));
}
