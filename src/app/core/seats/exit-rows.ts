import type { Booking, Journey } from '../model/booking/booking';
import { assistanceOf } from '../model/booking/ssr-codes';
import { ageOn, dayOf } from '../model/time/calendar-day';
import { isInExitRow } from './booked-seats';

// Only the session's booking knows the exit rows. The seats of a committed one lack their properties.

/** In years, on the day of the flight. */
export const LEAST_AGE_IN_EXIT_ROW = 15;

/** A guest who has to change seats on a journey. */
export interface MisplacedGuest {
  journeyKey: string;
  passengerKey: string;
  reason: string;
}

const staysInExitRow = ({ segments }: Journey) =>
  segments.flatMap(({ passengerSegment, designator }) =>
    passengerSegment.flatMap(({ value }) => (value.seats?.some(isInExitRow) ? { ...value, departure: designator.departure } : [])),
  );

/** The first journey on which the guest sits in an exit row. */
export const findJourneyInExitRow = ({ journeys }: Booking, passengerKey: string | undefined) =>
  journeys.find((journey) => staysInExitRow(journey).some((stay) => stay.passengerKey === passengerKey));

/** The first guest in an exit row who couldn't help in an emergency. */
export function findMisplacedGuest({ journeys, passengers }: Booking): MisplacedGuest | undefined {
  const all = journeys.flatMap((journey) => staysInExitRow(journey).map((stay) => ({ ...stay, journeyKey: journey.journeyKey })));
  for (const { journeyKey, passengerKey, ssrs, departure } of all) {
    const guest = passengers.find(({ value }) => value.passengerKey === passengerKey)?.value;
    const needsAssistance = ssrs?.some(({ ssrCode }) => assistanceOf(ssrCode));
    const isTooYoung = ageOn(dayOf(departure), dayOf(guest?.info?.dateOfBirth)) < LEAST_AGE_IN_EXIT_ROW;
    const who = needsAssistance ? 'who need assistance' : isTooYoung ? `under ${LEAST_AGE_IN_EXIT_ROW}` : '';
    if (who) return { journeyKey, passengerKey, reason: `Guests ${who} can't sit in exit rows.` };
  }
  return undefined;
}
