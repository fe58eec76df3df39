import type { Booking } from '../model/booking/booking';

/** Everything that has to follow when the airline has changed a booked trip. */
export abstract class AfterChange {
  /** Call it once the change is committed. `after` is null while the changed booking couldn't be read. */
  abstract follow(before: Booking, after: Booking | null): void;
}
