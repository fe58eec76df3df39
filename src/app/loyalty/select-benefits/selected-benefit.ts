import type { ChoiceBenefit, ChoiceBenefitCode, LevelBenefits, LevelChoiceBenefit } from '../../core/model/select-benefits';
import { getTierShortCode } from '../loyalty-tiers';
import type { OfferMetadata } from './offer-metadata';
import { offerMetadata } from './offer-metadata';

type Offers = ReadonlyMap<number, LevelBenefits>;

/** A pick, as shown in the review and sent for confirmation. */
export interface SelectedBenefit {
  id: string;
  name: ChoiceBenefitCode;
  metadata: OfferMetadata;
  quantity: number;
  expiration: string;
  /** The short code of the level, such as "T2". */
  tier: string;
}

/** A level's offers are stored under its id, which is one more than its number. */
export const chosenOffer = (offers: Offers, { level, selectedUuid }: ChoiceBenefit): LevelChoiceBenefit | undefined =>
  offers.get(level + 1)?.choiceBenefits?.find(({ uuid }) => uuid === selectedUuid);

/** A benefit chosen for a year is valid until the end of the next year. */
export const formatExpirationDate = (levelYear: string) =>
  levelYear.trim() && Number.isFinite(Number(levelYear)) ? `Dec 31, ${Number(levelYear) + 1}` : '';

/** Leaves out any pick whose offer no longer exists. */
export const selectedBenefits = (picks: readonly ChoiceBenefit[], offers: Offers): SelectedBenefit[] =>
  picks.flatMap((pick) => {
    const offer = chosenOffer(offers, pick);
    if (!offer) return [];
    return {
      id: offer.uuid,
      name: offer.code,
      metadata: offerMetadata(offer),
      quantity: offer.quantity,
      expiration: formatExpirationDate(pick.levelYear),
      tier: getTierShortCode(pick.level),
    };
  });
