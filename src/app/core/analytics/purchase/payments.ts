import type { Payment } from '../../model/booking/booking';

type Payments = readonly Payment[] | null | undefined;

export const amountOf = ({ amounts }: Payment) => amounts?.amount ?? 0;

/** Priced in points. */
export const isPaidInPoints = (payments: Payments) => !!payments?.some(({ code }) => code === 'LP');

/** Points taken for money, and flight credits. */
export const isReward = ({ code }: Payment) => code === 'LY' || code === 'CF';

export const getPaymentTypes = (payments: Payments) => {
  const approved = (payments ?? []).filter(({ authorizationStatus }) => authorizationStatus === 'Approved');
  return [...new Set(approved.map(({ code }) => code))].join(', ');
};

/** Payments without a key are told apart by what is known of them. */
const identityOf = (payment: Payment) =>
  payment.paymentKey ??
  [payment.code, payment.amounts?.amount, payment.amounts?.currencyCode, payment.createdDate, payment.reference, payment.accountId]
    .map((part) => part ?? '')
    .join('|');

export function getNewPayments(payments: Payments, previous: Payments) {
  const known = new Set((previous ?? []).map(identityOf));
  return (payments ?? []).filter((payment) => !known.has(identityOf(payment)));
}
