// Tavry Select Benefits: for each higher level that a member reaches in a year, one benefit to choose.

export enum ChoiceBenefitCode {
  /** Bundle upgrades. */
  BNDL = 'BNDL',
  /** TavroPoints, once. */
  TQPT = 'TQPT',
  /** A discount for whoever flies along. */
  BDDY = 'BDDY',
}

/** One choice that a member has. */
export interface ChoiceBenefit {
  id: number;
  accountId: number;
  /** A `LoyaltyTier`. */
  level: number;
  /** As in "Tavry 2". */
  levelName: string;
  levelYear: string;
  /** Holds an id once the choice has been made, which is final. */
  guestBenefitIds?: (number | string)[] | null;
  /** Set by the app on a choice that is not confirmed yet: the offer chosen. */
  selectedUuid?: string;
  /** Set by the app on a level that the member has not reached. */
  notAvailable?: boolean;
}

export interface ChoiceBenefitsResponse {
  choiceBenefits: ChoiceBenefit[];
  selectionsAvailable: number;
}

/** The levels by their ids, which are one more than the `LoyaltyTier`. */
export interface LoyaltyLevels {
  levels: { levelId: number; threshold: number }[];
}

export interface LevelBenefits {
  levelId: number;
  benefits?: unknown;
  choiceBenefits?: LevelChoiceBenefit[] | null;
}

/** A benefit that a level offers for choice. */
export interface LevelChoiceBenefit {
  uuid: string;
  code: ChoiceBenefitCode;
  quantity: number;
  /** A record, or its JSON text. */
  metadata?: string | { amount?: number; percentage?: number; quantity?: number; discountCode?: string } | null;
}

/** A benefit that the member has been given, as the benefits service tells it. */
export interface GuestBenefitResponse {
  guestBenefit?: {
    ID: number | string;
    BenefitName?: ChoiceBenefitCode | null;
    /** The offer that was chosen. */
    BenefitUUID?: string | null;
    BenefitMetadata?: { amount?: number; percentage?: number; quantity?: number } | null;
  } | null;
}

/** A benefit that the member has chosen. */
export interface SelectedChoiceBenefitInfo {
  /** Empty when the service doesn't name it. */
  benefitName: ChoiceBenefitCode | '';
  /** The `LoyaltyTier` that it came with. */
  tier: number;
  metadata: { amount: number; percentage: number; quantity: number };
}
