import type { Booking } from '../../core/model/booking/booking';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import { subtractAmounts } from '../../core/model/money/amounts';
import { totalsByPassenger } from '../../core/model/money/booking-totals';

/**
 * What the traveller pays for the flights in money, because only that can be lost. The booking's price includes the rental car, but not what
 * is due at the rental desk. `appliedPoints` is what points and credits pay, in dollars.
 */
export const getInsuredAmount = (booking: Booking, order: TravelCommerceOrder | null, appliedPoints: number) =>
  subtractAmounts(booking.breakdown?.totalAmount ?? 0, order?.totalNow ?? Number(order?.['total'] ?? 0), appliedPoints);

/** Each guest's share of the insured amount, by passenger key. Points pay for the cheapest guests first. */
export function getPerPaxCCAmounts(booking: Booking, insuredAmount: number): Partial<Record<string, number>> {
  const totals = Object.entries(totalsByPassenger(booking)).sort(([, a], [, b]) => b! - a!);
  let left = Math.max(0, insuredAmount);
  return Object.fromEntries(
    totals.map(([passengerKey, total]) => {
      const share = Math.min(total!, left);
      left = subtractAmounts(left, share);
      return [passengerKey, share];
    }),
  );
}
