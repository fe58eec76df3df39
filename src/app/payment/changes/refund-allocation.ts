import type { Booking, Payment } from '../../core/model/booking/booking';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { sumServiceCharges } from '../../core/model/money/service-charges';
import { PaymentCode } from '../../core/model/payment/payment-code';

const amountOf = ({ amounts }: Payment) => amounts?.amount ?? 0;
const withAmount = (payment: Payment, amount: number): Payment => ({ ...payment, amounts: { ...payment.amounts, amount } });

/** Deducts a fee, which is below 0, from the payments in their order. `loyaltyRefunds` is the part that they don't cover. */
function deductFeeFromPayments(feeTotal: number, payments: readonly Payment[]): { loyaltyRefunds: number; payments: Payment[] } {
  let loyaltyRefunds = feeTotal;
  const left = [...payments];
  while (loyaltyRefunds && left.length) {
    const [first] = left as [Payment];
    const rest = addAmounts(amountOf(first), loyaltyRefunds);
    if (amountOf(first) > Math.abs(loyaltyRefunds)) {
      left[0] = withAmount(first, rest);
      loyaltyRefunds = 0;
    } else {
      left.shift();
      loyaltyRefunds = rest;
    }
  }
  return { loyaltyRefunds, payments: left };
}

/** Refunds the amount to the payments in their order. `refundTotal` is the part that exceeds them. */
function spreadAmountOverPayments(amount: number, payments: readonly Payment[]): { refundTotal: number; refundedPayments: Payment[] } {
  let refundTotal = amount;
  const refundedPayments: Payment[] = [];
  for (const payment of payments) {
    if (!refundTotal) break;
    const refunded = refundTotal > amountOf(payment) ? amountOf(payment) : refundTotal;
    refundTotal = subtractAmounts(refundTotal, refunded);
    refundedPayments.push(withAmount(payment, refunded));
  }
  return { refundTotal, refundedPayments };
}

/**
 * Splits a refund in dollars among the payments of a booking. Each is returned with the amount that it gets back. Points that paid for
 * fares are always refunded in full, and points that were used like money before any card.
 */
export function allocateRefundToPayments({ passengers, payments }: Booking, refundAmount: number): Payment[] {
  const fees = passengers.flatMap(({ value }) => value.fees ?? []).filter(({ code }) => code === FeeCode.CancellationTransferToLoyaly);
  const feeTotal = addAmounts(...fees.map(({ serviceCharges }) => sumServiceCharges(serviceCharges)));
  const having = (isMeant: (code: Payment['code']) => boolean) => (payments ?? []).filter(({ code }) => isMeant(code));

  const points = deductFeeFromPayments(
    feeTotal,
    having((code) => code === PaymentCode.PointsAsMoney),
  );
  const others = deductFeeFromPayments(
    points.loyaltyRefunds,
    having((code) => code !== PaymentCode.PointsAsMoney && code !== PaymentCode.FarePoints),
  );
  const toPoints = spreadAmountOverPayments(refundAmount, points.payments);
  const toOthers = spreadAmountOverPayments(toPoints.refundTotal, others.payments);
  return [...having((code) => code === PaymentCode.FarePoints), ...toPoints.refundedPayments, ...toOthers.refundedPayments];
}
