import { getFirstLegKey } from '../../core/flight-status/next-day-delays';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import type { KnownTrip } from './trip-reader';
import type { LoadedTrip } from './trip-service';

export const CHOICES_NEED_LOGIN = 'Log in to rebook or get a refund.';
export const CHOICES_UNREAD = "We couldn't load your choices.";

type JudgedTrip = Pick<KnownTrip, 'booking' | 'flightStatusResults'> & Partial<Pick<LoadedTrip, 'offlineView'>>;

/** Why the guests can't travel as booked; empty if they can. */
export function lostTextOf({ booking, flightStatusResults, offlineView }: JudgedTrip, index: number) {
  const status = flightStatusResults[index];
  return lostFlightText(status?.journey ?? booking.journeys[index]!, offlineView ? null : status);
}

export const isAnyFlightLost = (trip: JudgedTrip) => trip.booking.journeys.some((_, i) => !!lostTextOf(trip, i));

export const hasLeft = ({ booking, flightStatusResults }: JudgedTrip, index: number) =>
  !!flightStatusResults[index]?.actualDepartureDateTimes[getFirstLegKey(booking.journeys[index]!)];

/** Whether the airline may offer guests a free choice that they can't see yet. They would lose it by changing or cancelling the flight. */
export const mayBeFree = (trip: JudgedTrip & Pick<KnownTrip, 'selfServableInfo'>, index: number) =>
  !!trip.selfServableInfo.isUnread && !!lostTextOf(trip, index) && !hasLeft(trip, index);
