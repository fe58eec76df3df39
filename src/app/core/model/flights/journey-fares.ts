import { ProductClass } from '../booking/booking-codes';
import { addAmounts } from '../money/amounts';
import type { Availability, AvailabilityJourney, FareInfo } from './availability';

const ORDER: readonly string[] = Object.values(ProductClass);
const rank = ({ fares }: FareInfo) => ORDER.indexOf(fares[0]?.productClass ?? '');

/** The fares at which a journey can be bought, from the plainest product class up. */
export function getAvailableFaresByJourney({ results, faresAvailable }: Availability, journeyKey: string): FareInfo[] {
  const journeys = results.flatMap(({ trips }) => trips[0]?.journeysAvailableByMarket.journey ?? []);
  const keys = journeys.find((journey) => journey.journeyKey === journeyKey)?.fares.map(({ fareAvailabilityKey }) => fareAvailabilityKey);
  return (faresAvailable ?? [])
    .map(({ fareInfo }) => fareInfo)
    .filter(({ fareAvailabilityKey }) => keys?.includes(fareAvailabilityKey))
    .sort((a, b) => rank(a) - rank(b));
}

/** What the journey costs at least, for the first kind of guest; 0 without a fare. */
export function getFare({ journeyKey }: AvailabilityJourney, availability: Availability): number {
  const amounts = getAvailableFaresByJourney(availability, journeyKey).map(({ fares }) =>
    addAmounts(...fares.map(({ passengerFares }) => passengerFares[0]?.fareAmount ?? 0)),
  );
  return amounts.length ? Math.min(...amounts) : 0;
}
