/*
 * Checks that declined payments are removed and counted wherever an answer holds its booking.
 */
import type { Booking } from '../model/booking/booking';
import { dropDeclinedPayments } from './declined-payments';

const paid = (...statuses: string[]): Pick<Booking, 'payments'> => ({
  payments: statuses.map((authorizationStatus) => ({ authorizationStatus })),
});

// The second answer also has `true` and `null` beside the booking, which must be passed over
// without failing.
it.each<[string, (booking: object) => object]>([
  ['a read booking', (booking) => ({ booking })],
  ['a change that also reads the booking', (booking) => ({ ssrsAdd: true, seats: null, bookingFromState: { booking } })],
  ['the answer of the gateway', (booking) => ({ addSsrV2: { booking: { fullBooking: booking }, errorCode: null } })],
])('drops only the declined payments from %s', (_, answer) => {
  // One of the four statuses is declined, so three payments stay, in their order, and the count is
  // 1.
  const statuses = ['Approved', 'Declined', 'Pending', 'Voided'];
  const charged = { ...paid('Approved', 'Pending', 'Voided'), declinedPayments: 1 };
  expect(dropDeclinedPayments({ data: answer(paid(...statuses)) })).toEqual({ data: answer(charged) });
});
