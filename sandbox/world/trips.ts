import type { Booking } from './booking';
import { scheduleOf } from './booking';
import type { Bookings } from './bookings';
import type { Member } from './members';
import { isOver, operationOf } from './operations';
import type { Journey } from './schedule';

/** A committed booking with its journeys from the current timetable. */
export interface Trip {
  booking: Booking & { locator: string; key: string };
  journeys: Journey[];
}

/** The trips with the member's number, and those that the member has added by their code. A trip without flights has ended. */
export function tripsOf({ customerNumber, addedTrips }: Member, bookings: Bookings): Trip[] {
  const isOwn = ({ locator, guests, contacts }: Booking) =>
    addedTrips.has(locator ?? '') || [...guests, ...contacts].some((person) => person.customerNumber === customerNumber);
  return bookings.all
    .filter((booking): booking is Trip['booking'] => !!booking.key && booking.journeys.length > 0 && isOwn(booking))
    .map((booking) => ({ booking, journeys: booking.journeys.map(scheduleOf) }))
    .sort((a, b) => a.journeys[0]!.departure - b.journeys[0]!.departure);
}

/** Whether the last flight has landed. */
export const hasEnded = ({ journeys }: Trip, now: number) => isOver(journeys.at(-1)!.segments.at(-1)!.legs.at(-1)!, now);

/** The state of the first leg that doesn't run as planned. */
export function troubleOf({ journeys }: Trip, now: number) {
  const legs = journeys.flatMap(({ segments }) => segments.flatMap((segment) => segment.legs));
  return legs
    .filter((leg) => !isOver(leg, now))
    .map((leg) => operationOf(leg, now))
    .find(({ cancelled, departureDelay, arrivalDelay }) => cancelled || departureDelay || arrivalDelay);
}
