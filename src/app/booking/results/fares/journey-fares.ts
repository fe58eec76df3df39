import { BundleCode, ProductClass } from '../../../core/model/booking/booking-codes';
import type { Availability, AvailabilityJourney, FareInfo } from '../../../core/model/flights/availability';
import { getAvailableFaresByJourney } from '../../../core/model/flights/journey-fares';
import { ServiceChargeType } from '../../../core/model/wire-enums';

// Prices of a journey for one guest. A buddy discount can leave fractions of a cent, so round before showing or multiplying them.

/** A journey has two fares: the bare one, and the one that bundles are added to. */
export interface JourneyFares {
  noFlex?: FareInfo;
  branded?: FareInfo;
}

export function faresOfJourney(availability: Availability, { journeyKey }: AvailabilityJourney): JourneyFares {
  const fares = getAvailableFaresByJourney(availability, journeyKey);
  const ofClass = (productClass: ProductClass) => fares.find(({ fares: [first] }) => first?.productClass === productClass);
  return { noFlex: ofClass(ProductClass.NO), branded: ofClass(ProductClass.G) };
}

export const fareUnder = (bundleCode: string, { noFlex, branded }: JourneyFares) =>
  bundleCode === (BundleCode.NO as string) ? noFlex : branded;

export const farePriceOf = (fare: FareInfo | undefined) =>
  (fare?.fares ?? []).reduce((sum, { passengerFares }) => sum + (passengerFares[0]?.fareAmount ?? 0), 0);

/** The airline may list points only for the bare fare. They then apply to every bundle. */
export const farePointsOf = (fare: FareInfo | undefined, { noFlex }: JourneyFares) =>
  sumOfCharges(fare, ServiceChargeType.FarePoints) || sumOfCharges(noFlex, ServiceChargeType.FarePoints);

export const sumOfCharges = (fare: FareInfo | undefined, type: ServiceChargeType) =>
  (fare?.fares ?? []).reduce(
    (sum, { passengerFares }) => sum + (passengerFares[0]?.serviceCharges.find((charge) => charge.type === type)?.amount ?? 0),
    0,
  );

/** The price of the bundle on top of the fare, in dollars; 0 if the journey doesn't offer the bundle. */
export function bundlePriceOf(
  { bundleOffers }: Availability,
  journey: AvailabilityJourney,
  fare: FareInfo | undefined,
  bundleCode: string,
) {
  const offered = journey.fares
    .filter(({ fareAvailabilityKey }) => fareAvailabilityKey === fare?.fareAvailabilityKey)
    .flatMap(({ details }) => details.flatMap(({ bundleReferences }) => bundleReferences ?? []));
  const offer = bundleOffers?.find(({ bundleKey, bundleInfo }) => offered.includes(bundleKey) && bundleInfo.bundleCode === bundleCode);
  return offer?.bundleInfo.bundlePrices[0]?.totalPrice ?? 0;
}
