import type { Booking } from '../model/booking/booking';
import { owesMoneyOrPoints } from './booking-balance-service';

/** What a booked trip costs and has been paid with, as it was committed. */
export interface CommittedPrice {
  dollars: number;
  points: number;
  /** With refunds and declined payments. */
  paymentCount: number;
}

const countPayments = ({ payments, declinedPayments = 0 }: Booking) => (payments?.length ?? 0) + declinedPayments;
const pricesOf = ({ breakdown }: Booking) => ({ dollars: breakdown?.totalAmount ?? 0, points: breakdown?.totalPoints ?? 0 });

/** Undefined for a new trip, of which the airline has no older record. */
export const committedPriceOf = (booking: Booking | null | undefined): CommittedPrice | undefined =>
  booking?.recordLocator ? { ...pricesOf(booking), paymentCount: countPayments(booking) } : undefined;

/**
 * Whether the airline has answered with the trip as it was before the commit. Fewer payments alone don't prove it, because the airline may
 * merge them.
 */
export function isOlderRecord(answer: Booking, committed: CommittedPrice): boolean {
  const { dollars, points } = pricesOf(answer);
  const isAsCommitted = dollars === committed.dollars && points === committed.points && !owesMoneyOrPoints(answer.breakdown);
  return countPayments(answer) < committed.paymentCount && !isAsCommitted;
}
