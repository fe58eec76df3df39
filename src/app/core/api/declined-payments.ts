import type { Booking } from '../model/booking/booking';
import type { GraphqlResult } from './graphql-client';

type Paid = Pick<Booking, 'payments' | 'declinedPayments'> | null;

/** The places in which an answer contains a booking. */
type Field = (Paid & { booking?: (Paid & { fullBooking?: Paid }) | null }) | null;

/**
 * Removes declined payments from every booking in an answer, and only notes their number: the airline keeps them in its record, although
 * nobody was charged.
 */
export function dropDeclinedPayments<T>(answer: GraphqlResult<T>): GraphqlResult<T> {
  for (const field of Object.values((answer.data ?? {}) as Record<string, Field>)) {
    const booking = field?.booking?.fullBooking ?? field?.booking ?? field;
    if (!booking?.payments) continue;
    const charged = booking.payments.filter(({ authorizationStatus }) => authorizationStatus !== 'Declined');
    booking.declinedPayments = booking.payments.length - charged.length;
    booking.payments = charged;
  }
  return answer;
}
