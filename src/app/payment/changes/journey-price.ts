import type { Booking, Journey } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts, roundAmount } from '../../core/model/money/amounts';
import { ALL_PAX_TYPES, mergeFaresByPaxType, multiplyChargesByPaxType, sumFareCharges } from '../../core/model/money/fares';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { sumPromotionDiscountCharges, sumServiceCharges } from '../../core/model/money/service-charges';
import { ServiceChargeType } from '../../core/model/wire-enums';

/** All guests except lap infants. */
export const SEATED_PAX_TYPES = ALL_PAX_TYPES.filter((type) => type !== (PAXTypes.INFT as string));

/** The price of a journey's fare and bundle for all guests together. */
export interface JourneyPriceInfo {
  /** The code of the bundle, or of the fare's class. */
  fareType?: string;
  farePrice: number;
  baseFare: number;
  /** What a promo code takes off the base fare. */
  promoDiscount: number;
  baseFarePoints: number;
  /** In points if `isBundleInPoints` is true. */
  bundlePrice: number;
  isBundleInPoints: boolean;
  /** The tax included in the price of the bundle. */
  bundleFee: number;
}

/** With `bundlesInPoints`, the bundle is priced in points if its fare is. */
export function getJourneyPriceInfo(journey: Journey, { passengers }: Booking, bundlesInPoints = false): JourneyPriceInfo {
  const segment = journey.segments[0];
  const fareType = segment?.passengerSegment[0]?.value.bundleCode || segment?.fares?.[0]?.productClass || undefined;
  const charges = multiplyChargesByPaxType(mergeFaresByPaxType(journey, SEATED_PAX_TYPES), passengers);
  const sumOf = (wanted: ServiceChargeType) => addAmounts(...charges.filter(({ type }) => type === wanted).map(({ amount }) => amount));
  const baseFarePoints = sumOf(ServiceChargeType.FarePoints);
  const isBundleInPoints = bundlesInPoints && baseFarePoints > 0;

  const bundleCharges = passengers.map(({ value }) => {
    const fee = value.fees?.find(({ code, flightReference }) => code === fareType && flightReference === segment?.flightReference);
    return fee?.serviceCharges ?? [];
  });
  const bundleDollars = addAmounts(...bundleCharges.map((each) => sumServiceCharges(each)));
  return {
    fareType,
    farePrice: roundAmount(sumFareCharges(charges)),
    baseFare: sumOf(ServiceChargeType.FarePrice),
    promoDiscount: sumPromotionDiscountCharges(charges),
    baseFarePoints,
    bundlePrice: isBundleInPoints ? dollarsInPoints(bundleDollars) : bundleDollars,
    isBundleInPoints,
    bundleFee: addAmounts(
      ...bundleCharges.flatMap((each) => each.filter(({ code }) => code === FeeCode.BundleFederalExciseTax).map(({ amount }) => amount)),
    ),
  };
}
