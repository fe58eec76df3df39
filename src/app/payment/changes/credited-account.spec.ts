/*
 * Checks the wording that `creditedAccount` picks: the traveller's own account, a guest's by name,
 * the end of an unknown number, or nothing. Theo has no numbers, so only Maya and Noah can be
 * matched as guests.
 */
import { aBooking } from '../../../testing/bookings';
import { creditedAccount } from './credited-account';

const guest = (first: string, customerNumber: string, number: string) => ({
  name: { first, last: 'Kline' },
  customerNumber,
  program: { number },
});
const booking = aBooking({ guests: [{ name: { first: 'Theo' } }, guest('Maya', '3001', '2101'), guest('Noah', '3002', '2102')] });

// In the second case 2101 and 3001 have nothing in common by themselves; Maya holds both, which
// links the credit to the traveller. Nulls on both sides must not count as a match.
it.each([
  ['your Tavry Rewards® account', 'the customer number is the traveller’s own', ['3001'], ['3001', null]],
  ['your Tavry Rewards® account', 'the airline and the app know the traveller by different numbers', ['2101'], ['3001', undefined]],
  ['your Tavry Rewards® account', 'the traveller has booked without flying', ['2107'], ['3007', '2107']],
  ["Noah Kline's Tavry Rewards® account", 'it is another guest’s', ['2102', '3002'], ['3001', '2101']],
  ["Maya Kline's Tavry Rewards® account", 'nobody is signed in', [null, '3001'], [null, undefined]],
  ['Tavry Rewards® account x1234', 'the member isn’t on the trip', ['2100001234', '3100009999'], [null, null]],
  ['', 'the airline names none', [null, undefined], [null, undefined]],
])('says "%s" if %s', (account, _, numbers, own) => {
  expect(creditedAccount(numbers, booking, own)).toBe(account);
});
