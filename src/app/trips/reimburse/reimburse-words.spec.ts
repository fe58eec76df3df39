import type { Payment } from '../../core/model/booking/booking';
import { refundPaymentDescription, refundRows, reimbursementWords } from './reimburse-words';

const paid = (code: string, amount: number): Payment => ({ code, amounts: { amount } });

const POINTS = 'The TavroPoints above will be credited back.';
const CREDIT = 'The amount above will be issued as a flight credit.';
const CAR = 'The price of your rental car will be refunded to your original form of payment.';

it.each<[{ points?: number; dollars?: number; car?: number }, string]>([
  [{ points: 5000, dollars: 80 }, `${POINTS} Any remaining amount will be issued as a flight credit.`],
  [{ points: 5000 }, POINTS],
  [{ dollars: 80 }, CREDIT],
  [{ dollars: 80, car: 90 }, `${CREDIT} ${CAR}`],
  [{ car: 90 }, CAR],
  [{}, ''],
])('says only what becomes of %o if the traveller chooses a credit', ({ points = 0, dollars = 0, car = 0 }, reimbursementMessage) => {
  const amounts = { refundedPayments: [], modalPointsTotal: points, modalDollarTotal: dollars };
  expect(reimbursementWords('credit', amounts, car)).toEqual({ paymentsUsed: '', reimbursementMessage });
});

const several = (list: string) => `above will be credited back to the original forms of payment, which include ${list}.`;

it.each([
  [['LP', 'LY'], 'TavroPoints', POINTS],
  [['CF'], 'Flight Credit', CREDIT],
  [['VI', 'MC'], 'Credit Card', 'refunded to your original credit card'],
  [['LP', 'CF'], 'TavroPoints & Flight Credit', several('reusable TavroPoints and a flight credit')],
  [['LY', 'VI'], 'Credit Card & TavroPoints', several('reusable TavroPoints and a refund to the original credit card')],
  [['CF', 'VI'], 'Credit Card & Flight Credit', several('a flight credit and a refund to the original credit card')],
  [
    ['LP', 'CF', 'VI'],
    'Credit Card & TavroPoints & Flight Credit',
    several('reusable TavroPoints, a flight credit, and a refund to the original credit card'),
  ],
  [[], '', /^$/],
])('names only the payments %o if they are refunded', (codes, paymentsUsed, message) => {
  const amounts = { refundedPayments: codes.map((code) => paid(code, 1)), modalPointsTotal: 0, modalDollarTotal: 0 };
  const words = reimbursementWords('refund', amounts, 0);
  expect(words.paymentsUsed).toBe(paymentsUsed);
  expect(words.reimbursementMessage).toMatch(message);
});

it.each([
  [{ code: 'VI', details: { accountNumber: 'XXXXXXXXXXXX1111' } }, 'Visa ending in 1111'],
  [{ code: 'MC', details: { accountNumber: '5454XXXXXXXX5454' } }, 'Mastercard ending in 5454'],
  [{ code: 'VB', details: { accountNumber: 'XXXXXXXXXXXX1003' } }, 'Visa ending in 1003'],
  [{ code: 'AV', details: { accountNumber: 'XXXXXXXXXXXX1111' } }, 'Apple Pay'],
  [{ code: 'CF' }, 'Flight credit'],
  [{ code: 'LY' }, 'TavroPoints'],
])('describes what %o is refunded to', (payment, text) => {
  expect(refundPaymentDescription(payment)).toBe(text);
});

it('lists the points once, although the trip was paid from it twice', () => {
  const payments = [paid('LP', 12_000), paid('LP', 3000), { ...paid('MC', 20.5), details: { accountNumber: 'XXXX5454' } }];
  expect(refundRows(payments, 15_000)).toEqual([
    { description: 'TavroPoints', amount: '15,000 TavroPoints' },
    { description: 'Mastercard ending in 5454', amount: '$20.50' },
  ]);
});
