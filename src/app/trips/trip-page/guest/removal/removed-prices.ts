import type { Booking, Passenger, ServiceCharge } from '../../../../core/model/booking/booking';
import { addAmounts, roundAmount, subtractAmounts } from '../../../../core/model/money/amounts';
import { infantTaxChargesOf } from '../../../../core/model/money/booking-totals';
import { sumServiceCharges } from '../../../../core/model/money/service-charges';
import { ServiceChargeType } from '../../../../core/model/wire-enums';
import { getJourneyPriceInfo } from '../../../../payment/changes/journey-price';
import { pointsInDollars } from '../../../../payment/purchase/reward-limits';

const FARE_TYPES: readonly string[] = [ServiceChargeType.FarePrice, ServiceChargeType.Discount, ServiceChargeType.PromotionDiscount];
const isPoints = ({ type }: ServiceCharge) => type === ServiceChargeType.FarePoints;
const isFare = ({ type }: ServiceCharge) => FARE_TYPES.includes(type ?? '');

export const isTaxOrFee = (charge: ServiceCharge) => !isFare(charge) && !isPoints(charge);

/**
 * The prices of one guest and the lap infant, based on the booking before the removal. Fares contain the price for one guest of each type.
 * With `bundlesInPoints`, bundles are priced in points if their fares are.
 */
export function removedPrices(booking: Booking, guest: Passenger, bundlesInPoints = false) {
  const { journeys, breakdown } = booking;
  const fares = journeys
    .flatMap(({ segments }) => segments)
    .flatMap((segment) => segment.fares ?? [])
    .flatMap(({ passengerFares }) => passengerFares ?? [])
    .filter(({ passengerType }) => passengerType === guest.passengerTypeCode)
    .flatMap((fare) => fare.serviceCharges ?? []);
  const serviceCharges = [...fares, ...journeys.flatMap((journey) => infantTaxChargesOf(guest, journey))];
  const bundlePoints = journeys
    .map((journey) => getJourneyPriceInfo(journey, { ...booking, passengers: [{ value: guest }] }, bundlesInPoints))
    .reduce((sum, { isBundleInPoints, bundlePrice }) => sum + (isBundleInPoints ? bundlePrice : 0), 0);
  const sumOf = (charges: readonly ServiceCharge[]) => roundAmount(sumServiceCharges(charges));
  const prices = {
    baseFareAmount: sumOf(serviceCharges.filter(isFare)),
    taxesAndFeesAmount: sumOf(serviceCharges.filter(isTaxOrFee)),
    addOns: subtractAmounts(
      addAmounts(...(guest.fees ?? []).map((fee) => sumServiceCharges(fee.serviceCharges))),
      pointsInDollars(bundlePoints),
    ),
  };
  return {
    ...prices,
    baseFarePointAmount: serviceCharges.filter(isPoints).reduce((sum, { amount }) => sum + amount, bundlePoints),
    /** The part that doesn't come back, because the trip isn't fully paid. */
    notPaidYet: Math.min(Math.max(breakdown?.balanceDue ?? 0, 0), addAmounts(...Object.values(prices))),
    serviceCharges,
  };
}
