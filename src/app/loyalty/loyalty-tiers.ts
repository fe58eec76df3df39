import { LoyaltyTier } from '../core/model/booking/booking-codes';

interface TierInfo {
  name: string;
  /** The qualifying points from which the level begins. */
  currentThreshold: number;
  nextThreshold: number;
  nextLevelName: string;
  backgroundColor: string;
}

/** The levels of Tavry Rewards, starting with the lowest. */
export const loyaltyTierInfo: Readonly<Record<LoyaltyTier, TierInfo>> = {
  [LoyaltyTier.Member]: {
    name: 'Tavry Rewards Member',
    currentThreshold: 0,
    nextThreshold: 15_000,
    nextLevelName: 'Tavry 1',
    backgroundColor: '#02397B',
  },
  [LoyaltyTier.Tavry1]: {
    name: 'Tavry 1',
    currentThreshold: 15_000,
    nextThreshold: 30_000,
    nextLevelName: 'Tavry 2',
    backgroundColor: 'var(--color-primary)',
  },
  [LoyaltyTier.Tavry2]: {
    name: 'Tavry 2',
    currentThreshold: 30_000,
    nextThreshold: 60_000,
    nextLevelName: 'Tavry 3',
    backgroundColor: '#10B0A2',
  },
  [LoyaltyTier.Tavry3]: {
    name: 'Tavry 3',
    currentThreshold: 60_000,
    nextThreshold: 120_000,
    nextLevelName: 'Tavry Club',
    backgroundColor: '#FF527B',
  },
  [LoyaltyTier.TavryClub]: {
    name: 'Tavry Club',
    currentThreshold: 120_000,
    nextThreshold: Infinity,
    nextLevelName: 'Tavry Club',
    backgroundColor: '#F19D4A',
  },
};

const tiers: readonly LoyaltyTier[] = [
  LoyaltyTier.Member,
  LoyaltyTier.Tavry1,
  LoyaltyTier.Tavry2,
  LoyaltyTier.Tavry3,
  LoyaltyTier.TavryClub,
];
const shortCodes = ['M', 'T1', 'T2', 'T3', 'TC'];

/** The airline sends a level as a plain number, which may belong to a new level that isn't listed here. */
const infoOf = (tier: number | null | undefined) => (loyaltyTierInfo as Partial<Record<number, TierInfo>>)[tier ?? -1];

export const getTierLevels = () =>
  tiers.map((tier) => {
    const { name, currentThreshold: threshold, backgroundColor } = loyaltyTierInfo[tier];
    return { name, threshold, backgroundColor };
  });

export function getTierThresholds(tier: number) {
  const { currentThreshold = 0, nextThreshold = 0 } = infoOf(tier) ?? {};
  return { currentThreshold, nextThreshold };
}

export const getNextTierName = (tier: number) => infoOf(tier)?.nextLevelName ?? '';

/** The level reached with these qualifying points, or the lowest one if the points aren't known. */
export const getTierForPoints = (points: number) =>
  tiers.findLast((tier) => points >= loyaltyTierInfo[tier].currentThreshold) ?? LoyaltyTier.Member;

export const getTierShortCode = (tier: number) => shortCodes[tier] ?? '';

/** The name of a level as shown beside a traveller's name. */
export const getTierDisplayName = (tier?: number | null) => (tier && infoOf(tier)?.name) || 'Tavry Member';

export const getTierBackgroundColor = (tier: number) => (infoOf(tier) ?? loyaltyTierInfo[LoyaltyTier.Member]).backgroundColor;
