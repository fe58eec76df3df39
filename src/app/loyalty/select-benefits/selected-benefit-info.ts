import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import type { ChoiceBenefit, GuestBenefitResponse, LevelBenefits, SelectedChoiceBenefitInfo } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';

/** A level's offers are stored under its id, which is one more than its number. */
export const findOffer = (offers: ReadonlyMap<number, LevelBenefits>, level: number, code: ChoiceBenefitCode) =>
  offers.get(level + 1)?.choiceBenefits?.find((offer) => offer.code === code);

/** A benefit that a member has chosen, as the pages show it. */
export function selectedBenefitInfo(
  { guestBenefit }: GuestBenefitResponse,
  choices: readonly ChoiceBenefit[],
  offers: ReadonlyMap<number, LevelBenefits>,
): SelectedChoiceBenefitInfo {
  const { ID, BenefitName, BenefitMetadata } = guestBenefit ?? {};
  // One service sends the ids as numbers, the other as text.
  const choice = choices.find(({ guestBenefitIds }) => guestBenefitIds?.some((id) => String(id) === String(ID)));
  const tier = choice?.level ?? LoyaltyTier.Member;
  const { amount = 0, percentage = 0, quantity = 0 } = BenefitMetadata ?? {};
  // Only the offer contains the number of upgrades.
  const isUpgrade = BenefitName === ChoiceBenefitCode.BNDL;
  const count = isUpgrade ? (findOffer(offers, tier, ChoiceBenefitCode.BNDL)?.quantity ?? 0) : quantity;
  return { benefitName: BenefitName ?? '', tier, metadata: { amount, percentage, quantity: count } };
}
