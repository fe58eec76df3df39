/*
 * Checks how a choice's state is derived and how lists of choices are deduplicated, merged and
 * filled with placeholders. The cases build on one open choice for level 2 in 2025 and vary the
 * fields that matter.
 */
import type { ChoiceBenefit } from '../../core/model/select-benefits';
import {
  createUnavailableBenefits,
  deduplicateByLevelYear,
  determineState,
  extractYears,
  mergeWithPending,
  mergeWithUnavailable,
} from './benefit-states';

const aChoice = (choice: Partial<ChoiceBenefit> = {}): ChoiceBenefit => ({
  id: 7,
  accountId: 1,
  level: 2,
  levelName: 'Tavry 2',
  levelYear: '2025',
  guestBenefitIds: null,
  ...choice,
});

// The rows prove the precedence: guest benefit ids win over a pick, and a pick wins over
// notAvailable. An empty id list doesn't count as confirmed.
it.each([
  [{ guestBenefitIds: [5], selectedUuid: 'a' }, 'CONFIRMED'],
  [{ guestBenefitIds: [], selectedUuid: 'a', notAvailable: true }, 'PENDING'],
  [{ notAvailable: true }, 'UNAVAILABLE'],
  [{}, 'AVAILABLE'],
])('a choice with %o is %s', (choice, state) => {
  expect(determineState(aChoice(choice))).toBe(state);
});

it('shows one choice for each level and year, and prefers a confirmed one', () => {
  const [first, other, confirmed, late] = [
    aChoice(),
    aChoice({ id: 8, levelYear: '2026' }),
    aChoice({ id: 9, guestBenefitIds: ['x'] }),
    aChoice({ id: 10 }),
  ];
  // Three of the choices share the key 2-2025. The confirmed one takes over the first one's
  // position, because setting an existing Map key keeps its place, and the later unconfirmed one
  // is ignored.
  expect(deduplicateByLevelYear([first, other, confirmed, late])).toEqual([confirmed, other]);
});

it('replaces choices by their pending picks, and adds placeholders only where there is no choice', () => {
  const [choice, higher] = [aChoice(), aChoice({ id: 8, level: 3, levelName: 'Tavry 3' })];
  const pick = { ...choice, selectedUuid: 'a' };
  expect(mergeWithPending([choice, higher], new Map([['2-2025', pick]]))).toEqual([higher, pick]);
  // The placeholder with id 20 is dropped because its level and year are already present.
  expect(mergeWithUnavailable([choice], [aChoice({ id: 20 }), higher])).toEqual([choice, higher]);
});

it("creates placeholders for the levels that the member hasn't reached", () => {
  const placeholders = createUnavailableBenefits([aChoice()], ['Tavry 2', 'Tavry 3', 'Tavry Club'], extractYears([aChoice()]));
  const common = { accountId: 1, guestBenefitIds: [], levelYear: '2025', notAvailable: true };
  // Ids continue after the highest existing one, here 7, so the placeholders get 8 and 9.
  expect(placeholders).toEqual([
    { ...common, id: 8, level: 3, levelName: 'Tavry 3' },
    { ...common, id: 9, level: 4, levelName: 'Tavry Club' },
  ]);
  expect(extractYears([aChoice({ levelYear: ' ' })])).toEqual([String(new Date().getFullYear())]);
  // Without choices there is no account to copy and no id to continue from, so they start at 0 and
  // 1.
  expect(createUnavailableBenefits([], ['Tavry 2'], ['2026'])[0]).toMatchObject({ id: 1, accountId: 0 });
});
