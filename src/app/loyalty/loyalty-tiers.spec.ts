/*
 * Tests the lookups in the table of levels, mostly at their edges: points just below and on a
 * threshold, and level numbers that are missing or not listed.
 */
import { LoyaltyTierPipe } from './loyalty-tier-pipe';
import {
  getNextTierName,
  getTierBackgroundColor,
  getTierDisplayName,
  getTierForPoints,
  getTierLevels,
  getTierShortCode,
  getTierThresholds,
} from './loyalty-tiers';

// A threshold belongs to the level it opens, so 14,999 gives 0 and 15,000 gives 1. NaN and -1
// reach no threshold, and fall back to the lowest level.
it.each([
  [NaN, 0],
  [-1, 0],
  [0, 0],
  [14_999, 0],
  [15_000, 1],
  [59_999, 2],
  [60_000, 3],
  [120_000, 4],
  [5_000_000, 4],
])('%d qualifying points reach level %d', (points, tier) => {
  expect(getTierForPoints(points)).toBe(tier);
});

// The two names differ for 0 and for unlisted levels: the pipe says that a level is unknown, while
// the name beside a traveller falls back to 'Tavry Member'.
it.each([
  [undefined, '', 'Tavry Member'],
  [0, 'Member', 'Tavry Member'],
  [3, 'Tavry 3', 'Tavry 3'],
  [4, 'Tavry Club', 'Tavry Club'],
  [9, 'Unknown Tier', 'Tavry Member'],
  [-1, 'Unknown Tier', 'Tavry Member'],
])('level %s is called "%s" on its own and "%s" beside a name', (tier, name, displayName) => {
  expect([new LoyaltyTierPipe().transform(tier), getTierDisplayName(tier)]).toEqual([name, displayName]);
});

it('has no level after the highest one, and shows an unknown level in the colour of the lowest', () => {
  const about = (tier: number) => [getTierThresholds(tier), getNextTierName(tier), getTierShortCode(tier), getTierBackgroundColor(tier)];
  expect(about(4)).toEqual([{ currentThreshold: 120_000, nextThreshold: Infinity }, 'Tavry Club', 'TC', '#F19D4A']);
  expect(about(7)).toEqual([{ currentThreshold: 0, nextThreshold: 0 }, '', '', '#02397B']);
  expect(getTierLevels().map(({ name, threshold }) => [name, threshold])).toEqual([
    ['Tavry Rewards Member', 0],
    ['Tavry 1', 15_000],
    ['Tavry 2', 30_000],
    ['Tavry 3', 60_000],
    ['Tavry Club', 120_000],
  ]);
});
