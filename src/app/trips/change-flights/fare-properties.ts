import type { FareDifferences } from '../../core/model/booking/adjust-journey-fare';
import { calculateAdjustJourneyFare, isWithinExchangeWindow } from '../../core/model/booking/adjust-journey-fare';
import type { Booking } from '../../core/model/booking/booking';
import type { AdjustJourneyConfig } from './adjusted-journey';
import type { OriginalPrice } from './original-prices';

/** How the change of one journey affects the price for a guest. */
export interface FareProperties extends FareDifferences {
  /** The new flight is free of charge, because the airline owes it or there is a waiver. */
  exchange: boolean;
}

/** Calculates the properties of each booked journey from the chosen fares. Without a chosen fare, the differences are NaN. */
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
 * Whether the airline moves the journey with all its extras. Otherwise the old one is cancelled and the new one sold, because moving a
 * journey never refunds money.
 */
export function shouldUseMoveTrip(properties: FareProperties, hasWaiver: boolean, keepsBundle: boolean) {
  const { exchange, priceDiff } = properties;
  return exchange || (keepsBundle && priceDiff <= 0) || (hasWaiver && !(priceDiff < 0));
}
