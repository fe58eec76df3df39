import type { ChoiceBenefit } from '../../core/model/select-benefits';

/** How far a member has got with a choice. */
export enum BenefitState {
  CONFIRMED = 'CONFIRMED',
  /** Picked, but not confirmed yet. */
  PENDING = 'PENDING',
  AVAILABLE = 'AVAILABLE',
  /** A placeholder for a level that the member hasn't reached. */
  UNAVAILABLE = 'UNAVAILABLE',
}

const levelToIndex: Partial<Record<string, number>> = { 'Tavry 2': 2, 'Tavry 3': 3, 'Tavry Club': 4 };

export const isConfirmed = ({ guestBenefitIds }: ChoiceBenefit) => !!guestBenefitIds?.length;

export function determineState(choice: ChoiceBenefit): BenefitState {
  if (isConfirmed(choice)) return BenefitState.CONFIRMED;
  if (choice.selectedUuid) return BenefitState.PENDING;
  return choice.notAvailable ? BenefitState.UNAVAILABLE : BenefitState.AVAILABLE;
}

/** Pages show only one choice for each of these keys. */
export const getLevelYearKey = (level: number, levelYear: string) => `${level}-${levelYear}`;
const keyOf = ({ level, levelYear }: ChoiceBenefit) => getLevelYearKey(level, levelYear);

/** One choice for each level and year. A confirmed choice replaces an unconfirmed one. */
export function deduplicateByLevelYear(choices: readonly ChoiceBenefit[]): ChoiceBenefit[] {
  const byKey = new Map<string, ChoiceBenefit>();
  for (const choice of choices) {
    const known = byKey.get(keyOf(choice));
    if (!known || (isConfirmed(choice) && !isConfirmed(known))) byKey.set(keyOf(choice), choice);
  }
  return [...byKey.values()];
}

/** Replaces choices by their pending picks, which come last. */
export const mergeWithPending = (choices: readonly ChoiceBenefit[], pending: ReadonlyMap<string, ChoiceBenefit>): ChoiceBenefit[] => [
  ...choices.filter((choice) => !pending.has(keyOf(choice))),
  ...pending.values(),
];

export function mergeWithUnavailable(choices: readonly ChoiceBenefit[], unavailable: readonly ChoiceBenefit[]): ChoiceBenefit[] {
  const keys = new Set(choices.map(keyOf));
  return [...choices, ...unavailable.filter((choice) => !keys.has(keyOf(choice)))];
}

/** The years for which there are choices, or this year if there are none. */
export function extractYears(choices: readonly ChoiceBenefit[]): string[] {
  const years = new Set(choices.map(({ levelYear }) => levelYear).filter((year) => year?.trim()));
  return years.size ? [...years] : [String(new Date().getFullYear())];
}

/** Creates a placeholder for each level without a choice in one of the years. */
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
