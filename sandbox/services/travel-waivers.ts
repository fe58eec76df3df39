import type { Call, Service } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { waiversFor } from '../world/travel-waivers';
import { memberOf } from './member-of';

function committedBooking(call: Call) {
  memberOf(call);
  const booking = call.world.bookings.all.find(({ key }) => key === call.params['key']);
  if (!booking) throw new Refusal('TW1', 'There is no such booking.');
  return booking;
}

/** Free changes that the airline allows in bad weather and similar cases. */
export const travelWaivers: Service = {
  path: 'gateway/travel-waiver',
  rest: {
    'GET bookings/:key/travel-waivers': (call) => ({ data: { travelWaivers: waiversFor(committedBooking(call)) } }),
    'POST bookings/:key/redeemed-travel-waivers': (call) => {
      const booking = committedBooking(call);
      const { travelWaiverId, travelWaiverOptionTypeId } = call.body as { travelWaiverId: string; travelWaiverOptionTypeId: string };
      // The dates aren't checked, because the changed flights may be outside the waiver's days.
      if (booking.redeemedWaivers?.includes(travelWaiverId)) throw new Refusal('TW2', 'The waiver is used up.');
      booking.redeemedWaivers = [...(booking.redeemedWaivers ?? []), travelWaiverId];
      return { data: { travelWaiverId, travelWaiverOptionTypeId } };
    },
  },
};
