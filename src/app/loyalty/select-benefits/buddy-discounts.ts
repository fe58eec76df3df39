import type { ChoiceBenefit, LevelBenefits, SelectedChoiceBenefitInfo } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { offerMetadata } from './offer-metadata';
import { chosenOffer } from './selected-benefit';
import { findOffer } from './selected-benefit-info';

type Offers = ReadonlyMap<number, LevelBenefits>;

/** The discount that a level offers for whoever flies along, in percent. */
export const offeredDiscount = (offers: Offers, level: number) =>
  offerMetadata(findOffer(offers, level, ChoiceBenefitCode.BDDY)).percentage ?? 0;

/** The discount that a pick stands for; none for another benefit. */
export function pickedDiscount(offers: Offers, pick: ChoiceBenefit) {
  const offer = chosenOffer(offers, pick);
  return offer?.code === ChoiceBenefitCode.BDDY ? (offerMetadata(offer).percentage ?? 0) : 0;
}

/** The highest discount that the member has or has picked. They don't add up. */
export const highestDiscount = (offers: Offers, picks: readonly ChoiceBenefit[], confirmed: readonly SelectedChoiceBenefitInfo[]) =>
  Math.max(
    0,
    ...picks.map((pick) => pickedDiscount(offers, pick)),
    ...confirmed.filter(({ benefitName }) => benefitName === ChoiceBenefitCode.BDDY).map(({ metadata }) => metadata.percentage),
  );

/** The picks of lower levels that a discount of this level makes worthless. */
export const overriddenPicks = (offers: Offers, picks: readonly ChoiceBenefit[], level: number) =>
  picks.filter((pick) => pick.level < level && chosenOffer(offers, pick)?.code === ChoiceBenefitCode.BDDY);
