/*
 * Calculates what guests pay extra, or get back, when journeys move from one fare and bundle to
 * another. For each journey it looks up the complete price of both steps in the availability and
 * subtracts the old one from the new one, then adds up the differences. Prices are taken either
 * for one guest or weighted by the passenger counts, which callers can derive from their search.
 */
import { BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney, FareInfo } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';

interface Step {
  bundleCode: BundleCode;
  productClass: ProductClass;
}

/**
 * This step changes the product class as well as the bundle, so the difference between the two
 * fares is part of the price.
 */
export const NO_FLEX_TO_QIRA_UPGRADE: Record<'from' | 'to', Step> = {
  from: { bundleCode: BundleCode.NO, productClass: ProductClass.NO },
  to: { bundleCode: BundleCode.QIRA, productClass: ProductClass.G },
};

/** Both bundles are sold with the same fare. */
export const QIRA_TO_QIRER_UPGRADE: Record<'from' | 'to', Step> = {
  from: { bundleCode: BundleCode.QIRA, productClass: ProductClass.G },
  to: { bundleCode: BundleCode.QIRER, productClass: ProductClass.G },
};

type Counts = Partial<Record<string, number>>;

interface Upgrade extends Record<'from' | 'to', Step> {
  availability: Availability | null | undefined;
  journeys: readonly (AvailabilityJourney | null | undefined)[];
  /**
   * Read only if multiPax is true. A type that is absent here counts as no guests.
   */
  passengerCounts: Counts;
  /** Whether to price the whole group, with each guest's own type, or only one guest. */
  multiPax?: boolean;
}

/** The number of guests in a search by type, without lap infants. */
export const getPassengerTypeCounts = (passengers: AvailabilityRequest['passengers'] | null | undefined): Counts =>
  Object.fromEntries((passengers?.types ?? []).map(({ type, count }) => [type, count]));

/** The price in dollars of upgrading the journeys from one fare and bundle to another. Not rounded, and may be negative. */
export function calculateBundleUpgradeDifference({ availability, journeys, passengerCounts, from, to, multiPax = false }: Upgrade): number {
  if (!availability) return 0;
  // For one guest, the first listed price is used, whatever its passenger type. For a group,
  // prices of 45 for ADT and 40 for CHD with counts of 2 and 1 give 45 × 2 + 40 × 1 = 130.
  const sum = <T extends { passengerType: string }>(prices: readonly T[], amountOf: (price: T) => number | null | undefined) =>
    multiPax
      ? prices.reduce((total, price) => total + (amountOf(price) ?? 0) * (passengerCounts[price.passengerType] ?? 0), 0)
      : prices[0]
        ? (amountOf(prices[0]) ?? 0)
        : 0;

  // The full price of one step, not a difference. A fare or bundle that isn't found adds 0 instead
  // of failing.
  const priceOf = (journey: AvailabilityJourney, { bundleCode, productClass }: Step) => {
    const keys = journey.fares.map(({ fareAvailabilityKey }) => fareAvailabilityKey);
    // Bundle references are read from the first detail of each fare and pooled for the whole
    // journey.
    const references = journey.fares.flatMap(({ details }) => details[0]?.bundleReferences ?? []);
    // The availability lists fares of other journeys too, so the key must belong to this journey.
    // The product class is compared on the first entry of the fare.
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
  // A missing journey adds 0, so callers can pass a direction that isn't chosen yet.
  return journeys.reduce((total, journey) => total + (journey ? priceOf(journey, to) - priceOf(journey, from) : 0), 0);
}
