import type { Booking, Journey, PassengerFee } from '../booking/booking';
import { BundleCode } from '../booking/booking-codes';
import { isBagFeeCode } from '../booking/fee-code-groups';
import { FeeCode } from '../booking/fee-codes';
import { SsrCode } from '../booking/ssr-codes';
import { ServiceChargeType } from '../wire-enums';
import { addAmounts, subtractAmounts } from './amounts';
import { journeyServiceCharges } from './fares';
import { sumPromotionDiscountCharges, sumServiceCharges } from './service-charges';

/** Amounts by category. The bundles of each flight have their own, "bundles:" and the flight's reference. */
export type CategoryTotals = Partial<Record<string, number>>;

const BUNDLES: readonly string[] = Object.values(BundleCode).filter((code) => code !== BundleCode.NO);

export const isPromoOnBooking = (booking: Booking | null | undefined) => !!booking?.typeOfSale?.promotionCode;

export const journeyHasPromo = (journey: Journey) =>
  journeyServiceCharges(journey).some(({ type }) => type === ServiceChargeType.PromotionDiscount);

/** Whether the promotion lowers the fare of some journeys only. */
export const bookingHasPartialPromo = (booking: Booking) =>
  isPromoOnBooking(booking) && new Set(booking.journeys.map(journeyHasPromo)).size === 2;

/** The category of extras that a guest's fee belongs to, if any. */
export function getFeeCategory({ code, ssrCode, flightReference }: PassengerFee): string | undefined {
  if (BUNDLES.includes(code ?? '')) return flightReference ? `bundles:${flightReference}` : 'bundles';
  if (isBagFeeCode(code)) return 'bags';
  if (code === FeeCode.Seat) return 'seats';
  if (ssrCode === SsrCode.PetInCabin) return 'pet';
  return ssrCode === SsrCode.TavroBy ? 'boarding' : undefined;
}

/** The prices of the booking's extras, by category. */
export const snapshotFeeTotals = (booking: Booking | null | undefined) => totalFees(booking, sumServiceCharges);

function totalFees(booking: Booking | null | undefined, sum: (charges: PassengerFee['serviceCharges']) => number): CategoryTotals {
  const totals: CategoryTotals = {};
  for (const fee of (booking?.passengers ?? []).flatMap(({ value }) => value.fees ?? [])) {
    const category = getFeeCategory(fee);
    if (category) totals[category] = addAmounts(totals[category] ?? 0, sum(fee.serviceCharges));
  }
  return totals;
}

/**
 * The promotion's discount on each category of extras, without those that cost the same. If a code is applied again, the fees are already
 * lower, so the discounts that the airline lists on them come first. Without one, the difference in price counts.
 */
export function computeAddonDiscountsByCategory(before: CategoryTotals, booking: Booking): CategoryTotals {
  const [after, written] = [snapshotFeeTotals(booking), totalFees(booking, sumPromotionDiscountCharges)];
  const discounts = Object.keys({ ...before, ...written }).map(
    (category) => [category, written[category] || subtractAmounts(before[category] ?? 0, after[category] ?? 0)] as const,
  );
  return Object.fromEntries(discounts.filter(([, discount]) => discount > 0));
}
