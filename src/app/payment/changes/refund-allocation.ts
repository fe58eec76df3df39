import type { Booking, Payment } from '../../core/model/booking/booking';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { loyaltyTransferFee } from '../../core/model/money/booking-totals';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { amountsLeft, sumOfPayments } from '../../core/model/payment/uncharged-payments';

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

/** Refunds the amount to the payments in their order, but no more than they have paid. */
function spreadAmountOverPayments(amount: number, payments: readonly Payment[]): Payment[] {
  let rest = amount;
  return payments.flatMap((payment) => {
    const refunded = Math.min(rest, amountOf(payment));
    if (refunded <= 0) return [];
    rest = subtractAmounts(rest, refunded);
    return [withAmount(payment, refunded)];
  });
}

/**
 * Splits a refund in dollars among the payments of a booking, after earlier refunds. Each is returned with the amount that it gets back.
 * Points that paid for fares are always refunded in full. Points that were used like money get back up to `shareOfPoints`, and cards the
 * rest.
 */
export function allocateRefundToPayments(booking: Booking, refundAmount: number, shareOfPoints: number): Payment[] {
  const left = [...amountsLeft(booking.payments ?? [])];
  const open = left.map(([payment, amount]) => withAmount(payment, amount)).filter((payment) => amountOf(payment) > 0);
  const having = (isMeant: (code: Payment['code']) => boolean) => open.filter(({ code }) => isMeant(code));

  const points = deductFeeFromPayments(
    loyaltyTransferFee(booking),
    having((code) => code === PaymentCode.PointsAsMoney),
  );
  const others = deductFeeFromPayments(
    points.loyaltyRefunds,
    having((code) => code !== PaymentCode.PointsAsMoney && code !== PaymentCode.FarePoints),
  );
  const toPoints = spreadAmountOverPayments(Math.min(refundAmount, shareOfPoints), points.payments);
  const toOthers = spreadAmountOverPayments(subtractAmounts(refundAmount, sumOfPayments(toPoints)), others.payments);
  return [...having((code) => code === PaymentCode.FarePoints), ...toPoints, ...toOthers];
}
