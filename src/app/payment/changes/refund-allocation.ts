import type { Booking, Payment } from '../../core/model/booking/booking';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { sumServiceCharges } from '../../core/model/money/service-charges';

/** Points that paid for fares always come back whole; those that paid like money come back before any card. */
const [FARE_POINTS, POINTS_AS_MONEY] = ['LP', 'LY'];

const amountOf = ({ amounts }: Payment) => amounts?.amount ?? 0;
const withAmount = (payment: Payment, amount: number): Payment => ({ ...payment, amounts: { ...payment.amounts, amount } });

/** Takes a fee, which is below 0, off the payments from the first on. What they don't cover is left as `loyaltyRefunds`. */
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

/** Gives the amount back to the payments from the first on. What is more than they were is left as `refundTotal`. */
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

/** How a refund in dollars goes back to the payments of a booking; each comes with what it gets. */
export function allocateRefundToPayments({ passengers, payments }: Booking, refundAmount: number): Payment[] {
  const fees = passengers.flatMap(({ value }) => value.fees ?? []).filter(({ code }) => code === FeeCode.CancellationTransferToLoyaly);
  const feeTotal = addAmounts(...fees.map(({ serviceCharges }) => sumServiceCharges(serviceCharges)));
  const having = (isMeant: (code: Payment['code']) => boolean) => (payments ?? []).filter(({ code }) => isMeant(code));

  const points = deductFeeFromPayments(
    feeTotal,
    having((code) => code === POINTS_AS_MONEY),
  );
  const others = deductFeeFromPayments(
    points.loyaltyRefunds,
    having((code) => code !== POINTS_AS_MONEY && code !== FARE_POINTS),
  );
  const toPoints = spreadAmountOverPayments(refundAmount, points.payments);
  const toOthers = spreadAmountOverPayments(toPoints.refundTotal, others.payments);
  return [...having((code) => code === FARE_POINTS), ...toPoints.refundedPayments, ...toOthers.refundedPayments];
}
