/*
 * Checks `isOlderRecord` on pairs of a committed trip and a later answer. An answer is older only
 * if it has fewer payments, declined ones included, and also differs in price or still owes
 * something.
 */
import { aBooking } from '../../../testing/bookings';
import type { Booking } from '../model/booking/booking';
import { committedPriceOf, isOlderRecord } from './older-record';

/**
 * The record locator is needed, because without one `committedPriceOf` returns undefined.
 */
const trip = (payments: number, breakdown: Partial<NonNullable<Booking['breakdown']>> = {}, declinedPayments = 0) =>
  aBooking({
    recordLocator: 'ABCDEF',
    declinedPayments,
    payments: Array.from({ length: payments }, () => ({ code: 'VI' })),
    breakdown: { balanceDue: 0, totalAmount: 240, totalPoints: 0, ...breakdown },
  });

// After a declined card, 1 + 1 payments were committed and 0 + 1 answered, with 240 due: older. In
// the last row both sides count 2, so the 40 due proves nothing.
it.each<[string, string, Booking, Booking]>([
  ['an older', 'a change that costs money', trip(2), trip(1, { totalAmount: 200 })],
  ['an older', 'a change that costs only points', trip(2, { totalPoints: 9000 }), trip(1, { totalPoints: 7000 })],
  ['an older', 'a change that gives money back', trip(2), trip(1, { totalAmount: 300 })],
  ['an older', 'the payment for a trip that was on hold', trip(1), trip(0, { balanceDue: 240 })],
  ['an older', 'that payment after a declined card', trip(1, {}, 1), trip(0, { balanceDue: 240 }, 1)],
  ['the current', 'a change that is free', trip(1), trip(1)],
  ['the current', 'a change whose payment the airline has merged with the first', trip(2), trip(1)],
  ['the current', 'a change whose payment the bank has declined since', trip(2), trip(1, { balanceDue: 40 }, 1)],
])('recognises %s record after %s', (kind, _, committed, answer) => {
  expect(isOlderRecord(answer, committedPriceOf(committed)!)).toBe(kind === 'an older');
});
