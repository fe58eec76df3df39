import type { Segment } from '../../core/model/booking/booking';
import type { SeatMapWithFees } from '../../core/seats/seat-map';

/** One flight of the booking, and what may be done with its seats. */
export interface FlightSeats {
  segment: Segment;
  /** Null when the airline has none for this flight. */
  seatMap: SeatMapWithFees | null;
  /** Whether the flight takes part in this visit. */
  canView: boolean;
  canEdit: boolean;
  /** Not within a day of the departure: then seats may only be added or bettered. */
  canRemove: boolean;
  /** Of each guest, in the booking's order. */
  bundleCodes: readonly string[];
}
