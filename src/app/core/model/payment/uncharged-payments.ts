import type { Booking, Payment } from '../booking/booking';
import { addAmounts } from '../money/amounts';
import { PaymentCode } from './payment-code';

type Maybe<T> = T | null | undefined;

const isInPoints = ({ code }: Payment) => code === PaymentCode.FarePoints;

export const paymentKeysOf = ({ payments }: Booking): string[] => (payments ?? []).flatMap(({ paymentKey }) => paymentKey ?? []);

/**
 * The payments that the session added to a booking but never charged, because the commit was refused or never sent. `original` is the
 * booking as the airline has it.
 */
export function unchargedPayments(booking: Maybe<Booking>, original: Maybe<Booking>): Payment[] {
  const payments = booking?.payments ?? [];
  if (!booking?.recordLocator) return payments;
  if (!original) return [];
  const charged = new Set(original.payments?.map(({ paymentKey }) => paymentKey));
  return payments.filter(({ paymentKey }) => !charged.has(paymentKey));
}

export const sumOfPayments = (payments: readonly Payment[]) => addAmounts(...payments.map(({ amounts }) => amounts?.amount ?? 0));

/** What is left of a payment. Its refunds are payments of their own, with amounts below 0. */
export const amountLeft = ({ paymentKey, amounts }: Payment, payments: readonly Payment[]) =>
  addAmounts(
    amounts?.amount ?? 0,
    sumOfPayments(payments.filter(({ details }) => !!paymentKey && details?.parentPaymentId === paymentKey)),
  );

/**
 * The amounts that the traveller will be charged, in dollars and in points; a negative amount is refunded. The session's own balance is 0
 * once payments have been added, as if nothing were left to pay.
 */
export function amountsDue(booking: Maybe<Booking>, original: Maybe<Booking>): { dollars: number; points: number } {
  const given = unchargedPayments(booking, original);
  const { balanceDue = 0, pointsBalanceDue } = booking?.breakdown ?? {};
  return {
    dollars: addAmounts(balanceDue, sumOfPayments(given.filter((payment) => !isInPoints(payment)))),
    points: addAmounts(pointsBalanceDue ?? 0, sumOfPayments(given.filter(isInPoints))),
  };
}
