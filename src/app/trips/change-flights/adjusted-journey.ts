import type { SelectedFare } from '../../booking/results/fares/selected-fare';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { AvailabilityJourney } from '../../core/model/flights/availability';

/** What a guest pays for the flight that takes the place of the booked one. */
export type AdjustedFare = Pick<SelectedFare, 'fareKey' | 'bundleCode' | 'bundlePrice' | 'farePrice'>;

/** One change of flights, from its beginning on. Its lists stand in the order of the booked journeys. */
export interface AdjustJourneyConfig {
  getBookingRequest: BookingRequest;
  bookingKey: string;
  /** Which journeys change; missing until the traveller has chosen. */
  isAdjustingJourneyFlags?: readonly boolean[];
  /** Without an entry where the booked flight stays. */
  newJourneys?: readonly (AvailabilityJourney | undefined)[];
  newFares?: readonly (AdjustedFare | undefined)[];
  /** Missing until the session has the new flights. */
  sold?: SoldChange;
  /** Whether the airline has the change. */
  isDone?: boolean;
  /** Whether some flight of it has cost nothing more. */
  isExchange?: boolean;
}

/** What the session has in place of the booked journeys. */
export interface SoldChange {
  /** Which of the booked ones the airline has moved, and not sold anew. */
  movedFlags: readonly boolean[];
  newJourneyKeys: readonly string[];
}
