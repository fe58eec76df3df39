/*
 * Turns a member's raw choices and unconfirmed picks into separate lists by state. Choices are
 * reduced to one per level and year, then overlaid with the picks and sorted by level, highest
 * first. The unavailable list consists of newly made placeholders.
 */
import type { ChoiceBenefit } from '../../core/model/select-benefits';
import {
  BenefitState,
  createUnavailableBenefits,
  deduplicateByLevelYear,
  determineState,
  extractYears,
  mergeWithPending,
} from './benefit-states';

const levelNames = ['Tavry 2', 'Tavry 3', 'Tavry Club'];

/** A member's choices by state, and the levels that the member hasn't reached. */
export function benefitLists(choices: readonly ChoiceBenefit[], picks: ReadonlyMap<string, ChoiceBenefit>) {
  const all = mergeWithPending(deduplicateByLevelYear(choices), picks);
  const sorted = [...all].sort((a, b) => b.level - a.level);
  // A pick counts as pending through its selectedUuid, not because it came from the picks map.
  const inState = (state: BenefitState) => sorted.filter((choice) => determineState(choice) === state);
  return {
    available: inState(BenefitState.AVAILABLE),
    pending: inState(BenefitState.PENDING),
    confirmed: inState(BenefitState.CONFIRMED),
    unavailable: createUnavailableBenefits(all, levelNames, extractYears(all)).sort(
      (a, b) => a.levelYear.localeCompare(b.levelYear) || a.level - b.level,
    ),
  };
}
