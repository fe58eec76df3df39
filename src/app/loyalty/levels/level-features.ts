import { helpArticles } from '../help-articles';

/** A benefit that members can choose: the emphasised part of its name, and the rest. */
type Choice = readonly [string, string];

/** How much of a benefit a level includes: all of it, an amount, a choice, or nothing. */
export type LevelValue = boolean | string | readonly Choice[];

interface LevelFeature {
  name: string;
  link: string;
  /** One value for each level, starting with the lowest. */
  values: readonly LevelValue[];
}

export const comparedLevels = [
  { name: 'Member', points: '', color: '#02397B' },
  { name: 'Tavry 1', points: '15,000', color: '#1F74DF' },
  { name: 'Tavry 2', points: '30,000', color: '#10B0A2' },
  { name: 'Tavry 3', points: '60,000', color: '#FF527B' },
  { name: 'Tavry Club', points: '120,000', color: '#F19D4A' },
];

const choices = (upgrades: number, points: string, percentage: number): readonly Choice[] => [
  [`+${upgrades}`, upgrades === 1 ? 'Bundle Upgrade' : 'Bundle Upgrades'],
  [`+${points}`, 'TavroPoints'],
  [`Multi-use ${percentage}%`, 'Buddy Discount'],
];

export const levelFeatures: readonly LevelFeature[] = [
  { name: 'No Change or Cancel Fees', link: helpArticles.noFees, values: [true, true, true, true, true] },
  { name: 'Free Family Seating', link: helpArticles.familySeating, values: [true, true, true, true, true] },
  { name: 'TavroPoints Boost', link: helpArticles.pointsBoost, values: [false, '25%', '50%', '75%', '100%'] },
  { name: 'Complimentary WiFi', link: helpArticles.wifi, values: [false, true, true, true, true] },
  {
    name: 'Priority Boarding',
    link: helpArticles.priorityBoarding,
    values: [false, 'Zone 1', 'Zone 1', 'TavroBy Boarding', 'TavroBy Boarding'],
  },
  { name: 'Bundle Upgrades', link: helpArticles.bundleUpgrades, values: [false, '1', '2', '5', '10'] },
  { name: 'Priority Guest Support', link: helpArticles.guestSupport, values: [false, false, true, true, true] },
  {
    name: 'Tavry Select Benefits',
    link: helpArticles.selectBenefits,
    values: [false, false, choices(1, '2,500', 25), choices(2, '7,500', 50), choices(4, '22,500', 100)],
  },
];
