/*
 * Checks the discount rules, the grouping of choices into lists and the wording of the success
 * sentence. The tests call the real functions on small fixtures, without Angular's test bed.
 */
import type { LevelBenefits } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { benefitLists } from './benefit-lists';
import { benefitSentence } from './benefit-names';
import { highestDiscount, offeredDiscount, overriddenPicks } from './buddy-discounts';

const { BDDY, BNDL, TQPT } = ChoiceBenefitCode;
/**
 * The keys are one above the level of a choice: 25% is stored under 3 with uuid d2 and belongs to
 * level 2, and 100% is stored under 5 with uuid d4 and belongs to level 4.
 */
const offers = new Map(
  [25, 50, 100].map((percentage, i): [number, LevelBenefits] => [
    i + 3,
    { levelId: i + 3, choiceBenefits: [{ uuid: `d${i + 2}`, code: BDDY, quantity: 1, metadata: JSON.stringify({ percentage }) }] },
  ]),
);
/**
 * The id joins the level and the last digit of the year, so level 2 in 2026 gets 26.
 */
const choice = (level: number, levelYear: string, more = {}) => ({
  id: level * 10 + Number(levelYear.at(-1)),
  accountId: 1,
  level,
  levelName: level === 4 ? 'Tavry Club' : `Tavry ${level}`,
  levelYear,
  ...more,
});

it('lets a higher discount replace only lower picks, and allows no lower discount beside it', () => {
  const picks = [choice(2, '2026', { selectedUuid: 'd2' }), choice(4, '2026', { selectedUuid: 'd4' })];
  // For level 3, the pick at level 2 is overridden, while the one at level 4 stays because it
  // isn't lower.
  expect(overriddenPicks(offers, picks, 3)).toEqual([picks[0]]);
  expect(highestDiscount(offers, [picks[0]!], [])).toBe(25);
  const confirmed = [{ benefitName: BDDY, tier: 3, metadata: { amount: 0, percentage: 50, quantity: 0 } }];
  // The result is the larger of 25 and 50, not their sum.
  expect(highestDiscount(offers, [picks[0]!], confirmed)).toBe(50);
  expect([2, 3, 4].map((level) => offeredDiscount(offers, level))).toEqual([25, 50, 100]);
});

it('shows one choice for each level and year, and the locked levels of each year', () => {
  const chosen = choice(3, '2025', { guestBenefitIds: [7] });
  const pick = choice(2, '2026', { selectedUuid: 'd2' });
  const lists = benefitLists([choice(2, '2025'), choice(2, '2026'), choice(3, '2025', { id: 1 }), chosen], new Map([['2-2026', pick]]));
  const names = Object.values(lists).map((list) => list.map(({ level, levelYear }) => `${level}-${levelYear}`));
  // The lists come in the property order of the result: available, pending, confirmed,
  // unavailable. In 2025 only level 4 lacks a choice; in 2026 levels 3 and 4 do.
  expect(names).toEqual([['2-2025'], ['2-2026'], ['3-2025'], ['4-2025', '3-2026', '4-2026']]);
});

// Inputs are deliberately out of order, since the sentence puts the discount first. The comma
// before "and" appears only with three benefits.
it.each([
  [[{ name: TQPT, metadata: { amount: 5000 } }], '5,000 TavroPoints has been added to your account.'],
  [
    [
      { name: TQPT, metadata: { amount: 5000 } },
      { name: BNDL, metadata: { quantity: 2 } },
      { name: BDDY, metadata: { percentage: 50 } },
    ],
    'A Multi-use 50% Buddy Discount, 2 Single-use Bundle Upgrades, and 5,000 TavroPoints have been added to your account.',
  ],
  [
    [
      { name: BNDL, metadata: { quantity: 1 } },
      { name: BDDY, metadata: { percentage: 25 } },
    ],
    'A Multi-use 25% Buddy Discount and 1 Single-use Bundle Upgrade have been added to your account.',
  ],
])('says which benefits were added: %#', (benefits, sentence) => {
  expect(benefitSentence(benefits)).toBe(sentence);
});
