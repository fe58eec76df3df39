import type { Booking, Journey, PassengerFee } from '../booking/booking';
import { BundleCode } from '../booking/booking-codes';
import { isBagFeeCode, isSeatFeeCode } from '../booking/fee-code-groups';
import type { PerExtra } from '../booking/ssr-codes';
import { SsrCode } from '../booking/ssr-codes';
import { ServiceChargeType } from '../wire-enums';
import { addAmounts, subtractAmounts } from './amounts';
import { journeyServiceCharges } from './fares';
import { sumPromotionDiscountCharges, sumServiceCharges } from './service-charges';

/** The kinds of fees that the trip total tells apart. */
export type FeeCategory = 'bundles' | 'bags' | 'seats' | 'pet' | 'boarding' | 'refundable';

/** Amounts by category. The bundles of each flight have their own, "bundles:" and the flight's reference. */
export type CategoryTotals = Partial<Record<FeeCategory | `bundles:${string}`, number>>;

const BUNDLES: readonly string[] = Object.values(BundleCode).filter((code) => code !== BundleCode.NO);

export const isPromoOnBooking = (booking: Booking | null | undefined) => !!booking?.typeOfSale?.promotionCode;

export const journeyHasPromo = (journey: Journey) =>
  journeyServiceCharges(journey).some(({ type }) => type === ServiceChargeType.PromotionDiscount);

/** Whether the promotion lowers the fare of some journeys only. */
export const bookingHasPartialPromo = (booking: Booking) =>
  isPromoOnBooking(booking) && new Set(booking.journeys.map(journeyHasPromo)).size === 2;

const CATEGORIES: PerExtra<FeeCategory> = {
  [SsrCode.PetInCabin]: 'pet',
  [SsrCode.TavroBy]: 'boarding',
  [SsrCode.RefundableToOriginalFormOfPayment]: 'refundable',
  [SsrCode.Wifi]: undefined,
};

/** The only rule for what kind of fee a guest's fee is. Fees of no category have no line of their own. */
export function getFeeCategory({ code, ssrCode }: PassengerFee): FeeCategory | undefined {
  if (BUNDLES.includes(code ?? '')) return 'bundles';
  if (isBagFeeCode(code)) return 'bags';
  if (isSeatFeeCode(code)) return 'seats';
  return CATEGORIES[ssrCode ?? ''];
}

/** The prices of the booking's extras, by category. */
export const snapshotFeeTotals = (booking: Booking | null | undefined) => totalFees(booking, sumServiceCharges);

function totalFees(booking: Booking | null | undefined, sum: (charges: PassengerFee['serviceCharges']) => number): CategoryTotals {
  const totals: CategoryTotals = {};
  for (const fee of (booking?.passengers ?? []).flatMap(({ value }) => value.fees ?? [])) {
    const category = getFeeCategory(fee);
    // No promotion lowers the price of a refundable trip.
    if (!category || category === 'refundable') continue;
    const key = category === 'bundles' && fee.flightReference ? (`bundles:${fee.flightReference}` as const) : category;
    totals[key] = addAmounts(totals[key] ?? 0, sum(fee.serviceCharges));
  }
  return totals;
}

/**
 * Returns how much a promotion takes off each category of extras that it makes cheaper. This is the discount that the airline lists on the
 * fees, or else the difference to the fees before. When a code is applied again, there is no such difference.
 */
export function computeAddonDiscountsByCategory(before: CategoryTotals, booking: Booking): CategoryTotals {
  const [after, written] = [snapshotFeeTotals(booking), totalFees(booking, sumPromotionDiscountCharges)];
  const discounts = (Object.keys({ ...before, ...written }) as (keyof CategoryTotals)[]).map(
    (category) => [category, written[category] || subtractAmounts(before[category] ?? 0, after[category] ?? 0)] as const,
  );
  return Object.fromEntries(discounts.filter(([, discount]) => discount > 0));
}
