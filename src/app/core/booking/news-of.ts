import { ApiErrorCode, ApiErrors } from '../model/api-errors';
import type { Booking } from '../model/booking/booking';
import { lostFlightText } from '../model/flights/lost-flight';

type Flights = Pick<Booking, 'journeys'>;

/** For a trip that has lost a flight, or on which something else has changed. */
export const TRIP_CHANGED = ApiErrors.ERROR_MAP[ApiErrorCode.BookingChanged].displayMessage;

/**
 * Tells the traveller what has become of the flights since the app read the trip. Empty if everything that they have begun can go on. A
 * flight that was already cancelled then doesn't count, because they may be adding a bag to the other one, or exchanging this one.
 */
export function newsOf(before: Flights, now: Flights): string {
  const news = before.journeys.map((journey) => {
    const text = newsOfFlight(journey.journeyKey, now);
    return text === TRIP_CHANGED || !lostFlightText(journey, null) ? text : '';
  });
  return news.includes(TRIP_CHANGED) ? TRIP_CHANGED : (news.find(Boolean) ?? '');
}

/** Why nobody can travel on this flight any more; empty if they can. */
export function newsOfFlight(journeyKey: string, { journeys }: Flights): string {
  const journey = journeys.find((each) => each.journeyKey === journeyKey);
  return journey ? lostFlightText(journey, null) : TRIP_CHANGED;
}
