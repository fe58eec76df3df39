import { formatNumber } from '@angular/common';
import { cardBrand, paidWith } from '../../core/booking/paid-with';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Payment } from '../../core/model/booking/booking';
import { inDollars } from '../../core/model/money/whole-prices';
import { PaymentCode } from '../../core/model/payment/payment-code';
import type { ReimbursementMethod, ReimburseTotals } from './reimburse-totals';
import { isLoyalty } from './reimburse-totals';

// Nobody has asked the airline whose account gets points and credits, so these texts name none.
const AS_POINTS = `The ${LOYALTY_REWARD_NAME} above will be credited back.`;
const AS_CREDIT = 'The amount above will be issued as a flight credit.';
const CAR_AS_MONEY = ' The price of your rental car will be refunded to your original form of payment.';

/** Explains the choice between a refund and a credit. */
export const refundMessageOf = (isAnyCanceled: boolean) =>
  `${isAnyCanceled ? 'For canceled flights' : 'For schedule changes more than three (3) hours in duration'}, you're able to choose how to receive your booking refund. Please select if you'd prefer to receive your booking refund as a flight credit or back to the original form of payment.`;

/** Where the money goes, as a short label and as a sentence. */
export interface ReimbursementWords {
  paymentsUsed: string;
  reimbursementMessage: string;
}

export function reimbursementWords(
  method: ReimbursementMethod,
  { hasLoyaltyPayments, carRefund }: Pick<ReimburseTotals, 'hasLoyaltyPayments' | 'carRefund'>,
  refundedPayments: readonly Payment[],
): ReimbursementWords {
  if (method === 'credit') {
    const withPoints = `${AS_POINTS} Any remaining amount will be issued as a flight credit.`;
    const message = hasLoyaltyPayments ? withPoints : AS_CREDIT;
    return { paymentsUsed: '', reimbursementMessage: carRefund ? message + CAR_AS_MONEY : message };
  }
  const points = refundedPayments.filter(isLoyalty).length;
  const credits = refundedPayments.filter(({ code }) => code === PaymentCode.CreditFile).length;
  const { length } = refundedPayments;
  if (points && points === length) return { paymentsUsed: LOYALTY_REWARD_NAME, reimbursementMessage: AS_POINTS };
  if (credits && credits === length) return { paymentsUsed: 'Flight Credit', reimbursementMessage: AS_CREDIT };
  if (points && credits) {
    return {
      paymentsUsed: `Credit Card & ${LOYALTY_REWARD_NAME} & Flight Credit`,
      reimbursementMessage: `The amounts above will be credited back to the original forms of payment, which include reusable ${LOYALTY_REWARD_NAME}, a flight credit, and a refund to the original credit card.`,
    };
  }
  if (points) {
    return {
      paymentsUsed: `Credit Card & ${LOYALTY_REWARD_NAME}`,
      reimbursementMessage: `The amounts above will be credited back to the original forms of payment, which include reusable ${LOYALTY_REWARD_NAME} and a refund to the original credit card.`,
    };
  }
  if (credits) {
    return {
      paymentsUsed: 'Credit Card & Flight Credit',
      reimbursementMessage:
        'The amount above will be credited back to the original forms of payment, which include a flight credit and a refund to the original credit card.',
    };
  }
  return {
    paymentsUsed: 'Credit Card',
    reimbursementMessage:
      'The amount above will be refunded to your original credit card used for the purchase. Please allow 7-10 business days for processing.',
  };
}

const SHORT_NAMES: Readonly<Partial<Record<string, string>>> = { VI: 'VISA', AX: 'AMEX', DS: 'DISC', MC: 'MC' };

export const creditCardName = (code: string, isLong = false) => (isLong ? cardBrand(code) : SHORT_NAMES[code]) ?? code;

/** What a payment is refunded as, or to which card. */
export function refundPaymentDescription(payment: Payment): string {
  if (payment.code === PaymentCode.CreditFile) return 'Flight credit';
  return isLoyalty(payment) ? LOYALTY_REWARD_NAME : paidWith(payment);
}

/** One row for each payment that is refunded, but only one for all points. */
export function refundRows(payments: readonly Payment[], points: number): { description: string; amount: string }[] {
  const [firstInPoints] = payments.filter(isLoyalty);
  return payments
    .filter((payment) => payment === firstInPoints || !isLoyalty(payment))
    .map((payment) => ({
      description: refundPaymentDescription(payment),
      amount: isLoyalty(payment) ? inPoints(points) : inDollars(payment.amounts?.amount ?? 0),
    }));
}

export const inPoints = (points: number) => `${formatNumber(points, 'en-US', '1.0-0')} ${LOYALTY_REWARD_NAME}`;

/** Points first, followed by money if there is any. */
export function worthOf(points: number, dollars: number): string {
  if (points <= 0) return inDollars(dollars);
  return dollars > 0 ? `${inPoints(points)} + ${inDollars(dollars)}` : inPoints(points);
}
