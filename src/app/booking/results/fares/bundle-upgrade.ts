import { BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney, FareInfo } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';

interface Step {
  bundleCode: BundleCode;
  productClass: ProductClass;
}

export const NO_FLEX_TO_QIRA_UPGRADE: Record<'from' | 'to', Step> = {
  from: { bundleCode: BundleCode.NO, productClass: ProductClass.NO },
  to: { bundleCode: BundleCode.QIRA, productClass: ProductClass.G },
};

/** Both bundles stand on the same fare. */
export const QIRA_TO_QIRER_UPGRADE: Record<'from' | 'to', Step> = {
  from: { bundleCode: BundleCode.QIRA, productClass: ProductClass.G },
  to: { bundleCode: BundleCode.QIRER, productClass: ProductClass.G },
};

type Counts = Partial<Record<string, number>>;

interface Upgrade extends Record<'from' | 'to', Step> {
  availability: Availability | null | undefined;
  journeys: readonly (AvailabilityJourney | null | undefined)[];
  passengerCounts: Counts;
  /** For the whole party, each guest by their type; otherwise for one guest. */
  multiPax?: boolean;
}

/** The guests of a search by type; lap infants are not among them. */
export const getPassengerTypeCounts = (passengers: AvailabilityRequest['passengers'] | null | undefined): Counts =>
  Object.fromEntries((passengers?.types ?? []).map(({ type, count }) => [type, count]));

/** What it costs in dollars to take the journeys with the next fare and bundle. It is not rounded, and may be below 0. */
export function calculateBundleUpgradeDifference({ availability, journeys, passengerCounts, from, to, multiPax = false }: Upgrade): number {
  if (!availability) return 0;
  const sum = <T extends { passengerType: string }>(prices: readonly T[], amountOf: (price: T) => number | null | undefined) =>
    multiPax
      ? prices.reduce((total, price) => total + (amountOf(price) ?? 0) * (passengerCounts[price.passengerType] ?? 0), 0)
      : prices[0]
        ? (amountOf(prices[0]) ?? 0)
        : 0;

  const priceOf = (journey: AvailabilityJourney, { bundleCode, productClass }: Step) => {
    const keys = journey.fares.map(({ fareAvailabilityKey }) => fareAvailabilityKey);
    const references = journey.fares.flatMap(({ details }) => details[0]?.bundleReferences ?? []);
    const isFare = ({ fareAvailabilityKey, fares }: FareInfo) =>
      keys.includes(fareAvailabilityKey) && fares[0]?.productClass === (productClass as string);
    const fare = availability.faresAvailable?.find(({ fareInfo }) => isFare(fareInfo))?.fareInfo;
    const bundle = availability.bundleOffers?.find(
      ({ bundleKey, bundleInfo }) => references.includes(bundleKey) && bundleInfo.bundleCode === (bundleCode as string),
    );
    return (
      (fare?.fares ?? []).reduce((total, { passengerFares }) => total + sum(passengerFares, ({ fareAmount }) => fareAmount), 0) +
      sum(bundle?.bundleInfo.bundlePrices ?? [], ({ totalPrice }) => totalPrice)
    );
  };
  return journeys.reduce((total, journey) => total + (journey ? priceOf(journey, to) - priceOf(journey, from) : 0), 0);
}
