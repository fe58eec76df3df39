import { addAmounts } from '../../core/model/money/amounts';
import type { FeeCategory } from '../../core/model/money/promotion';
import { getFeeCategory } from '../../core/model/money/promotion';
import { getFarePromotionDiscountTotal } from './fare-discounts';
import { sumFeePromotionDiscounts } from './fee-totals';
import type { AddOnPromos, TripPurchases, TripTotalPromo } from './trip-total';

export type AddOnPromoKind = Exclude<FeeCategory, 'bundles' | 'refundable'>;

/** Without a code there is no promotion to name, even if the booking contains discounts. */
const promoLine = ({ promoCode }: TripPurchases, amount: number): TripTotalPromo | undefined =>
  promoCode && amount > 0 ? { promoLabel: promoCode, discountAmount: amount, originalTotal: 0 } : undefined;

export function buildFlightPromo(input: TripPurchases) {
  const told = input.promoDiscounts?.baseFareDiscount ?? 0;
  return promoLine(input, told > 0 ? told : getFarePromotionDiscountTotal(input.booking));
}

export const buildBundlePromo = (input: TripPurchases, flightRows: readonly { bundlePromoAmount?: number | null }[]) =>
  promoLine(input, addAmounts(...flightRows.map(({ bundlePromoAmount }) => bundlePromoAmount ?? 0)));

/** The discount in the fees themselves, otherwise the one that was reported when the code was applied. */
export function buildAddOnPromo(input: TripPurchases, kind: AddOnPromoKind) {
  const onFees = sumFeePromotionDiscounts(input.booking, (fee) => getFeeCategory(fee) === kind);
  return promoLine(input, onFees > 0 ? onFees : (input.promoDiscounts?.addonDiscounts[kind] ?? 0));
}

export const getActiveAddOnPromos = (promos: AddOnPromos): TripTotalPromo[] => Object.values(promos).filter((promo) => !!promo);
