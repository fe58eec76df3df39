import type { PaymentInput } from '../../core/booking/payment-documents';
import type { User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { subtractAmounts } from '../../core/model/money/amounts';
import { amountsDue, sumOfPayments, unchargedPayments } from '../../core/model/payment/uncharged-payments';
import type { PaymentMeans } from '../purchase/payment-means';
import { buildPayments, checkPaymentsAmount } from './build-payments';

/** For which trip somebody pays. */
export interface PaidTrip {
  isNewBooking: boolean;
  /** Of a trip that was booked before the press. */
  recordLocator: string | undefined;
  /** The booking as the airline has it, before the change that is paid for. */
  original: Booking | null;
  /** By a travel agent: the booking stands without a payment. */
  isPaidLater: boolean;
}

export interface Press extends PaidTrip {
  means: PaymentMeans;
  /** What the booking itself costs of what Pay said: trip protection and the hotel are paid by themselves. */
  said: { dollars: number; points: number };
  appliedPoints: number;
  appliedFlightCredits: number;
  currentUser: User | null;
  /** What the crew reads of the guests' needs, where the change may have touched them. */
  manifestComment?: string;
}

/**
 * The payments for a press on Pay, built from the booking as it stands now; undefined when it costs something else than Pay said. What an
 * earlier press has given for it already isn't given twice.
 */
export function paymentsOfPress(press: Press, booking: Booking): PaymentInput[] | undefined {
  const { means, said, appliedPoints, appliedFlightCredits, currentUser, original } = press;
  if (means.by === 'later') return [];
  const due = amountsDue(booking, original);
  if (due.dollars !== said.dollars || due.points !== said.points) return undefined;
  const { balanceDue = 0, pointsBalanceDue } = booking.breakdown ?? {};
  const given = (code: string) => sumOfPayments(unchargedPayments(booking, original).filter((payment) => payment.code === code));
  const isOpen = balanceDue > 0;
  const amounts = {
    // Where nothing is left open the airline is asked once more, and takes them only if it has dropped the first ones.
    totalAmount: Math.max(isOpen ? balanceDue : due.dollars, 0),
    pointsBalanceDue: Math.max(pointsBalanceDue || due.points, 0),
    isPurchasingInsurance: false,
    insurancePrice: 0,
    hotelPrice: 0,
  };
  if (!amounts.totalAmount && !amounts.pointsBalanceDue) return [];
  const payments = buildPayments({
    ...amounts,
    appliedPoints: isOpen ? Math.max(appliedPoints - given('LY') * 100, 0) : appliedPoints,
    appliedFlightCredits: isOpen ? Math.max(subtractAmounts(appliedFlightCredits, given('CF')), 0) : appliedFlightCredits,
    currentUser,
    booking,
    paymentInfo: means.by === 'card' ? means.info : null,
    applePayInfo: means.by === 'applePay' ? means.info : null,
    googlePayInfo: means.by === 'googlePay' ? means.info : null,
  });
  return checkPaymentsAmount(payments, amounts) ? payments : undefined;
}
