import { PaymentType } from '../../core/model/payment/payment-type';

interface Outcome {
  isNewBooking: boolean;
  /** For the booking; below 0 the traveller gets money back. */
  balanceDue: number;
  /** For fares and bundles that are priced in points. */
  pointsDue: number;
  /** After points and credits. */
  totalDue: number;
  receivingCredit: boolean;
  receivingRefund: boolean;
}

export function submitButtonText(outcome: Outcome): string {
  const { isNewBooking, balanceDue, pointsDue, totalDue, receivingCredit, receivingRefund } = outcome;
  // Also if the same change gives dollars back: the label names what the traveller gives away.
  if (!isNewBooking && pointsDue > 0) return 'Pay Now';
  if (!balanceDue) return isNewBooking ? 'Book Now' : 'Confirm Change';
  if (balanceDue > 0) return totalDue ? 'Pay Now' : 'Book Now';
  // Nobody knows how the money comes back if the airline didn't say.
  if (!receivingRefund) return receivingCredit ? 'Get Flight Credit' : 'Confirm Change';
  return receivingCredit ? 'Credit and Refund Payment' : 'Refund Payment';
}

/** The label of the redesigned page's button. */
export function ctaLabel(method: string | null, totalDue: number): string {
  if (method === (PaymentType.Uplift as string)) return 'Complete Booking';
  return totalDue > 0 ? 'Pay Now' : 'Save Booking';
}
