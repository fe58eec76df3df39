import type { ServiceCharge } from '../booking/booking';
import { FEE_OVERRIDE_DETAIL } from '../booking/fee-code-groups';
import { FeeCode } from '../booking/fee-codes';
import { ServiceChargeType } from '../wire-enums';
import { addAmounts } from './amounts';

type Charges = readonly Pick<ServiceCharge, 'amount' | 'type' | 'code' | 'detail'>[] | null | undefined;

/** Adds in thousandths and without rounding, as the airline does: fares are multiplied by guests only afterwards. */
export const addInThousandths = (sum: number, value: number) => (sum * 1000 + value * 1000) / 1000;

// The tax on a bundle is part of the bundle's price.
const countedCharges = (charges: Charges) => (charges ?? []).filter(({ code }) => code !== FeeCode.BundleFederalExciseTax);

/** Whether the charge lowers the price, for instance because an agent has waived a fee. Its amount may be above or below 0. */
export const isReduction = ({ type, detail }: NonNullable<Charges>[number]) =>
  type === ServiceChargeType.Discount || type === ServiceChargeType.PromotionDiscount || detail === FEE_OVERRIDE_DETAIL;

/** The sum of the charges. Points count only as money: `pointValue` dollars each, or one cent by default. */
export function sumServiceCharges(charges: Charges, includePoints = false, pointValue: number | null = null, asMoney = false): number {
  return countedCharges(charges).reduce((sum, charge) => {
    const amount = charge.amount ?? 0;
    if (charge.type === ServiceChargeType.FarePoints) return includePoints && asMoney ? sum + amount * (pointValue ?? 0.01) : sum;
    return addInThousandths(sum, isReduction(charge) ? -Math.abs(amount) : amount);
  }, 0);
}

/** The sum of the charges before any reduction. */
export const sumGrossServiceCharges = (charges: Charges) =>
  countedCharges(charges)
    .filter((charge) => !isReduction(charge) && charge.type !== ServiceChargeType.FarePoints)
    .reduce((sum, { amount }) => addInThousandths(sum, amount ?? 0), 0);

export const sumPromotionDiscountCharges = (charges: readonly ServiceCharge[] | null | undefined) =>
  addAmounts(...(charges ?? []).filter(({ type }) => type === ServiceChargeType.PromotionDiscount).map(({ amount }) => Math.abs(amount)));
