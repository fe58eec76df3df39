import type { Booking } from '../model/booking/booking';
import type { Place } from '../model/booking/changed-places';
import { assistanceOf } from '../model/booking/ssr-codes';
import { ageOn, dayOf } from '../model/time/calendar-day';
import { isInExitRow } from './booked-seats';

// Only the session's booking knows the exit rows. The seats of a committed one lack their properties.

/** In years, on the day of the flight. */
export const LEAST_AGE_IN_EXIT_ROW = 15;

/** A guest who has to change seats on a flight. */
export interface MisplacedGuest extends Place {
  reason: string;
}

const staysInExitRow = ({ journeys }: Booking) =>
  journeys.flatMap(({ journeyKey, segments }) =>
    segments.flatMap(({ segmentKey, passengerSegment, designator: { departure } }) =>
      passengerSegment
        .filter(({ value }) => value.seats?.some(isInExitRow))
        .map(({ value }) => ({ ...value, journeyKey, segmentKey, departure })),
    ),
  );

/** The first flight on which the guest sits in an exit row. */
export const findFlightInExitRow = (booking: Booking, passengerKey: string | undefined) =>
  staysInExitRow(booking).find((stay) => stay.passengerKey === passengerKey);

/** The first guest in an exit row who couldn't help in an emergency. */
export function findMisplacedGuest(booking: Booking): MisplacedGuest | undefined {
  for (const { journeyKey, segmentKey, passengerKey, ssrs, departure } of staysInExitRow(booking)) {
    const guest = booking.passengers.find(({ value }) => value.passengerKey === passengerKey)?.value;
    const needsAssistance = ssrs?.some(({ ssrCode }) => assistanceOf(ssrCode));
    const isTooYoung = ageOn(dayOf(departure), dayOf(guest?.info?.dateOfBirth)) < LEAST_AGE_IN_EXIT_ROW;
    const who = needsAssistance ? 'who need assistance' : isTooYoung ? `under ${LEAST_AGE_IN_EXIT_ROW}` : '';
    if (who) return { journeyKey, segmentKey, passengerKey, reason: `Guests ${who} can't sit in exit rows.` };
  }
  return undefined;
}
