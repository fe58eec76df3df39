import type { Call } from '../kernel/call';
import { Refusal } from '../kernel/call';
import type { Booking } from '../world/booking';
import { bookingForm } from './booking-form';
import { sessionOf } from './session-of';

/** The booking that the request's session holds. */
export function bookingOf(call: Call): Booking {
  const { booking } = sessionOf(call);
  if (!booking) throw new Refusal('NV1', 'The session holds no booking.');
  return booking;
}

/** Stands in every answer of the gateway that refuses nothing. */
export const done = { errorCode: null, errorMessage: null };

/** The answer of a write: the whole booking as it stands after it. */
export const changed = (booking: Booking) => ({ booking: { fullBooking: bookingForm(booking) }, clientMutationId: null, ...done });
