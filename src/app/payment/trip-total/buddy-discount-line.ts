import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import { getTierDisplayName } from '../../loyalty/loyalty-tiers';
import type { BuddyDiscountLevel } from './buddy-discount-level';
import { getBuddyDiscountLevel } from './buddy-discount-level';
import { getFareDiscountTotal } from './fare-discounts';
import type { TripTotalBuddyDiscount, TripTotalInput } from './trip-total-data';

const tierNames: Readonly<Record<BuddyDiscountLevel, string>> = { tavry2: 'Tavry 2', tavry3: 'Tavry 3', tavryClub: 'Tavry Club' };

/** The discount on a buddy's fare for each level, lowest first. */
const tierDiscounts: readonly { tier: LoyaltyTier; level: BuddyDiscountLevel; percentage: number }[] = [
  { tier: LoyaltyTier.Tavry2, level: 'tavry2', percentage: 25 },
  { tier: LoyaltyTier.Tavry3, level: 'tavry3', percentage: 50 },
  { tier: LoyaltyTier.TavryClub, level: 'tavryClub', percentage: 100 },
];

const lineOf = (level: BuddyDiscountLevel, tierName: string, percentage: number, discountAmount: number): TripTotalBuddyDiscount => ({
  discountLabel: `Buddy Discount ${percentage}% Off`,
  discountAmount,
  level,
  tooltipText: `${tierName} Buddy Discount: ${percentage}% off base fare on one additional Guest`,
  originalTotal: 0,
});

export function buildBuddyDiscount(input: TripTotalInput): TripTotalBuddyDiscount | undefined {
  if (!input.buddyDiscount) return buildTierBuddyDiscount(input);
  const { discountCode, discountPercentage, discounts } = input.buddyDiscount;
  const level = getBuddyDiscountLevel(discountCode);
  return lineOf(level, tierNames[level], discountPercentage, discounts.fare);
}

/** The fares may contain a discount without saying what it is for. The member's level then explains it. */
function buildTierBuddyDiscount({ booking, loyaltyTier }: TripTotalInput) {
  const discount = tierDiscounts.findLast(({ tier }) => (loyaltyTier ?? LoyaltyTier.Member) >= tier);
  const amount = getFareDiscountTotal(booking);
  return discount && amount > 0 ? lineOf(discount.level, getTierDisplayName(loyaltyTier), discount.percentage, amount) : undefined;
}
