import { isCompletelyRefundedToOfop } from '../../booking/extras/refundable/is-completely-refunded-to-ofop';
import type { Booking, Journey, Payment } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';
import type { CanceledFlights } from '../../core/booking/committed-booking';

/** The payment code of a flight credit. */
const CREDIT = 'CS';
const MINUTE = 60_000;

/** The texts that confirm a cancellation. They only promise money that the traveller gets. */
export function cancellationWords(booking: Booking | null, canceled: CanceledFlights | null, isOneOfSeveral: boolean) {
  const what = isOneOfSeveral ? 'Flight' : 'Booking';
  if (!booking || !(canceled?.dollars || canceled?.points)) return { title: `${what} Canceled`, status: `${what} Canceled`, subtitle: '' };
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

/** The refunds of the last change only, because an earlier one may have been refunded in another way. */
function returnedLast({ payments }: Booking): Payment[] {
  const returned = (payments ?? []).filter(({ amounts }) => (amounts?.amount ?? 0) < 0);
  const timeOf = ({ createdDate }: Payment) => Date.parse(createdDate ?? '') || 0;
  const last = Math.max(...returned.map(timeOf));
  return returned.filter((payment) => last - timeOf(payment) < MINUTE);
}

/** Whether the payments are refunded. Otherwise they become a credit. */
function givesMoneyBack(booking: Booking, canceled: readonly Journey[], given: readonly Payment[]): boolean {
  const journey = booking.journeys[0] ?? canceled[0];
  if (journey && DOT24hourRefund(booking, journey)) return true;
  // After a partial cancellation, only some of the money is refunded, so the check below would fail.
  if (given.length && given.every(({ code }) => code !== CREDIT)) return true;
  try {
    return isCompletelyRefundedToOfop(booking);
  } catch {
    // Payments without amounts don't promise a refund.
    return false;
  }
}
