import { hasTakenOff } from '../../core/booking/self-service/open-offers';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import type { KnownTrip } from './trip-reader';
import type { LoadedTrip } from './trip-service';

/** Tells guests who can't travel as booked how they learn what the airline offers them. */
export const CHOICES_UNKNOWN: Readonly<Record<NonNullable<SelfServableInfo['unknown']>, string>> = {
  logIn: 'Log in to rebook or get a refund.',
  tryAgain: "We couldn't load your choices.",
  support: 'Guest Support can tell you what your choices are.',
};

type JudgedTrip = Pick<KnownTrip, 'booking' | 'flightStatusResults'> & Partial<Pick<LoadedTrip, 'offlineView'>>;

/** Why the guests can't travel as booked; empty if they can. */
export function lostTextOf({ booking, flightStatusResults, offlineView }: JudgedTrip, index: number) {
  const status = flightStatusResults[index];
  return lostFlightText(status?.journey ?? booking.journeys[index]!, offlineView ? null : status);
}

export const isAnyFlightLost = (trip: JudgedTrip) => trip.booking.journeys.some((_, i) => !!lostTextOf(trip, i));

export function hasLeft({ flightStatusResults }: JudgedTrip, index: number) {
  const status = flightStatusResults[index];
  return !!status && hasTakenOff(status);
}

/** Whether the airline offers the guests a refund or another flight, which they would lose by changing or cancelling the trip as usual. */
export const hasOpenChoices = (trip: JudgedTrip & Pick<KnownTrip, 'selfServableInfo'>) =>
  !trip.offlineView && trip.selfServableInfo.selfServableChoices.length > 0 && trip.booking.journeys.some((_, i) => !hasLeft(trip, i));

/** Whether the airline may offer guests a free choice that they can't see yet. They would lose it by changing or cancelling the flight. */
export const mayBeFree = (trip: JudgedTrip & Pick<KnownTrip, 'selfServableInfo'>, index: number) =>
  !!trip.selfServableInfo.unknown && !!lostTextOf(trip, index) && !hasLeft(trip, index);

/** Why such a flight can't be changed or cancelled here; empty for all others. */
export const freeChoiceText = (trip: KnownTrip, index: number) =>
  mayBeFree(trip, index) ? CHOICES_UNKNOWN[trip.selfServableInfo.unknown!] : '';
