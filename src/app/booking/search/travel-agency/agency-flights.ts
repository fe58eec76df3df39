import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { ProductClass } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import type { PaxTypeCriteria } from '../../../core/model/flights/availability-request';
import { getAvailableFaresByJourney } from '../../../core/model/flights/journey-fares';
import { calculateBundleUpgradeDifference, getPassengerTypeCounts, NO_FLEX_TO_QIRA_UPGRADE } from '../../results/fares/bundle-upgrade';
import { countSearchGuests } from './agency-link';

type Flights = readonly string[];
type Flown = { segments: readonly { identifier?: { carrierCode?: string | null; identifier?: string | null } | null }[] };

/** The flight numbers, such as "Q3214", one for each segment. */
export const journeyFlightDesignators = ({ segments }: Flown) =>
  segments.map(({ identifier }) => `${identifier?.carrierCode ?? ''}${identifier?.identifier ?? ''}`);

/** The journeys that consist of the given flights. Without return flights, only the outbound journey. */
export function matchJourneysByFlightNumbers({ results }: Availability, outbound: Flights, inbound: Flights = []) {
  const journeys = results.flatMap(({ trips }) => trips.flatMap((trip) => trip.journeysAvailableByMarket.journey));
  const find = (flights: Flights, taken?: AvailabilityJourney) =>
    journeys.find((journey) => journey !== taken && journeyFlightDesignators(journey).join() === flights.join().toUpperCase());
  const out = find(outbound);
  return inbound.length ? [out, find(inbound, out)] : [out];
}

export const findFareByProductClass = (availability: Availability, journeyKey: string, productClass: ProductClass) =>
  getAvailableFaresByJourney(availability, journeyKey).find(({ fares }) => fares[0]?.productClass === (productClass as string));

/** The journey's fare of a class, if it has seats for every guest. */
export function findFareWithSeats(availability: Availability, journey: AvailabilityJourney, productClass: ProductClass, guests: number) {
  const fare = findFareByProductClass(availability, journey.journeyKey, productClass);
  const details = journey.fares.find(({ fareAvailabilityKey }) => fareAvailabilityKey === fare?.fareAvailabilityKey)?.details ?? [];
  return details.length && details.every(({ availableCount }) => (availableCount ?? 0) >= guests) ? fare : undefined;
}

/** The keys needed to sell the journeys, each with a fare of its class; empty if one of them can't be sold that way. */
export function buildFareKeys(
  availability: Availability,
  journeys: readonly (AvailabilityJourney | undefined)[],
  classOf: (index: number) => ProductClass,
  guests: number,
): JourneyFareKey[] {
  const keys = journeys.flatMap((journey, i) => {
    const fare = journey && findFareWithSeats(availability, journey, classOf(i), guests);
    return fare ? [{ journeyKey: journey.journeyKey, fareAvailabilityKey: fare.fareAvailabilityKey }] : [];
  });
  return keys.length === journeys.length ? keys : [];
}

/**
 * The price per guest of upgrading all journeys from No Flex to Qira, in whole dollars; null if Qira isn't on sale or costs nothing extra.
 */
export function computeNoFlexUpgradePrice(
  availability: Availability,
  journeys: readonly (AvailabilityJourney | undefined)[],
  passengers: PaxTypeCriteria,
) {
  const guests = countSearchGuests(passengers);
  const isOffered = (journey: AvailabilityJourney | undefined) =>
    !!journey &&
    !!findFareByProductClass(availability, journey.journeyKey, ProductClass.NO) &&
    !!findFareWithSeats(availability, journey, ProductClass.G, guests);
  if (!journeys.every(isOffered)) return null;
  const passengerCounts = getPassengerTypeCounts(passengers);
  const price = calculateBundleUpgradeDifference({ availability, journeys, passengerCounts, ...NO_FLEX_TO_QIRA_UPGRADE });
  return price > 0 ? Math.ceil(price) : null;
}
