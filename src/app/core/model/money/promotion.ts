import type { Booking, Journey, PassengerFee } from '../booking/booking';
import { BundleCode } from '../booking/booking-codes';
import { isBagFeeCode } from '../booking/fee-code-groups';
import { FeeCode } from '../booking/fee-codes';
import { SsrCode } from '../booking/ssr-codes';
import { ServiceChargeType } from '../wire-enums';
import { addAmounts, subtractAmounts } from './amounts';
import { journeyServiceCharges } from './fares';
import { sumServiceCharges } from './service-charges';

/** Amounts by what they were paid for; bundles are told apart by their flight, as "bundles:" and its reference. */
export type CategoryTotals = Partial<Record<string, number>>;

const BUNDLES: readonly string[] = Object.values(BundleCode).filter((code) => code !== BundleCode.NO);

export const isPromoOnBooking = (booking: Booking | null | undefined) => !!booking?.typeOfSale?.promotionCode;

export const journeyHasPromo = (journey: Journey) =>
  journeyServiceCharges(journey).some(({ type }) => type === ServiceChargeType.PromotionDiscount);

/** Whether the promotion lowers the fare of some journeys only. */
export const bookingHasPartialPromo = (booking: Booking) =>
  isPromoOnBooking(booking) && new Set(booking.journeys.map(journeyHasPromo)).size === 2;

/** To which kind of extra a guest's fee belongs, if to any. */
export function getFeeCategory({ code, ssrCode, flightReference }: PassengerFee): string | undefined {
  if (BUNDLES.includes(code ?? '')) return flightReference ? `bundles:${flightReference}` : 'bundles';
  if (isBagFeeCode(code)) return 'bags';
  if (code === FeeCode.Seat) return 'seats';
  if (ssrCode === SsrCode.PetInCabin) return 'pet';
  return ssrCode === SsrCode.TavroBy ? 'boarding' : undefined;
}

/** What the booking's extras cost, by their kind. */
export function snapshotFeeTotals(booking: Booking | null | undefined): CategoryTotals {
  const totals: CategoryTotals = {};
  for (const fee of (booking?.passengers ?? []).flatMap(({ value }) => value.fees ?? [])) {
    const category = getFeeCategory(fee);
    if (category) totals[category] = addAmounts(totals[category] ?? 0, sumServiceCharges(fee.serviceCharges));
  }
  return totals;
}

/** By how much each kind of extra has become cheaper; those that have not are left out. */
export function computeAddonDiscountsByCategory(before: CategoryTotals, booking: Booking): CategoryTotals {
  const after = snapshotFeeTotals(booking);
  const drops = Object.entries(before).map(([category, total = 0]) => [category, subtractAmounts(total, after[category] ?? 0)] as const);
  return Object.fromEntries(drops.filter(([, drop]) => drop > 0));
}
