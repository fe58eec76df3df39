import type { Booking } from '../model/booking/booking';
import { countInfants } from '../model/booking/booking-predicates';
import type { LoyaltyFilter } from '../model/booking/request-codes';
import type { PaxTypeCriteria } from '../model/flights/availability-request';
import { getPaxTypeCriteriaFromBooking } from '../model/flights/availability-request';

/** A journey and the fare at which it was offered. */
export interface JourneyFareKey {
  journeyKey: string;
  fareAvailabilityKey: string;
}

/** The journeys and guests that the gateway adds to the session's booking. */
export interface TripToSell {
  preventOverlap: boolean;
  keys: JourneyFareKey[];
  suppressPassengerAgeValidation: boolean;
  passengers: PaxTypeCriteria;
  currencyCode: string;
  /** Lap infants. */
  infantCount: number;
  /** The agency that sells the trip. */
  sourceOrganization?: string | null;
  loyalty?: LoyaltyFilter;
}

/** A request for a booking's guests with the given journeys, or for the guests alone. */
export const tripForGuestsOf = (booking: Booking, keys: JourneyFareKey[] = []): TripToSell => ({
  preventOverlap: true,
  keys,
  suppressPassengerAgeValidation: true,
  passengers: { ...getPaxTypeCriteriaFromBooking(booking), residentCountry: 'US' },
  currencyCode: 'USD',
  infantCount: countInfants(booking.passengers),
});
