import { subtractAmounts } from '../../core/model/money/amounts';

/** What was taken off the base fare, and off the whole booking. */
interface FareDiscounts {
  buddyFare: number;
  promoTotal: number;
  promoBaseFare: number;
}

/** The base fare as it is paid and, where a discount lowered it, as it was. */
export function baseFareFigures(baseFare: number, { buddyFare, promoTotal, promoBaseFare }: FareDiscounts) {
  // A promotion on extras alone has its place beside the total.
  if (promoTotal > 0 && !promoBaseFare) return { current: baseFare };
  const isLowered = !!buddyFare || !!promoBaseFare;
  return { current: subtractAmounts(baseFare, buddyFare, promoBaseFare), ...(isLowered && { before: baseFare }) };
}
