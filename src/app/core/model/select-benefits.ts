// Tavry Select Benefits: a member chooses one benefit for each higher level reached in a year.

export enum ChoiceBenefitCode {
  /** Bundle upgrades. */
  BNDL = 'BNDL',
  /** A one-time credit of TavroPoints. */
  TQPT = 'TQPT',
  /** A discount for a travel companion. */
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
  /** Contains an id once the member has made the choice, which is final. */
  guestBenefitIds?: (number | string)[] | null;
  /** The chosen offer, set by the app until the choice is confirmed. */
  selectedUuid?: string;
  /** Set by the app on a level that the member has not reached. */
  notAvailable?: boolean;
}

export interface ChoiceBenefitsResponse {
  choiceBenefits: ChoiceBenefit[];
  selectionsAvailable: number;
}

/** The levels by their ids. An id is one more than its `LoyaltyTier`. */
export interface LoyaltyLevels {
  levels: { levelId: number; threshold: number }[];
}

export interface LevelBenefits {
  levelId: number;
  benefits?: unknown;
  choiceBenefits?: LevelChoiceBenefit[] | null;
}

/** A benefit that members can choose at a level. */
export interface LevelChoiceBenefit {
  uuid: string;
  code: ChoiceBenefitCode;
  quantity: number;
  /** An object, or its JSON text. */
  metadata?: string | { amount?: number; percentage?: number; quantity?: number; discountCode?: string } | null;
}

/** A benefit that the member has been given, as the benefits service returns it. */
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
