/*
 * Describes a complete booking as a purchase event. The shared ecommerce fields form the base, and
 * the booking's identity, payments, discounts and items are laid over them. Whether it was paid in
 * points is read from the payments once and then decides the prices of the items, the points
 * earned and the stated basis.
 */
import type { Booking } from '../../model/booking/booking';
import { addAmounts, roundAmount } from '../../model/money/amounts';
import { getBookingBuddyDiscount } from '../../model/money/buddy-discount';
import { getSsrs } from '../../requests/booked-ssrs';
import { analyticsTime } from '../ecommerce/journey-parameters';
import { getBasis, getSharedEcommerceObject } from '../ecommerce/shared-parameters';
import { amountOf, getPaymentTypes, isPaidInPoints, isReward } from './payments';
import type { PurchaseContext } from './purchase-context';
import { earnedWith } from './purchase-context';
import { getItems } from './purchase-items';
import { getSpecialAssistanceParams } from './special-assistance';

/** The fields that identify a booking. */
export const identifyBooking = ({ bookingKey, recordLocator, info }: Booking) => ({
  transaction_id: bookingKey,
  record_locator: recordLocator,
  booking_date: analyticsTime(info?.bookedDate),
});

/** The purchase of a whole booking. */
export function getSuccessfulPurchase(booking: Booking, context: PurchaseContext, includeTdc: boolean) {
  const { extras, car, hotel, paymentMethod } = context;
  const { multiplier: pointValue, rateSource } = context.worth;
  const { breakdown, payments } = booking;
  const isPoints = isPaidInPoints(payments);
  // Either code may be missing. Those present are joined with "|" below, and without any the
  // coupon field is left out.
  const coupons = [booking.typeOfSale?.promotionCode, getBookingBuddyDiscount(booking)?.discountCode].filter(Boolean);
  // The type check below keeps a discount of 0 in the event and leaves out only a missing one.
  const discount = breakdown?.journeyTotals?.totalDiscount;
  // The order matters, because later fields replace earlier ones. `getBasis` comes last to
  // override the basis from the shared object, which goes by the points still due and not by the
  // payments. The applied points are an amount of money: reward payments plus the booking's points
  // times their value, so 5000 points at 0.01 add 50. Without a point value, 0.01 is used.
  return {
    ...getSharedEcommerceObject(booking, extras, { car, pointValue, rateSource, useTotalPoints: true, includeTdc }),
    ...identifyBooking(booking),
    ...getSpecialAssistanceParams(getSsrs(booking)),
    paid_status: booking.info?.paidStatus,
    payment_type: getPaymentTypes(payments),
    payment_method: paymentMethod,
    tavro_points_applied: addAmounts(
      ...(payments ?? []).filter(isReward).map(amountOf),
      (breakdown?.totalPoints ?? 0) * (pointValue || 0.01),
    ),
    tavro_points_earned: isPoints ? null : earnedWith(booking, context),
    ...(coupons.length && { coupon: coupons.join('|') }),
    ...(typeof discount === 'number' && { discount: roundAmount(discount) }),
    items: getItems(booking, { extras, car, hotel, isPoints, pointValue }),
    ...getBasis(isPoints, pointValue, rateSource),
  };
}
