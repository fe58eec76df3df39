import { isCompletelyRefundedToOfop } from '../../booking/extras/refundable/is-completely-refunded-to-ofop';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import type { CanceledFlights } from './canceled-flights';

/** A credit for later flights. */
const CREDIT = 'CS';

/** What the traveller reads once flights are cancelled. Nobody is promised money that doesn't come. */
export function cancellationWords(booking: Booking | null, canceled: CanceledFlights | null, isOneOfSeveral: boolean) {
  const what = isOneOfSeveral ? 'Flight' : 'Booking';
  if (!booking || !canceled?.givesBack) return { title: `${what} Canceled`, status: `${what} Canceled`, subtitle: '' };
  if (givesMoneyBack(booking, canceled.journeys)) {
    const subtitle = 'Total will be refunded back to your original form of payment. Please allow 7-10 business days for processing.';
    return { title: 'Booking Refund Confirmed', status: `${what} Canceled & Refunded`, subtitle };
  }
  const subtitle = 'Total will be issued to your Tavry Rewards® account within 24 hours.';
  return { title: `${what} Credit Confirmed`, status: `${what} Canceled & Credited`, subtitle };
}

/** Whether what was paid goes back to where it came from; else it becomes a credit. */
function givesMoneyBack(booking: Booking, canceled: readonly Journey[]): boolean {
  const journey = booking.journeys[0] ?? canceled[0];
  if (journey && DOT24hourRefund(booking, journey)) return true;
  // Of a part of the trip only a part of the payment comes back.
  const returned = booking.payments?.filter(({ amounts }) => (amounts?.amount ?? 0) < 0) ?? [];
  if (returned.length && returned.every(({ code }) => code !== CREDIT)) return true;
  try {
    return isCompletelyRefundedToOfop(booking);
  } catch {
    // Payments that don't tell their amounts promise nothing.
    return false;
  }
}
