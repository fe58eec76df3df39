import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { clock } from '../world/clock';
import { flightOn } from '../world/schedule';
import type { Trip } from '../world/trips';
import { hasEnded, tripsOf } from '../world/trips';
import { jsonBooking } from './json-booking';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** The member's first trip that hasn't ended, even if it is late. If the request names two stations, the trip between them comes first. */
function nextTrip({ origin, destination }: Wire, call: Call) {
  const now = clock.now();
  const isBetween = ({ journeys }: Trip) =>
    journeys.some(({ segments }) => segments.some(({ legs }) => legs.some(({ from, to }) => from === origin && to === destination)));
  const ahead = tripsOf(memberOf(call), call.world.bookings).filter((trip) => !hasEnded(trip, now));
  const next = ahead.find(isBetween) ?? ahead[0];
  return { booking: { fullBooking: next ? jsonBooking(next.booking) : null }, ...done };
}

/** Anybody can sign up for notifications about a flight's delays. */
function enrollOneTimeTravelNotification({ input }: Wire) {
  const day = String(input.departureDate).slice(0, 10);
  if (!flightOn(String(input.flightNumber), day)) throw new Refusal('MT20', 'No such flight.');
  return done;
}

/** A member's next trip, and notifications about it. */
export const nextTrips: Service = {
  path: 'gateway/my-trips',
  operations: { nextTrip: { nextTrip }, enrollOneTimeTravelNotification: { enrollOneTimeTravelNotification } },
};
