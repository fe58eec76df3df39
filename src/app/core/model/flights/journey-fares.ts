/*
 * Joins a journey to its fares and derives its lowest price. The journey refers to its fares by
 * key, while their details are in a separate list of the availability, so both are needed; the
 * price is taken from the joined list.
 */
import { ProductClass } from '../booking/booking-codes';
import { addAmounts } from '../money/amounts';
import type { Availability, AvailabilityJourney, FareInfo } from './availability';

const ORDER: readonly string[] = Object.values(ProductClass);
/**
 * A product class missing from the order gets -1 and so sorts first.
 */
const rank = ({ fares }: FareInfo) => ORDER.indexOf(fares[0]?.productClass ?? '');

/** A journey's available fares, from the plainest product class up. */
export function getAvailableFaresByJourney({ results, faresAvailable }: Availability, journeyKey: string): FareInfo[] {
  const journeys = results.flatMap(({ trips }) => trips[0]?.journeysAvailableByMarket.journey ?? []);
  // Stays undefined for an unknown journey key, and the filter below then drops every fare.
  const keys = journeys.find((journey) => journey.journeyKey === journeyKey)?.fares.map(({ fareAvailabilityKey }) => fareAvailabilityKey);
  return (faresAvailable ?? [])
    .map(({ fareInfo }) => fareInfo)
    .filter(({ fareAvailabilityKey }) => keys?.includes(fareAvailabilityKey))
    .sort((a, b) => rank(a) - rank(b));
}

/** The journey's lowest price for the first type of guest; 0 without a fare. */
export function getFare({ journeyKey }: AvailabilityJourney, availability: Availability): number {
  const amounts = getAvailableFaresByJourney(availability, journeyKey).map(({ fares }) =>
    addAmounts(...fares.map(({ passengerFares }) => passengerFares[0]?.fareAmount ?? 0)),
  );
  // `Math.min()` without arguments is Infinity, hence the check for an empty list. Totals of 90
  // and 80 give 80.
  return amounts.length ? Math.min(...amounts) : 0;
}
