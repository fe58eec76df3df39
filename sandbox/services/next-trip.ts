import type { Call, Service, Wire } from '../kernel/call';
import { clock } from '../world/clock';
import { operationOf } from '../world/operations';
import { MINUTE } from '../world/time';
import { tripsOf } from '../world/trips';
import { jsonBooking } from './json-booking';
import { memberOf } from './member-of';
import { done } from './session-booking';

/** The member's first trip that isn't over; a late plane is still on its way. */
function nextTrip(_: Wire, call: Call) {
  const now = clock.now();
  const next = tripsOf(memberOf(call), call.world.bookings).find(({ journeys }) => {
    const last = journeys.at(-1)!.segments.at(-1)!.legs.at(-1)!;
    return last.arrival + operationOf(last, now).arrivalDelay * MINUTE > now;
  });
  return { booking: { fullBooking: next ? jsonBooking(next.booking) : null }, ...done };
}

/** Which trip a member goes on next. */
export const nextTrips: Service = {
  path: 'gateway/my-trips',
  operations: { nextTrip: { nextTrip } },
};
