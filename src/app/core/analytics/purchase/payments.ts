import type { Payment } from '../../model/booking/booking';
import { PaymentCode } from '../../model/payment/payment-code';

type Payments = readonly Payment[] | null | undefined;

export const amountOf = ({ amounts }: Payment) => amounts?.amount ?? 0;

/** Whether the booking was priced in points. */
export const isPaidInPoints = (payments: Payments) => !!payments?.some(({ code }) => code === PaymentCode.FarePoints);

/** Whether the payment was made with points in place of money, or with flight credits. */
export const isReward = ({ code }: Payment) => code === PaymentCode.PointsAsMoney || code === PaymentCode.CreditFile;

export const getPaymentTypes = (payments: Payments) => {
  const approved = (payments ?? []).filter(({ authorizationStatus }) => authorizationStatus === 'Approved');
  return [...new Set(approved.map(({ code }) => code))].join(', ');
};

/** A payment without a key is identified by its other fields. */
const identityOf = (payment: Payment) =>
  payment.paymentKey ??
  [payment.code, payment.amounts?.amount, payment.amounts?.currencyCode, payment.createdDate, payment.reference, payment.accountId]
    .map((part) => part ?? '')
    .join('|');

export function getNewPayments(payments: Payments, previous: Payments) {
  const known = new Set((previous ?? []).map(identityOf));
  return (payments ?? []).filter((payment) => !known.has(identityOf(payment)));
}
