import { isCompletelyRefundedToOfop } from '../../booking/extras/refundable/is-completely-refunded-to-ofop';
import type { Booking, Journey, Payment } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import type { CanceledFlights } from './canceled-flights';

/** A credit for later flights. */
const CREDIT = 'CS';
const MINUTE = 60_000;

/** What the traveller reads once flights are cancelled. Nobody is promised money that doesn't come. */
export function cancellationWords(booking: Booking | null, canceled: CanceledFlights | null, isOneOfSeveral: boolean) {
  const what = isOneOfSeveral ? 'Flight' : 'Booking';
  if (!booking || !canceled?.givesBack) return { title: `${what} Canceled`, status: `${what} Canceled`, subtitle: '' };
  const given = returnedLast(booking);
  if (givesMoneyBack(booking, canceled.journeys, given)) {
    const subtitle = 'Total will be refunded back to your original form of payment. Please allow 7-10 business days for processing.';
    return { title: 'Booking Refund Confirmed', status: `${what} Canceled & Refunded`, subtitle };
  }
  const isSplit = given.some(({ code }) => code === CREDIT) && given.some(({ code }) => code !== CREDIT);
  const subtitle = isSplit
    ? 'The price of your flight will be issued to your Tavry Rewards® account within 24 hours. The rest will be refunded back to your original form of payment. Please allow 7-10 business days for processing.'
    : 'Total will be issued to your Tavry Rewards® account within 24 hours.';
  return { title: `${what} Credit Confirmed`, status: `${what} Canceled & Credited`, subtitle };
}

/** What came back with the last change: before it the booking may have given something else back. */
function returnedLast({ payments }: Booking): Payment[] {
  const returned = (payments ?? []).filter(({ amounts }) => (amounts?.amount ?? 0) < 0);
  const timeOf = ({ createdDate }: Payment) => Date.parse(createdDate ?? '') || 0;
  const last = Math.max(...returned.map(timeOf));
  return returned.filter((payment) => last - timeOf(payment) < MINUTE);
}

/** Whether what was paid goes back to where it came from; else it becomes a credit. */
function givesMoneyBack(booking: Booking, canceled: readonly Journey[], given: readonly Payment[]): boolean {
  const journey = booking.journeys[0] ?? canceled[0];
  if (journey && DOT24hourRefund(booking, journey)) return true;
  // Of a part of the trip only a part of the payment comes back.
  if (given.length && given.every(({ code }) => code !== CREDIT)) return true;
  try {
    return isCompletelyRefundedToOfop(booking);
  } catch {
    // Payments that don't tell their amounts promise nothing.
    return false;
  }
}
