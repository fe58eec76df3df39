import type { Booking } from '../core/model/booking/booking';
import { LoyaltyTier } from '../core/model/booking/booking-codes';
import { SsrCode } from '../core/model/booking/ssr-codes';
import { addAmounts } from '../core/model/money/amounts';
import { getSsrs } from '../core/requests/booked-ssrs';

/** How the guests got a special service that is free for members. */
export enum BenefitSsrCategory {
  Loyalty = 'Loyalty',
  /** Included with the airline's credit card. */
  CardHolder = 'Card Holder',
  /** Paid for, either in a bundle or separately. */
  Bundle = 'Bundle',
  Alacarte = 'Alacarte',
}

export interface CategorizedSsr {
  ssrCode: string;
  category: BenefitSsrCategory;
}

/** The services that are free at each level. */
export const loyaltySsrs: Readonly<Partial<Record<LoyaltyTier, readonly SsrCode[]>>> = {
  [LoyaltyTier.Member]: [],
  [LoyaltyTier.Tavry1]: [SsrCode.PriorityBoarding, SsrCode.Wifi],
  [LoyaltyTier.Tavry2]: [SsrCode.PriorityBoarding, SsrCode.Wifi],
  [LoyaltyTier.Tavry3]: [SsrCode.TavroBy, SsrCode.Wifi],
  [LoyaltyTier.TavryClub]: [SsrCode.TavroBy, SsrCode.Wifi],
};

export const allBenefitSsrs: readonly SsrCode[] = [...new Set(Object.values(loyaltySsrs).flat())];

/** The benefits on a booking. Each is listed only once for all guests and flights. */
export function categorizeBenefitSsrs(booking: Booking | null, tier: LoyaltyTier, isCardHolder: boolean): CategorizedSsr[] {
  const fees = (booking?.passengers ?? []).flatMap(({ value }) => value.fees ?? []);
  const codes = new Set(getSsrs(booking, { ssrCodes: allBenefitSsrs }).map(({ ssrCode }) => ssrCode));
  return [...codes].map((ssrCode) => {
    const charges = fees.filter((fee) => fee.ssrCode === ssrCode).flatMap(({ serviceCharges }) => serviceCharges ?? []);
    const total = addAmounts(...charges.map(({ amount }) => numberOf(amount)));
    return { ssrCode, category: categoryOf(total, tier, isCardHolder) };
  });
}

function categoryOf(total: number, tier: LoyaltyTier, isCardHolder: boolean) {
  if (total > 0) return BenefitSsrCategory.Bundle;
  if (tier !== LoyaltyTier.Member) return BenefitSsrCategory.Loyalty;
  return isCardHolder ? BenefitSsrCategory.CardHolder : BenefitSsrCategory.Alacarte;
}

/** How the traveller got the benefits as a whole. They count as benefits of the level only if none of the level's services is missing. */
export function overallCategoryOf(ssrs: readonly CategorizedSsr[], tier: LoyaltyTier): BenefitSsrCategory {
  const ofLevel = loyaltySsrs[tier] ?? [];
  const isOwedToLevel = (code: string) => ssrs.some(({ ssrCode, category }) => ssrCode === code && category === BenefitSsrCategory.Loyalty);
  if (ofLevel.length && ofLevel.every(isOwedToLevel)) return BenefitSsrCategory.Loyalty;
  if (ssrs.length && ssrs.every(({ category }) => category === BenefitSsrCategory.CardHolder)) return BenefitSsrCategory.CardHolder;
  return BenefitSsrCategory.Alacarte;
}

/** In some responses, the airline gives an amount as an object with its text and its value. */
const numberOf = (amount: number | { parsedValue?: number } | null | undefined) =>
  (typeof amount === 'object' ? amount?.parsedValue : amount) ?? 0;
