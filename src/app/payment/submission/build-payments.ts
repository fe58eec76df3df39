import type { PaymentInput } from '../../core/booking/payment-documents';
import type { User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { addAmounts, subtractAmounts } from '../../core/model/money/amounts';
import { PaymentCode } from '../../core/model/payment/payment-code';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';
import { pointsInDollars } from '../purchase/reward-limits';
import { createCreditCardPayment } from './card-payment';
import { dollarPayment } from './dollar-payment';
import { createApplePayPayment, createGooglePayPayment } from './wallet-payment';

/** What is owed. The total includes trip protection and the hotel, which are paid separately. */
export interface PaymentsDue {
  totalAmount: number;
  isPurchasingInsurance: boolean;
  insurancePrice: number;
  hotelPrice: number;
  /** In points, for fares that are priced in points. */
  pointsBalanceDue: number;
}

export interface PaymentBuildInput extends PaymentsDue {
  /** Points that lower the amount owed in dollars, worth a cent each. */
  appliedPoints: number;
  appliedFlightCredits: number;
  currentUser?: User | null;
  booking?: Booking | null;
  // One of these pays what points and credits don't cover.
  paymentInfo?: PaymentInfo | null;
  applePayInfo?: WalletPaymentInfo | null;
  googlePayInfo?: WalletPaymentInfo | null;
}

type Account = string | null | undefined;

const accountPayment = (code: string, amount: number, account: Account) =>
  dollarPayment(code, amount, { Amount: amount, ACCTNO: account ?? '' });

export const createLoyaltyPayment = (points: number, account: Account) => accountPayment(PaymentCode.FarePoints, points, account);
export const createTavroPointsPayment = (dollars: number, account: Account) => accountPayment(PaymentCode.PointsAsMoney, dollars, account);
export const createFlightCreditPayment = (dollars: number, account: Account) => accountPayment(PaymentCode.CreditFile, dollars, account);

const bookingBalance = ({ totalAmount, isPurchasingInsurance, insurancePrice, hotelPrice }: PaymentsDue) =>
  subtractAmounts(totalAmount, isPurchasingInsurance ? insurancePrice : 0, hotelPrice);

/** The payments that cover the booking: points and credits first, one card or wallet for the rest. */
export function buildPayments(input: PaymentBuildInput): PaymentInput[] {
  const { pointsBalanceDue, appliedPoints, appliedFlightCredits, currentUser } = input;
  const payments: PaymentInput[] = [];
  let remaining = bookingBalance(input);
  if (pointsBalanceDue > 0) payments.push(createLoyaltyPayment(pointsBalanceDue, currentUser?.customerNumber));
  if (appliedPoints > 0) {
    const dollars = pointsInDollars(appliedPoints);
    payments.push(createTavroPointsPayment(dollars, currentUser?.customerProgramNumber));
    remaining = subtractAmounts(remaining, dollars);
  }
  if (appliedFlightCredits > 0) {
    payments.push(createFlightCreditPayment(appliedFlightCredits, currentUser?.customerNumber));
    remaining = subtractAmounts(remaining, appliedFlightCredits);
  }
  return remaining > 0 ? [...payments, ...payRest(remaining, input)] : payments;
}

function payRest(dollars: number, { applePayInfo, googlePayInfo, paymentInfo, currentUser, booking }: PaymentBuildInput) {
  if (applePayInfo) return [createApplePayPayment(dollars, applePayInfo)];
  if (googlePayInfo) return [createGooglePayPayment(dollars, googlePayInfo)];
  return createCreditCardPayment(dollars, paymentInfo, currentUser, booking);
}

/** Whether the payments add up to exactly what is owed, in points and in dollars. */
export function checkPaymentsAmount(payments: readonly PaymentInput[], due: PaymentsDue): boolean {
  const [points, dollars] = [true, false].map((inPoints) =>
    addAmounts(
      ...payments
        .filter(({ paymentMethodCode }) => ((paymentMethodCode as PaymentCode) === PaymentCode.FarePoints) === inPoints)
        .map(({ amount }) => amount),
    ),
  );
  return points === due.pointsBalanceDue && dollars === bookingBalance(due);
}
