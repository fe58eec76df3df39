import { formatNumber } from '@angular/common';
import { cardBrand, paidWith } from '../../core/booking/paid-with';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import type { Payment } from '../../core/model/booking/booking';
import { inDollars } from '../../core/model/money/whole-prices';
import { PaymentCode } from '../../core/model/payment/payment-code';
import type { ReimbursedAmounts, ReimbursementMethod } from './reimburse-totals';
import { isLoyalty } from './reimburse-totals';

// Nobody has asked the airline whose account gets points and credits, so these texts name none.
const AS_POINTS = `The ${LOYALTY_REWARD_NAME} above will be credited back.`;
const AS_CREDIT = 'The amount above will be issued as a flight credit.';
const REST_AS_CREDIT = 'Any remaining amount will be issued as a flight credit.';
const TO_CARD =
  'The amount above will be refunded to your original credit card used for the purchase. Please allow 7-10 business days for processing.';
const CAR_AS_MONEY = 'The price of your rental car will be refunded to your original form of payment.';

const isFlightCredit = ({ code }: Payment) => code === PaymentCode.CreditFile;

/** Explains the choice between a refund and a credit. */
export const refundMessageOf = (isAnyCanceled: boolean) =>
  `${isAnyCanceled ? 'For canceled flights' : 'For schedule changes more than three (3) hours in duration'}, you're able to choose how to receive your booking refund. Please select if you'd prefer to receive your booking refund as a flight credit or back to the original form of payment.`;

/** Where the money goes, as a short label and as a sentence. They name only what the traveller gets, so both are empty for $0.00. */
export interface ReimbursementWords {
  paymentsUsed: string;
  reimbursementMessage: string;
}

export function reimbursementWords(method: ReimbursementMethod, amounts: ReimbursedAmounts, carRefund: number): ReimbursementWords {
  return method === 'credit' ? { paymentsUsed: '', reimbursementMessage: creditMessage(amounts, carRefund) } : refundWords(amounts);
}

function creditMessage({ modalPointsTotal, modalDollarTotal }: ReimbursedAmounts, carRefund: number): string {
  const asCredit = modalPointsTotal ? REST_AS_CREDIT : AS_CREDIT;
  return textsIn([modalPointsTotal && AS_POINTS, modalDollarTotal && asCredit, carRefund && CAR_AS_MONEY]).join(' ');
}

function refundWords({ refundedPayments }: ReimbursedAmounts): ReimbursementWords {
  const points = refundedPayments.some(isLoyalty);
  const credit = refundedPayments.some(isFlightCredit);
  const card = refundedPayments.some((payment) => !isLoyalty(payment) && !isFlightCredit(payment));
  const paymentsUsed = textsIn([card && 'Credit Card', points && LOYALTY_REWARD_NAME, credit && 'Flight Credit']).join(' & ');
  const [alone = '', ...others] = textsIn([points && AS_POINTS, credit && AS_CREDIT, card && TO_CARD]);
  if (!others.length) return { paymentsUsed, reimbursementMessage: alone };
  const list = new Intl.ListFormat('en-US').format(
    textsIn([points && `reusable ${LOYALTY_REWARD_NAME}`, credit && 'a flight credit', card && 'a refund to the original credit card']),
  );
  const subject = points ? 'The amounts above' : 'The amount above';
  return {
    paymentsUsed,
    reimbursementMessage: `${subject} will be credited back to the original forms of payment, which include ${list}.`,
  };
}

const textsIn = (texts: readonly (string | false | 0)[]) => texts.filter((text) => typeof text === 'string');

const SHORT_NAMES: Readonly<Partial<Record<string, string>>> = { VI: 'VISA', AX: 'AMEX', DS: 'DISC', MC: 'MC' };

export const creditCardName = (code: string, isLong = false) => (isLong ? cardBrand(code) : SHORT_NAMES[code]) ?? code;

/** What a payment is refunded as, or to which card. */
export function refundPaymentDescription(payment: Payment): string {
  if (isFlightCredit(payment)) return 'Flight credit';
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
