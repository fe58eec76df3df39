import type { Booking } from './booking';
import { scheduleOf } from './booking';
import type { Bookings } from './bookings';
import type { Member } from './members';
import { operationOf } from './operations';
import type { Journey } from './schedule';

/** A committed booking as its flights lie now, all of them in order. */
export interface Trip {
  booking: Booking & { locator: string; key: string };
  journeys: Journey[];
}

/** Whoever flies with a member's number, or was added by the code, belongs to the member's trips. A trip without flights has ended. */
export function tripsOf({ customerNumber, addedTrips }: Member, bookings: Bookings): Trip[] {
  const isOwn = ({ locator, guests, contacts }: Booking) =>
    addedTrips.has(locator ?? '') || [...guests, ...contacts].some((person) => person.customerNumber === customerNumber);
  return bookings.all
    .filter((booking): booking is Trip['booking'] => !!booking.key && booking.journeys.length > 0 && isOwn(booking))
    .map((booking) => ({ booking, journeys: booking.journeys.map(scheduleOf) }))
    .sort((a, b) => a.journeys[0]!.departure - b.journeys[0]!.departure);
}

/** How the first leg that fares otherwise than planned fares. */
export function troubleOf({ journeys }: Trip, now: number) {
  const legs = journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.legs));
  return legs
    .filter(({ arrival }) => arrival > now)
    .map((leg) => operationOf(leg, now))
    .find(({ cancelled, departureDelay, arrivalDelay }) => cancelled || departureDelay || arrivalDelay);
}
