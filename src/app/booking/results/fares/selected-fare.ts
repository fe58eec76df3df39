import { ADULT_PAX_TYPES, BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney } from '../../../core/model/flights/availability';
import { getAvailableFaresByJourney } from '../../../core/model/flights/journey-fares';
import { ServiceChargeType } from '../../../core/model/wire-enums';
import { bundlePriceOf, farePointsOf, farePriceOf, faresOfJourney, fareUnder } from './journey-fares';
import type { FarePrices } from './prices';

/** The chosen fare and bundle for one direction, priced for one guest. */
export interface SelectedFare extends FarePrices {
  /** Empty if the journey has no such fare. */
  fareKey: string;
  /** Only set for fares that can't have bundles. */
  productClass: string | null;
  bundleCode: string;
}

/** The price of the journey with a bundle. Travel agents also see fares that can't have bundles, and then get the first of all fares. */
export function getSelectedFare(
  availability: Availability,
  journey: AvailabilityJourney,
  bundleCode?: string,
  forTravelPro = false,
): SelectedFare {
  if (forTravelPro && !hasBrandedFares(availability, journey)) return plainFare(availability, journey, bundleCode);
  const fares = faresOfJourney(availability, journey);
  // Without a bundle, this uses the fare that bundles are added to, even though the result has the bare fare's code.
  const fare = bundleCode ? fareUnder(bundleCode, fares) : fares.branded;
  return {
    fareKey: fare?.fareAvailabilityKey ?? '',
    productClass: '',
    bundleCode: bundleCode ?? BundleCode.NO,
    bundlePrice: bundleCode ? bundlePriceOf(availability, journey, fare, bundleCode) : 0,
    farePrice: farePriceOf(fare),
    farePoints: farePointsOf(fare, fares),
  };
}

/** Whether the journey is sold as usual: as a bare fare or with a bundle. */
function hasBrandedFares(availability: Availability, { journeyKey }: AvailabilityJourney) {
  const fares = getAvailableFaresByJourney(availability, journeyKey).flatMap((each) => each.fares);
  const classes = new Set(fares.map(({ productClass }) => productClass));
  return classes.size === 2 && classes.has(ProductClass.NO) && classes.has(ProductClass.G);
}

function plainFare(availability: Availability, { journeyKey }: AvailabilityJourney, bundleCode = ''): SelectedFare {
  const [fare] = getAvailableFaresByJourney(availability, journeyKey);
  const productClass = fare?.fares[0]?.productClass;
  if (!fare || !productClass) throw new Error('Invalid Fare');
  const adults = fare.fares
    .filter((each) => each.productClass === productClass)
    .flatMap(({ passengerFares }) => passengerFares.find(({ passengerType }) => ADULT_PAX_TYPES.includes(passengerType)) ?? []);
  const pointsOf = ({ serviceCharges }: (typeof adults)[number]) =>
    serviceCharges.find(({ type }) => type === ServiceChargeType.FarePoints)?.amount ?? 0;
  return {
    fareKey: fare.fareAvailabilityKey,
    productClass,
    bundleCode,
    bundlePrice: 0,
    farePrice: adults.reduce((sum, { fareAmount }) => sum + (fareAmount ?? 0), 0),
    farePoints: adults.reduce((sum, each) => sum + pointsOf(each), 0),
  };
}
