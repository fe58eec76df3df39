import type { FareDifferences } from '../../core/model/booking/adjust-journey-fare';
import { calculateAdjustJourneyFare, isWithinExchangeWindow } from '../../core/model/booking/adjust-journey-fare';
import type { Booking } from '../../core/model/booking/booking';
import type { AdjustJourneyConfig } from './adjusted-journey';
import type { OriginalPrice } from './original-prices';

/** What the change of one journey means for a guest's price. */
export interface FareProperties extends FareDifferences {
  /** The new flight costs nothing more: the airline owes it, or has a waiver for it. */
  exchange: boolean;
}

/** For each booked journey, from the chosen fares. Without one the differences are no numbers. */
export const calculateFareProperties = (
  { journeys }: Booking,
  { isAdjustingJourneyFlags, newJourneys, newFares }: AdjustJourneyConfig,
  originals: readonly OriginalPrice[],
  allowFareOverride: boolean,
): FareProperties[] =>
  journeys.map(({ designator }, i) => {
    const [original, fare] = [originals[i], newFares?.[i]];
    const exchange =
      !!isAdjustingJourneyFlags?.[i] &&
      isWithinExchangeWindow(designator.departure, newJourneys?.[i]?.designator.departure, allowFareOverride);
    const differences = calculateAdjustJourneyFare(
      exchange,
      original?.farePrice ?? NaN,
      fare?.farePrice ?? NaN,
      original?.bundlePrice ?? NaN,
      fare?.bundlePrice ?? NaN,
      original?.bundleCode === fare?.bundleCode,
    );
    return { exchange, ...differences };
  });

/**
 * Whether the airline moves the journey, with all that is on it. Otherwise it is given back, and the new one bought: a move never gives
 * money back.
 */
export function shouldUseMoveTrip(properties: FareProperties, hasWaiver: boolean, keepsBundle: boolean) {
  const { exchange, priceDiff } = properties;
  return exchange || (keepsBundle && priceDiff <= 0) || (hasWaiver && !(priceDiff < 0));
}
