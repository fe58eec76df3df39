import type { SelectedFare } from '../../booking/results/fares/selected-fare';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { AvailabilityJourney } from '../../core/model/flights/availability';

/** The new fare of a journey that changes, with its prices for one guest. */
export type AdjustedFare = Pick<SelectedFare, 'fareKey' | 'bundleCode' | 'bundlePrice' | 'farePrice'>;

/** One flight change from start to finish. Its lists are in the order of the booked journeys. */
export interface AdjustJourneyConfig {
  getBookingRequest: BookingRequest;
  bookingKey: string;
  /** Which journeys change; undefined until the traveller has chosen. */
  isAdjustingJourneyFlags?: readonly boolean[];
  /** Undefined for a journey that stays. */
  newJourneys?: readonly (AvailabilityJourney | undefined)[];
  newFares?: readonly (AdjustedFare | undefined)[];
  /** Undefined until the session has the new flights. */
  sold?: SoldChange;
  /** Whether the change is committed. */
  isDone?: boolean;
  /** Whether any of the new flights was free of charge. */
  isExchange?: boolean;
}

/** The new flights in the session. */
export interface SoldChange {
  /** Which of the booked journeys the airline has moved, rather than selling a new one. */
  movedFlags: readonly boolean[];
  newJourneyKeys: readonly string[];
}
