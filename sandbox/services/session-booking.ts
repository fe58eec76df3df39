import type { Call } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking } from '../world/booking';
import { bookingForm } from './booking-form';
import { sessionOf } from './session-of';

/** The booking in the request's session. */
export function bookingOf(call: Call): Booking {
  const { booking } = sessionOf(call);
  if (!booking) throw new Refusal('NV1', 'The session holds no booking.');
  return booking;
}

/** Part of every successful answer of the gateway. */
export const done = { errorCode: null, errorMessage: null };

/** The answer to a change: the whole booking after the change. */
export const changed = (booking: Booking) => ({ booking: { fullBooking: bookingForm(booking) }, clientMutationId: null, ...done });
