import { aBooking } from '../../../testing/bookings';
import { removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { paidLines } from './paid-lines';

const paid = (code: string, amount: number, accountNumber = '') => ({ code, amounts: { amount }, details: { accountNumber } });

beforeEach(() => writeSession(StorageKey.PlanCard, '1890'));
afterEach(() => removeSession(StorageKey.PlanCard));

it.each([
  ['a card', [paid('VI', 602, 'XXXXXXXXXXXX1111')], 0, ['Visa ending in 1111: $602']],
  ['a card that also paid the hotel', [paid('MC', 103.4, '5454')], 563.24, ['Mastercard ending in 5454: $666.64']],
  ['a monthly plan, of whose card the traveller knows nothing', [paid('MC', 80, '1890')], 20, ['Pay Monthly: $100']],
  ['an account whose number ends like that card', [paid('CF', 80, '2100001890')], 0, ['Flight Credit: $80']],
  ['a wallet', [paid('AV', 40)], 0, ['Apple Pay: $40']],
  [
    'points for the fare and for a part of the taxes',
    [paid('LP', 18_000), paid('LY', 5), paid('AX', 6.2, '0005')],
    0,
    ['TavroPoints: 18500 points', 'American Express ending in 0005: $6.2'],
  ],
  ['flight credits, and a card for the hotel alone', [paid('CF', 80)], 200, ['Flight Credit: $80', 'Card: $200']],
  ['a payment that was returned', [paid('VI', 50, '1111'), paid('VI', -50, '1111')], 0, []],
])('names %s', (_, payments, besides, lines) => {
  const shown = paidLines({ ...aBooking(), payments }, besides);
  expect(shown.map(({ means, dollars, points }) => `${means}: ${points ? `${points} points` : `$${dollars}`}`)).toEqual(lines);
});
