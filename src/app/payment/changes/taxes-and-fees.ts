import { mapOrderItemFees } from '../../core/analytics/ecommerce/car-item';
import type { Booking, ServiceCharge } from '../../core/model/booking/booking';
import { PAXTypes } from '../../core/model/booking/booking-codes';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { getDueAtDesk } from '../../core/model/booking/order-item-price';
import type { TravelCommerceItem, TravelCommerceOrder } from '../../core/model/booking/purchase';
import { OrderItemType } from '../../core/model/booking/purchase';
import type { Maybe } from '../../core/model/maybe';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { bookingTaxesAndCharges } from '../../core/model/money/booking-totals';
import { getBookingBuddyDiscount } from '../../core/model/money/buddy-discount';
import type { ChargeSummary } from '../../core/model/money/taxes-and-charges';
import { findPreCancelItems, findPreCommitItems } from '../../travel-commerce/cars/car-items';
import { DUE_AT_DESK } from '../trip-total/add-on-category';
import { SEATED_PAX_TYPES } from './journey-price';
import { mergeChargeLists } from './merge-charge-lists';

/** Taxes and fees for guests, infants and the car; for a change, the difference to those before. */
export interface TaxesAndFees {
  regularGuests: ChargeSummary;
  infants: ChargeSummary;
  car: ChargeSummary;
}

const summaryOf = (charges: ServiceCharge[]): ChargeSummary => ({ charges, total: addAmounts(...charges.map(({ amount }) => amount)) });

const beyond = (committed: Maybe<Booking>, booking: Maybe<Booking>, chargesOf: (booking: Booking) => readonly ServiceCharge[]) =>
  summaryOf(mergeChargeLists(committed ? chargesOf(committed) : [], booking ? chargesOf(booking) : []));

/** The taxes and fees for these guests on these journeys, less those of the committed booking. */
export const getPaxTaxesAndFees = (
  committed: Maybe<Booking>,
  booking: Maybe<Booking>,
  options: { paxTypes?: readonly string[]; journeyKeys?: readonly string[] } = {},
) => beyond(committed, booking, (each) => bookingTaxesAndCharges(each, options).charges);

interface Circumstances {
  order: TravelCommerceOrder | null;
  infantTaxesEnabled: boolean;
  /** The tax included in the bundles is then paid in points, too. */
  bundlesInPoints?: boolean;
}

/** The airline lists the taxes for full fares, and the reduction for a buddy separately. */
function netTaxes(booking: Booking, bundlesInPoints?: boolean) {
  const { charges } = bookingTaxesAndCharges(booking, { paxTypes: SEATED_PAX_TYPES });
  const spared = getBookingBuddyDiscount(booking)?.discounts.charges.charges ?? [];
  return mergeChargeLists(spared, bundlesInPoints ? charges.filter(({ code }) => code !== FeeCode.BundleFederalExciseTax) : charges);
}

const infantTaxes = ({ breakdown }: Booking) => breakdown?.passengerTotals?.infant?.charges ?? [];

export function getTaxesAndFees(
  committed: Booking | null,
  booking: Booking,
  { order, infantTaxesEnabled, bundlesInPoints }: Circumstances,
): TaxesAndFees {
  return {
    regularGuests: beyond(committed, booking, (each) => netTaxes(each, bundlesInPoints)),
    infants: infantTaxesEnabled
      ? beyond(committed, booking, infantTaxes)
      : getPaxTaxesAndFees(committed, booking, { paxTypes: [PAXTypes.INFT] }),
    car: carTaxesAndFees(order),
  };
}

/** For the car that is being booked, less those of the one that it replaces. */
function carTaxesAndFees(order: TravelCommerceOrder | null): ChargeSummary {
  const [added] = findPreCommitItems(order?.orderItemList, OrderItemType.CAR);
  const [removed] = findPreCancelItems(order?.orderItemList, OrderItemType.CAR);
  return summaryOf(mergeChargeLists(removed ? carCharges(removed) : [], added ? carCharges(added) : []));
}

/**
 * The rental company lists its fees by name, but the taxes only as a total. It doesn't say which of them are due at the rental desk, so
 * these are taken off in one line.
 */
function carCharges(item: TravelCommerceItem): ServiceCharge[] {
  const fees = mapOrderItemFees(item);
  const all = addAmounts(item.taxTotal ?? 0, item.feeTotal ?? 0);
  const taxes = Math.max(subtractAmounts(all, ...fees.map(({ amount }) => amount)), 0);
  return [...fees, { code: 'taxes', amount: taxes }, { code: DUE_AT_DESK, amount: -Math.min(getDueAtDesk(item), all) }];
}
