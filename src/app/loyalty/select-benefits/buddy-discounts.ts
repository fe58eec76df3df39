import type { ChoiceBenefit, LevelBenefits, SelectedChoiceBenefitInfo } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { offerMetadata } from './offer-metadata';
import { chosenOffer } from './selected-benefit';
import { findOffer } from './selected-benefit-info';

type Offers = ReadonlyMap<number, LevelBenefits>;

/** The discount in percent that a level offers for a fellow traveller. */
export const offeredDiscount = (offers: Offers, level: number) =>
  offerMetadata(findOffer(offers, level, ChoiceBenefitCode.BDDY)).percentage ?? 0;

/** The discount of a pick, or 0 if the pick is another benefit. */
export function pickedDiscount(offers: Offers, pick: ChoiceBenefit) {
  const offer = chosenOffer(offers, pick);
  return offer?.code === ChoiceBenefitCode.BDDY ? (offerMetadata(offer).percentage ?? 0) : 0;
}

/** The highest discount that the member has or has picked. Discounts don't add up. */
export const highestDiscount = (offers: Offers, picks: readonly ChoiceBenefit[], confirmed: readonly SelectedChoiceBenefitInfo[]) =>
  Math.max(
    0,
    ...picks.map((pick) => pickedDiscount(offers, pick)),
    ...confirmed.filter(({ benefitName }) => benefitName === ChoiceBenefitCode.BDDY).map(({ metadata }) => metadata.percentage),
  );

/** The discounts picked for lower levels, which a discount of this level makes useless. */
export const overriddenPicks = (offers: Offers, picks: readonly ChoiceBenefit[], level: number) =>
  picks.filter((pick) => pick.level < level && chosenOffer(offers, pick)?.code === ChoiceBenefitCode.BDDY);
