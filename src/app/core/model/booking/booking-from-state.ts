import type { Booking } from './booking';

/** What the reservation system answers to a change whose document reads the session's booking again. */
export interface BookingFromState {
  bookingFromState?: { booking?: Booking | null } | null;
}
