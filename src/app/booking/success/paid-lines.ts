import type { PaidLine } from '../../core/booking/committed-booking';
import { accountName, isMonthlyPlan, paidWith } from '../../core/booking/paid-with';
import type { Booking, Payment } from '../../core/model/booking/booking';
import { addAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { PaymentCode } from '../../core/model/payment/payment-code';

function amountOf({ code, amounts }: Payment): Pick<PaidLine, 'dollars' | 'points'> {
  const amount = amounts?.amount ?? 0;
  if (code === PaymentCode.FarePoints) return { dollars: 0, points: amount };
  return code === PaymentCode.PointsAsMoney ? { dollars: 0, points: dollarsInPoints(amount) } : { dollars: amount, points: 0 };
}

const meansOf = (payment: Payment) => (isMonthlyPlan(payment) ? 'Pay Monthly' : paidWith(payment));

/**
 * What was paid for a change of a booked trip, then what was given back, given the keys of its earlier payments. The two aren't set off against
 * each other, even on the same card.
 */
export function paidSince(earlier: readonly string[], { payments }: Pick<Booking, 'payments'>): PaidLine[] {
  const since = (payments ?? []).filter(({ paymentKey }) => !earlier.includes(paymentKey ?? ''));
  const isRefund = ({ amounts }: Payment) => (amounts?.amount ?? 0) < 0;
  return [...paidLines({ payments: since.filter((payment) => !isRefund(payment)) }), ...paidLines({ payments: since.filter(isRefund) })];
}

/** How a trip or its change was paid. `besides` is what the card paid to other companies, for the hotel and the insurance. */
export function paidLines({ payments }: Pick<Booking, 'payments'>, besides = 0): PaidLine[] {
  const lines = new Map<string, PaidLine>();
  for (const payment of payments ?? []) {
    const [means, { dollars, points }] = [meansOf(payment), amountOf(payment)];
    const before = lines.get(means) ?? { dollars: 0, points: 0 };
    lines.set(means, { means, dollars: addAmounts(before.dollars, dollars), points: before.points + points });
  }
  const card = (payments ?? []).find(({ code }) => !accountName(code));
  const means = card ? meansOf(card) : 'Card';
  const byCard = lines.get(means) ?? { means, dollars: 0, points: 0 };
  if (besides) lines.set(means, { ...byCard, dollars: addAmounts(byCard.dollars, besides) });
  return [...lines.values()].filter(({ dollars, points }) => dollars || points);
}
