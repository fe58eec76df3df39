import { isCompletelyRefundedToOfop } from '../../booking/extras/refundable/is-completely-refunded-to-ofop';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { DOT24hourRefund } from '../../core/model/flights/journey-restrictions';

/** A credit for later flights. */
const CREDIT = 'CS';

/** Whether what was paid for cancelled flights goes back to where it came from; else it becomes a credit. */
export function givesMoneyBack(booking: Booking, canceled: readonly Journey[]): boolean {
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
