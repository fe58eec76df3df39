import { BundleCode } from '../../model/booking/booking-codes';
import type { AvailabilityJourney } from '../../model/flights/availability';
import type { AvailabilityRequest } from '../../model/flights/availability-request';
import { addAmounts, subtractAmounts } from '../../model/money/amounts';
import { RewardMultipliers } from '../../model/money/reward-multipliers';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { getBundleVariant } from '../ecommerce/journey-items';
import { flightFields, getEquipmentTypes, getFlightNumbers } from '../ecommerce/journey-parameters';

/** A journey's offer for one guest, with a bundle or without. */
export interface OfferedFare {
  bundleCode?: BundleCode | string | null;
  productClass?: string | null;
  /** In dollars. */
  farePrice: number;
  farePoints?: number | null;
  /** In dollars. */
  bundleCost?: number | null;
  finalAvailableCount: number;
}

/** The currency in which fares are shown; `pointValue` is in dollars. */
export interface FareBasis {
  isPoints?: boolean;
  pointValue?: number | null;
}

export const isWithoutBundle = ({ bundleCode }: OfferedFare) => !bundleCode || bundleCode === (BundleCode.NO as string);

/** The price in whole dollars. For a bundle, it is the difference from the bare fare. */
export function getBundleItemPrice({ isPoints, pointValue }: FareBasis, fare: OfferedFare, baseFarePrice: number) {
  if (!isWithoutBundle(fare)) return Math.ceil(subtractAmounts(addAmounts(fare.bundleCost ?? 0, fare.farePrice), baseFarePrice));
  if (!isPoints) return Math.ceil(baseFarePrice);
  return Math.ceil(addAmounts(fare.farePrice, (fare.farePoints ?? 0) * (pointValue ?? RewardMultipliers.rewardToDollars)));
}

/** The item for a fare that is shown on a journey in the search results. */
export function buildFareItem(
  fare: OfferedFare,
  baseFarePrice: number,
  journey: AvailabilityJourney,
  { origin }: Pick<AvailabilityRequest, 'origin'>,
  isRoundTrip: boolean,
  basis: FareBasis,
): EcommerceItem {
  const { bundleCode, productClass } = fare;
  const direction = journey.designator.origin === origin ? 'outbound' : 'inbound';
  return {
    ...flightFields(journey),
    item_id: isWithoutBundle(fare) ? 'journey' : 'bundle',
    item_variant: (isWithoutBundle(fare) ? bundleCode || productClass : getBundleVariant(bundleCode)) ?? undefined,
    item_category2: isRoundTrip ? direction : 'one-way',
    price: getBundleItemPrice(basis, fare, baseFarePrice),
    quantity: 1,
    affiliation: [...new Set(getEquipmentTypes(journey))].join(', '),
    location_id: [...new Set(getFlightNumbers(journey))].join(', '),
  };
}
