import type { Booking, Payment } from '../../model/booking/booking';
import { addAmounts, subtractAmounts } from '../../model/money/amounts';
import { PaymentCode } from '../../model/payment/payment-code';
import { getSsrs } from '../../requests/booked-ssrs';
import { getTotalTaxes } from '../ecommerce/car-item';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { isSame } from '../ecommerce/is-same';
import { getBasis, getSharedEcommerceObject, getTechnologyDevelopmentCharge } from '../ecommerce/shared-parameters';
import { identifyBooking } from './new-booking';
import { amountOf, getNewPayments, getPaymentTypes, isPaidInPoints, isReward } from './payments';
import type { PurchaseContext } from './purchase-context';
import { earnedWith } from './purchase-context';
import { getItems } from './purchase-items';
import { getSpecialAssistanceParams } from './special-assistance';

export interface ChangeKind {
  /** Journeys were cancelled. */
  cancellation?: boolean;
  /** The airline changed the flight first. */
  involuntaryChange?: boolean;
}

/** Ignores a seat's type, which never changes and is missing from some of the airline's answers. */
const withoutSeatKind = (item: EcommerceItem) => (item.item_id === 'seat' ? { ...item, item_variant: undefined } : item);

/** The items that the others don't contain. How many equal ones there are doesn't matter. */
export const diffItems = (items: readonly EcommerceItem[], others: readonly EcommerceItem[]) =>
  items.filter((item) => !others.some((other) => isSame(withoutSeatKind(item), withoutSeatKind(other))));

/** When one of two journeys is cancelled, the other one becomes "one-way", which doesn't count as a change. */
const prepareItemsForDiff = (items: EcommerceItem[], { cancellation }: ChangeKind) =>
  cancellation ? items.map(({ item_category2, ...item }) => item) : items;

/** The refund and the purchase in a change; either or both may be missing. */
export function compareBookings(booking: Booking, previous: Booking, context: PurchaseContext, kind: ChangeKind) {
  const { extras, car } = context;
  const isPoints = isPaidInPoints(booking.payments);
  const [items, previousItems] = [booking, previous].map((each) => prepareItemsForDiff(getItems(each, { extras, car, isPoints }), kind));
  const [added, removed] = [diffItems(items!, previousItems!), diffItems(previousItems!, items!)];
  const payments = getNewPayments(booking.payments, previous.payments);
  const [paid, refunded] = [payments.filter((each) => amountOf(each) > 0), payments.filter((each) => amountOf(each) < 0)];
  const [tax, previousTax] = [booking, previous].map((each) => getTotalTaxes(each.breakdown?.journeyTotals?.totalTax ?? 0, car));
  const taxDifference = subtractAmounts(tax!, previousTax!);
  const common = {
    ...getSpecialAssistanceParams(getSsrs(booking)),
    involuntary_change: kind.involuntaryChange ?? false,
    ...getBasis(isPoints, context.worth.multiplier, context.worth.rateSource),
  };

  const refund = (removed.length || refunded.length) && {
    ...describePayments(previous, refunded, context),
    ...common,
    payment_method: 'REFUND',
    items: removed,
    tdc: getTechnologyDevelopmentCharge(previous),
    tax: Math.max(0, -taxDifference),
    cancellation: kind.cancellation ?? false,
  };
  const purchase = (added.length || paid.length) && {
    ...describePayments(booking, paid, context),
    ...common,
    payment_method: context.paymentMethod,
    items: added,
    tdc: null,
    tax: Math.max(0, taxDifference),
    tavro_points_earned: subtractAmounts(earnedWith(booking, context), earnedWith(previous, context)),
  };
  return { refund: refund || undefined, purchase: purchase || undefined };
}

/** The booking that the payments were made for, and their total. */
function describePayments(booking: Booking, payments: readonly Payment[], { extras, worth }: PurchaseContext) {
  const value = addAmounts(
    ...payments.map((each) => amountOf(each) * (each.code === PaymentCode.FarePoints ? worth.multiplier || 0.01 : 1)),
  );
  const rewards = addAmounts(...payments.filter(isReward).map(amountOf));
  return {
    ...getSharedEcommerceObject(booking, extras),
    paid_status: booking.info?.paidStatus,
    ...identifyBooking(booking),
    value: Math.abs(value),
    payment_type: getPaymentTypes(payments),
    ...(rewards > 0 && { tavro_points_applied: rewards }),
    ...(rewards < 0 && { tavro_points_earned: -rewards }),
  };
}
