import type { Fare, Journey, PassengerSegment } from '../../../core/model/booking/booking';
import { isNormalSegment } from '../../../core/model/booking/booking-predicates';
import { isWithAgency } from '../../trip/booking-kinds';
import { isAnyFlightLost } from '../../trip/lost-flights';
import type { LoadedTrip } from '../../trip/trip-service';

/** The journey that the offers are for. */
export interface OfferJourney {
  journey: Journey;
  journeyIndex: number;
  fares: readonly Fare[];
  /** Each guest's bookings on each of its flights. */
  passengerSegments: readonly PassengerSegment[];
}

const areAlike = (codes: readonly (string | null | undefined)[]) => codes.every((code) => (code ?? '') === (codes[0] ?? ''));

/**
 * The first journey that can still be changed. Null if the guests can't travel as booked, if they or the flights have different fares, or
 * until a travel agency is paid.
 */
export function findOfferJourney(trip: LoadedTrip): OfferJourney | null {
  const { booking, canEditJourneyFlags } = trip;
  const journeyIndex = booking.journeys.findIndex(({ segments }, i) => canEditJourneyFlags[i] && segments.every(isNormalSegment));
  const journey = booking.journeys[journeyIndex];
  if (!journey || isAnyFlightLost(trip) || isWithAgency(trip)) return null;
  const fares = journey.segments.flatMap((segment) => segment.fares ?? []);
  const passengerSegments = journey.segments.flatMap(({ passengerSegment }) => passengerSegment.map(({ value }) => value));
  const isUniform =
    areAlike(fares.map(({ productClass }) => productClass)) && areAlike(passengerSegments.map(({ bundleCode }) => bundleCode));
  return isUniform ? { journey, journeyIndex, fares, passengerSegments } : null;
}
