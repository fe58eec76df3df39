import type { Booking, Payment } from '../booking/booking';
import type { Maybe } from '../maybe';
import { addAmounts, subtractAmounts } from '../money/amounts';
import { PaymentCode } from './payment-code';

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

const amountOf = ({ amounts }: Payment) => amounts?.amount ?? 0;

export const sumOfPayments = (payments: readonly Payment[]) => addAmounts(...payments.map(amountOf));

/**
 * The payments that a refund may belong to. It names one by its key or by a number that the app doesn't know. Then the account tells, or for
 * a flight credit, that it comes from money.
 */
function refundedPayments({ code, details }: Payment, payments: readonly Payment[]): Payment[] {
  const named = payments.filter(({ paymentKey }) => !!paymentKey && paymentKey === details?.parentPaymentId);
  if (named.length) return named;
  return payments.filter((payment) =>
    code === PaymentCode.CreditShell
      ? !isInPoints(payment) && payment.code !== PaymentCode.PointsAsMoney
      : payment.code === code && payment.details?.accountNumber === details?.accountNumber,
  );
}

/** What is left of each payment. Refunds are payments of their own, with amounts below 0. */
export function amountsLeft(payments: readonly Payment[]): Map<Payment, number> {
  const left = new Map(payments.filter((payment) => amountOf(payment) > 0).map((payment) => [payment, amountOf(payment)]));
  for (const refund of payments.filter((payment) => amountOf(payment) < 0)) {
    let rest = -amountOf(refund);
    for (const payment of refundedPayments(refund, [...left.keys()])) {
      const taken = Math.min(rest, left.get(payment)!);
      left.set(payment, subtractAmounts(left.get(payment)!, taken));
      rest = subtractAmounts(rest, taken);
    }
  }
  return left;
}

/** What is left of the payments with this code. */
export const sumLeft = (payments: readonly Payment[], code: Payment['code']) =>
  addAmounts(...[...amountsLeft(payments)].map(([payment, amount]) => (payment.code === code ? amount : 0)));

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
