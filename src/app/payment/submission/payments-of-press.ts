import type { PaymentInput } from '../../core/booking/payment-documents';
import type { User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { subtractAmounts } from '../../core/model/money/amounts';
import { dollarsInPoints } from '../../core/model/money/reward-multipliers';
import { PaymentCode } from '../../core/model/payment/payment-code';
import { amountsDue, sumLeft, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import type { PaymentMeans } from '../purchase/payment-means';
import type { PaymentBuildInput } from './build-payments';
import { buildPayments, checkPaymentsAmount } from './build-payments';

/** The trip that is being paid for. */
export interface PaidTrip {
  isNewBooking: boolean;
  /** Set if the trip was booked before the press. */
  recordLocator: string | undefined;
  /** The booking as the airline has it, before the change that is being paid for. */
  original: Booking | null;
  /** A travel agent pays later: the booking is made without a payment. */
  isPaidLater: boolean;
}

export interface Press extends PaidTrip {
  /** Whether wifi is being paid for during the flight. */
  isOnBoard: boolean;
  means: PaymentMeans;
  /** What the page showed as due for the booking itself. Trip protection and the hotel are paid separately. */
  said: { dollars: number; points: number };
  appliedPoints: number;
  appliedFlightCredits: number;
  currentUser: User | null;
  /** The notes for the crew about the guests' needs, if the change may have affected them. */
  manifestComment?: string;
}

/** What pays the rest. The type check asks for a case for each new wallet; otherwise it would be taken for a card without a number. */
function inputOf(means: PaymentMeans): Pick<PaymentBuildInput, 'paymentInfo' | 'applePayInfo' | 'googlePayInfo'> {
  switch (means.by) {
    case 'card':
      return { paymentInfo: means.info };
    case 'applePay':
      return { applePayInfo: means.info };
    case 'googlePay':
      return { googlePayInfo: means.info };
    case 'nothing':
    case 'later':
      return {};
  }
}

/**
 * Builds the payments for what is still open in the current booking, in dollars and in points: an earlier press may have paid a part of it.
 * Undefined if the price is no longer the one that the page showed.
 */
export function paymentsOfPress(press: Press, booking: Booking): PaymentInput[] | undefined {
  const { means, said, appliedPoints, appliedFlightCredits, currentUser, original } = press;
  if (means.by === 'later') return [];
  const due = amountsDue(booking, original);
  if (due.dollars !== said.dollars || due.points !== said.points) return undefined;
  const { balanceDue = 0, pointsBalanceDue } = booking.breakdown ?? {};
  const given = (code: string) => sumLeft(unchargedPayments(booking, original), code);
  const amounts = {
    totalAmount: Math.max(balanceDue, 0),
    pointsBalanceDue: Math.max(pointsBalanceDue ?? 0, 0),
    isPurchasingInsurance: false,
    insurancePrice: 0,
    hotelPrice: 0,
  };
  const isOpen = amounts.totalAmount > 0;
  const payments = buildPayments({
    ...amounts,
    appliedPoints: isOpen ? Math.max(appliedPoints - dollarsInPoints(given(PaymentCode.PointsAsMoney)), 0) : 0,
    appliedFlightCredits: isOpen ? Math.max(subtractAmounts(appliedFlightCredits, given(PaymentCode.CreditFile)), 0) : 0,
    currentUser,
    booking,
    ...inputOf(means),
  });
  return checkPaymentsAmount(payments, amounts) ? payments : undefined;
}
