import type { ChoiceBenefit } from '../../core/model/select-benefits';

/** How far a member has come with one choice. */
export enum BenefitState {
  CONFIRMED = 'CONFIRMED',
  /** Picked, but not confirmed yet. */
  PENDING = 'PENDING',
  AVAILABLE = 'AVAILABLE',
  /** Stands for a level that the member has not reached. */
  UNAVAILABLE = 'UNAVAILABLE',
}

const levelToIndex: Partial<Record<string, number>> = { 'Tavry 2': 2, 'Tavry 3': 3, 'Tavry Club': 4 };

export const isConfirmed = ({ guestBenefitIds }: ChoiceBenefit) => !!guestBenefitIds?.length;

export function determineState(choice: ChoiceBenefit): BenefitState {
  if (isConfirmed(choice)) return BenefitState.CONFIRMED;
  if (choice.selectedUuid) return BenefitState.PENDING;
  return choice.notAvailable ? BenefitState.UNAVAILABLE : BenefitState.AVAILABLE;
}

/** Screens show one choice for each of these keys. */
export const getLevelYearKey = (level: number, levelYear: string) => `${level}-${levelYear}`;
const keyOf = ({ level, levelYear }: ChoiceBenefit) => getLevelYearKey(level, levelYear);

/** One choice for each level and year; a confirmed one takes the place of one that isn't. */
export function deduplicateByLevelYear(choices: readonly ChoiceBenefit[]): ChoiceBenefit[] {
  const byKey = new Map<string, ChoiceBenefit>();
  for (const choice of choices) {
    const known = byKey.get(keyOf(choice));
    if (!known || (isConfirmed(choice) && !isConfirmed(known))) byKey.set(keyOf(choice), choice);
  }
  return [...byKey.values()];
}

/** Pending picks stand at the end, in the place of their choices. */
export const mergeWithPending = (choices: readonly ChoiceBenefit[], pending: ReadonlyMap<string, ChoiceBenefit>): ChoiceBenefit[] => [
  ...choices.filter((choice) => !pending.has(keyOf(choice))),
  ...pending.values(),
];

export function mergeWithUnavailable(choices: readonly ChoiceBenefit[], unavailable: readonly ChoiceBenefit[]): ChoiceBenefit[] {
  const keys = new Set(choices.map(keyOf));
  return [...choices, ...unavailable.filter((choice) => !keys.has(keyOf(choice)))];
}

/** The years in which there is something to choose; this year when there is none. */
export function extractYears(choices: readonly ChoiceBenefit[]): string[] {
  const years = new Set(choices.map(({ levelYear }) => levelYear).filter((year) => year?.trim()));
  return years.size ? [...years] : [String(new Date().getFullYear())];
}

/** Stands in for each of the levels that has no choice in one of the years. */
export function createUnavailableBenefits(
  choices: readonly ChoiceBenefit[],
  levelNames: readonly string[],
  years: readonly string[],
): ChoiceBenefit[] {
  const accountId = choices[0]?.accountId ?? 0;
  const firstId = Math.max(0, ...choices.map(({ id }) => id)) + 1;
  return years
    .flatMap((levelYear) => levelNames.map((levelName) => ({ levelName, levelYear })))
    .filter(({ levelName, levelYear }) => !choices.some((choice) => choice.levelName === levelName && choice.levelYear === levelYear))
    .map((place, i) => ({
      ...place,
      id: firstId + i,
      accountId,
      level: levelToIndex[place.levelName]!,
      guestBenefitIds: [],
      notAvailable: true,
    }));
}
