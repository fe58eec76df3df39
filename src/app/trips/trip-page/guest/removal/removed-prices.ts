import type { Booking, Passenger, ServiceCharge } from '../../../../core/model/booking/booking';
import { addAmounts, roundAmount } from '../../../../core/model/money/amounts';
import { sumServiceCharges } from '../../../../core/model/money/service-charges';
import { ServiceChargeType } from '../../../../core/model/wire-enums';

const FARE_TYPES: readonly string[] = [ServiceChargeType.FarePrice, ServiceChargeType.Discount, ServiceChargeType.PromotionDiscount];
const isPoints = ({ type }: ServiceCharge) => type === ServiceChargeType.FarePoints;
const isFare = ({ type }: ServiceCharge) => FARE_TYPES.includes(type ?? '');

export const isTaxOrFee = (charge: ServiceCharge) => !isFare(charge) && !isPoints(charge);

/** The prices that one guest has paid, based on the booking before the removal. Fares contain the price for one guest of each type. */
export function removedPrices({ journeys }: Booking, { passengerTypeCode, fees }: Passenger) {
  const serviceCharges = journeys
    .flatMap(({ segments }) => segments)
    .flatMap((segment) => segment.fares ?? [])
    .flatMap(({ passengerFares }) => passengerFares ?? [])
    .filter(({ passengerType }) => passengerType === passengerTypeCode)
    .flatMap((fare) => fare.serviceCharges ?? []);
  const sumOf = (charges: readonly ServiceCharge[]) => roundAmount(sumServiceCharges(charges));
  return {
    baseFareAmount: sumOf(serviceCharges.filter(isFare)),
    baseFarePointAmount: serviceCharges.filter(isPoints).reduce((sum, { amount }) => sum + amount, 0),
    taxesAndFeesAmount: sumOf(serviceCharges.filter(isTaxOrFee)),
    addOns: addAmounts(...(fees ?? []).map((fee) => sumServiceCharges(fee.serviceCharges))),
    serviceCharges,
  };
}
