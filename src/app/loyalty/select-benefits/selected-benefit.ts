import type { ChoiceBenefit, ChoiceBenefitCode, LevelBenefits, LevelChoiceBenefit } from '../../core/model/select-benefits';
import { getTierShortCode } from '../loyalty-tiers';
import type { OfferMetadata } from './offer-metadata';
import { offerMetadata } from './offer-metadata';

type Offers = ReadonlyMap<number, LevelBenefits>;

/** A pick as it is reviewed and confirmed. */
export interface SelectedBenefit {
  id: string;
  name: ChoiceBenefitCode;
  metadata: OfferMetadata;
  quantity: number;
  expiration: string;
  /** In short: "T2". */
  tier: string;
}

/** The offers of a level stand under its id, which is one more than its number. */
export const chosenOffer = (offers: Offers, { level, selectedUuid }: ChoiceBenefit): LevelChoiceBenefit | undefined =>
  offers.get(level + 1)?.choiceBenefits?.find(({ uuid }) => uuid === selectedUuid);

/** What is chosen for a year holds to the end of the next one. */
export const formatExpirationDate = (levelYear: string) =>
  levelYear.trim() && Number.isFinite(Number(levelYear)) ? `Dec 31, ${Number(levelYear) + 1}` : '';

/** A pick whose offer isn't there any more is left out. */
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
