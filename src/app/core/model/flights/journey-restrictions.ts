import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import type { Booking, Journey } from '../booking/booking';
import { adjustableJourneyFilter, isWithin24Hours, modifiableJourneyFilter, pastJourneyFilter } from '../booking/booking-filters';
import { airlineNow } from '../time/airline-now';
import { LiftStatus } from '../wire-enums';
import { FlightStatus } from './flight-status';
import type { KnownStatus } from './journey-times';
import { journeyDateTimeInUtc } from './journey-times';

dayjs.extend(utc);

// Whether a guest can still change a booked journey, and the message if it's too late.

/** Whether seats, bags and extras can still be added or changed. */
export function getEditJourneyInfo(journey: Journey, status: KnownStatus, now = airlineNow()) {
  if (pastJourneyFilter(journey, status, true, now)) return { canEdit: false, restrictedMessage: 'Past flights cannot be edited' };
  const canEdit = modifiableJourneyFilter(journey, status, true, now);
  return { canEdit, restrictedMessage: canEdit ? '' : 'Flights that depart within the next 15 minutes cannot be edited' };
}

/** Whether the journey leaves within the next 24 hours. */
export const isJourneyWithin24Hours = (journey: Journey, status: KnownStatus, now = airlineNow()) =>
  isWithin24Hours(journeyDateTimeInUtc(journey, status, true), now);

/** Whether the things bought with the journey can still be removed. */
export const getRemoveFromJourneyInfo = (
  journey: Journey,
  status?: KnownStatus,
  now = airlineNow(),
): { canRemove: boolean; restrictedMessage?: string } =>
  isJourneyWithin24Hours(journey, status, now)
    ? { canRemove: false, restrictedMessage: 'Journeys with a flight time within 24 hours allow only booking additions' }
    : { canRemove: true };

export const isAnyoneBoarded = ({ segments }: Journey) =>
  segments.some(({ passengerSegment }) => passengerSegment.some(({ value }) => value.liftStatus === LiftStatus.Boarded));

/**
 * Whether the flights can still be changed or cancelled. A flight that the airline cancelled can be changed even after its departure time.
 */
export function getAdjustOrCancelJourneyInfo(journey: Journey, status: KnownStatus, now = airlineNow()) {
  const cancelled = status?.statusPacks?.[journey.journeyKey]?.status === FlightStatus.Cancelled;
  if (!cancelled && pastJourneyFilter(journey, status, true, now)) {
    return { canAdjust: false, restrictedMessage: 'Past flights cannot be changed or canceled.' };
  }
  const canAdjust = (cancelled || adjustableJourneyFilter(journey, status, true, now)) && !isAnyoneBoarded(journey);
  return { canAdjust, restrictedMessage: canAdjust ? '' : 'Flights that depart within the next hour cannot be changed or canceled' };
}

/** Whether the whole price is refunded: the booking is at most a day old and was made more than a week before the flight. */
export function DOT24hourRefund({ info }: Booking, journey: Journey, now = airlineNow()) {
  const booked = dayjs.utc(info?.bookedDate ?? '');
  const isFresh = !booked.add(24, 'hours').isBefore(now);
  return isFresh && booked.add(168, 'hours').isBefore(journeyDateTimeInUtc(journey, null, true));
}
