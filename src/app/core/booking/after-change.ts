import type { Booking } from '../model/booking/booking';

/** What `AfterChange` needs to know of the trip as it was before the change. */
export type TripBefore = Pick<Booking, 'recordLocator' | 'journeys'>;

/** Everything that has to follow when the airline has changed a booked trip. */
export abstract class AfterChange {
  /** Call it once the change is committed. `after` is null if the changed booking couldn't be read. */
  abstract follow(before: TripBefore, after: Booking | null): void;
}
