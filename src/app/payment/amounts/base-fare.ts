import { subtractAmounts } from '../../core/model/money/amounts';

/** The discounts on the base fare and on the whole booking. */
interface FareDiscounts {
  buddyFare: number;
  promoTotal: number;
  promoBaseFare: number;
}

/** The base fare that the traveller pays and, if a discount lowered it, the one before. */
export function baseFareFigures(baseFare: number, { buddyFare, promoTotal, promoBaseFare }: FareDiscounts) {
  // A promotion on extras alone is shown beside the total instead.
  if (promoTotal > 0 && !promoBaseFare) return { current: baseFare };
  const isLowered = !!buddyFare || !!promoBaseFare;
  return { current: subtractAmounts(baseFare, buddyFare, promoBaseFare), ...(isLowered && { before: baseFare }) };
}
