import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import type { ChoiceBenefit, GuestBenefitResponse, LevelBenefits, SelectedChoiceBenefitInfo } from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';

/** The offers of a level stand under its id, which is one more than its number. */
export const findOffer = (offers: ReadonlyMap<number, LevelBenefits>, level: number, code: ChoiceBenefitCode) =>
  offers.get(level + 1)?.choiceBenefits?.find((offer) => offer.code === code);

/** What a member chose, as the screens tell it. */
export function selectedBenefitInfo(
  { guestBenefit }: GuestBenefitResponse,
  choices: readonly ChoiceBenefit[],
  offers: ReadonlyMap<number, LevelBenefits>,
): SelectedChoiceBenefitInfo {
  const { ID, BenefitName, BenefitMetadata } = guestBenefit ?? {};
  // One service tells the ids as numbers, the other as texts.
  const choice = choices.find(({ guestBenefitIds }) => guestBenefitIds?.some((id) => String(id) === String(ID)));
  const tier = choice?.level ?? LoyaltyTier.Member;
  const { amount = 0, percentage = 0, quantity = 0 } = BenefitMetadata ?? {};
  // How many upgrades there are only the offer knows.
  const isUpgrade = BenefitName === ChoiceBenefitCode.BNDL;
  const count = isUpgrade ? (findOffer(offers, tier, ChoiceBenefitCode.BNDL)?.quantity ?? 0) : quantity;
  return { benefitName: BenefitName ?? '', tier, metadata: { amount, percentage, quantity: count } };
}
