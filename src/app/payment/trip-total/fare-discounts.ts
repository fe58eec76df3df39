import type { Booking } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { addAmounts } from '../../core/model/money/amounts';
import { passengerFaresOf } from '../../core/model/money/fares';
import { ServiceChargeType } from '../../core/model/wire-enums';

/** The discounts on the fares of all guests: for a buddy, and from a promotion. */
export interface FareDiscountTotals {
  discount: number;
  promotionDiscount: number;
}

export function sumFareDiscounts({ journeys, passengers }: Booking): FareDiscountTotals {
  const types = passengers.map(({ value }) => value.passengerTypeCode || PAXTypes.ADT);
  const charges = journeys.flatMap(passengerFaresOf).flatMap(({ passengerType, serviceCharges }) => {
    const count = types.filter((type) => type === passengerType).length || 1;
    return (serviceCharges ?? []).map(({ type, amount }) => ({ type, amount: Math.abs(amount) * count }));
  });
  const sumOf = (wanted: ServiceChargeType) => addAmounts(...charges.filter(({ type }) => type === wanted).map(({ amount }) => amount));
  return { discount: sumOf(ServiceChargeType.Discount), promotionDiscount: sumOf(ServiceChargeType.PromotionDiscount) };
}

// Cached, because the trip total is rebuilt with every change outside the booking, and this goes through all charges.
const known = new WeakMap<Booking, FareDiscountTotals>();

export function getFareDiscountTotals(booking: Booking): FareDiscountTotals {
  const totals = known.get(booking) ?? sumFareDiscounts(booking);
  known.set(booking, totals);
  return totals;
}

export const getFareDiscountTotal = (booking: Booking) => getFareDiscountTotals(booking).discount;
export const getFarePromotionDiscountTotal = (booking: Booking) => getFareDiscountTotals(booking).promotionDiscount;
