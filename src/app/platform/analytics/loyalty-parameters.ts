import type { LoyaltyEarn, LoyaltyTierRecord } from '../../core/model/account';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';

/** A member's loyalty details for analytics. Unknown ones are left out. */
export interface LoyaltyParameters {
  tavropoint_balance?: string;
  accrued_tavropoint_balance?: string;
  flight_credits?: string;
  reward_level?: string;
}

const rewardLevels: Partial<Record<LoyaltyTier, string>> = {
  [LoyaltyTier.Tavry1]: 'Tavry 1',
  [LoyaltyTier.Tavry2]: 'Tavry 2',
  [LoyaltyTier.Tavry3]: 'Tavry 3',
  [LoyaltyTier.TavryClub]: 'Tavry Club',
};

/** The store contains -1 for a balance that isn't loaded. */
const isKnown = (balance: number | null | undefined): balance is number => (balance ?? -1) >= 0;
/** Exact balances could identify a traveller. */
const toNearest500 = (points: number) => String(Math.round(points / 500) * 500);

export function loyaltyParameters(
  tier: LoyaltyTierRecord | null,
  points: number | null,
  earn: LoyaltyEarn | null,
  credits: number | null,
): LoyaltyParameters {
  const accrued = earn?.qualifyingPoints;
  return {
    ...(isKnown(points) && { tavropoint_balance: toNearest500(points) }),
    ...(isKnown(accrued) && { accrued_tavropoint_balance: toNearest500(accrued) }),
    ...(isKnown(credits) && { flight_credits: String(credits) }),
    ...(tier && { reward_level: rewardLevels[tier.level] ?? 'Tavry Member' }),
  };
}
