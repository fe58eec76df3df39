import type { Booking } from './booking';

/** The reservation system's answer to a change whose document also reads the session's booking. */
export interface BookingFromState {
  bookingFromState?: { booking?: Booking | null } | null;
}
