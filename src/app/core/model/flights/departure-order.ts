import type { Booking, Journey } from '../booking/booking';
import { futureJourneyFilter } from '../booking/booking-filters';
import { airlineNow } from '../time/airline-now';
import type { KnownStatus } from './journey-times';
import { journeyDateTimeInUtc } from './journey-times';

type Statuses = readonly KnownStatus[] | null | undefined;

// For sorting. Each journey or booking is followed by its live status or statuses.

export const journeysByDepartureDateSort = (a: Journey, statusA: KnownStatus, b: Journey, statusB: KnownStatus) =>
  Date.parse(journeyDateTimeInUtc(a, statusA, true)) - Date.parse(journeyDateTimeInUtc(b, statusB, true));

export const bookingsByDepartureDateSort = (a: Booking, statusesA: Statuses, b: Booking, statusesB: Statuses) =>
  journeysByDepartureDateSort(a.journeys[0]!, statusesA?.[0], b.journeys[0]!, statusesB?.[0]);

const indexOfNext = ({ journeys }: Booking, statuses: Statuses, now: number) =>
  journeys.findIndex((journey, i) => futureJourneyFilter(journey, statuses?.[i], false, now));

/** Sorts by the first journey that hasn't arrived yet; a booking without one comes last. */
export function futureBookingsByDepartureDateSort(a: Booking, statusesA: Statuses, b: Booking, statusesB: Statuses, now = airlineNow()) {
  const [nextA, nextB] = [indexOfNext(a, statusesA, now), indexOfNext(b, statusesB, now)];
  const [journeyA, journeyB] = [a.journeys[nextA], b.journeys[nextB]];
  if (!journeyA || !journeyB) return Number(!journeyA) - Number(!journeyB);
  return journeysByDepartureDateSort(journeyA, statusesA?.[nextA], journeyB, statusesB?.[nextB]);
}

/** The current or next journey, or the first one if all have arrived. */
export const getNextJourney = (booking: Booking, statuses: Statuses, now = airlineNow()) =>
  booking.journeys[indexOfNext(booking, statuses, now)] ?? booking.journeys[0];
