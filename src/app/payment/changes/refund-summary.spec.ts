import { aBooking } from '../../../testing/bookings';
import type { RefundPreview } from '../../core/booking/booking-balance-service';
import { allocateRefundToPayments } from './refund-allocation';
import { summarizeRefundsAndCredits } from './refund-summary';

const payment = (paymentKey: string, code: string, amount: number, accountNumber?: string) => ({
  paymentKey,
  code,
  amounts: { amount },
  details: { accountNumber },
});
const booking = aBooking({
  contacts: [{ value: { contactTypeCode: 'B', customerNumber: '9900001234' } }],
  payments: [payment('card', 'VI', 100, 'XXXX4321'), payment('points', 'LY', 20, '5550007777'), payment('credit', 'CF', 10, '8880005555')],
});

type Refunds = NonNullable<RefundPreview['refunds']>;
const refund = (paymentMethodCode: string, amount: number, parentPaymentKey: string, more = {}): Refunds[number] => ({
  currencyCode: 'USD',
  paymentMethodCode,
  amount,
  parentPaymentKey,
  ...more,
});

it.each<[string, Refunds, [string, string][], [number, number, number]]>([
  // Dollars refunded, credited, points
  ['to the card', [refund('VI', -42.5, 'card')], [['Refund to card x4321', '$42.50']], [42.5, 0, 0]],
  [
    'points that were used like money',
    [refund('LY', 12.34, 'points')],
    [['TavroPoints to Tavry Rewards® account x7777', '1,234']],
    [0, 0, 1234],
  ],
  [
    'points that paid for the fares',
    [refund('LP', 12_000, 'points', { paymentFields: { ACCTNO: '000999' } })],
    [['TavroPoints to Tavry Rewards® account x0999', '12,000']],
    [0, 0, 12_000],
  ],
  ['as a new credit', [refund('CS', 30, 'card')], [['Flight Credit to Tavry Rewards® account x1234', '$30.00']], [0, 30, 0]],
  ['to an old credit', [refund('CS', 1030, 'credit')], [['Flight Credit to Tavry Rewards® account x5555', '$1,030.00']], [0, 1030, 0]],
  // A refund without a matching payment is for a car. It is in dollars, whatever paid for the car.
  ['for a car', [refund('LY', 25, '?'), refund('LP', 1000, '?')], [['Refund to original form of payment', '$35.00']], [35, 0, 0]],
  [
    'in the order in which it is listed',
    [refund('VI', 5, '?'), refund('VI', 1.1, 'card'), refund('VI', 2.2, 'card'), refund('LY', 1, 'points', { loyaltyNumber: '42' })],
    [
      ['TavroPoints to Tavry Rewards® account x42', '100'],
      ['Refund to card x4321', '$3.30'],
      ['Refund to original form of payment', '$5.00'],
    ],
    [8.3, 0, 100],
  ],
  ['nothing', [], [], [0, 0, 0]],
])('describes the refund: %s', (_, refunds, lines, [refundAmount, creditAmount, pointsRefundAmount]) => {
  const summary = summarizeRefundsAndCredits([], refunds, booking);
  expect(summary.refundsAndCredits.map(({ description, amount }) => [description, amount])).toEqual(lines);
  expect(summary).toMatchObject({ refundAmount, creditAmount, pointsRefundAmount });
  expect([summary.receivingRefund, summary.receivingCredit]).toEqual([refundAmount > 0, creditAmount > 0]);
});

it('adds up the credits for one account, and identifies another by its membership number', () => {
  const credit = (amount: number, more = {}) => ({ amount, currencyCode: 'USD', ...more });
  const credits = [credit(-10.1), credit(20.2, { customerNumber: '11234' }), credit(5, { customerNumber: '5678', loyaltyNumber: '77' })];
  expect(summarizeRefundsAndCredits(credits, [], booking).refundsAndCredits).toEqual([
    { description: 'Flight Credit to Tavry Rewards® account x1234', amount: '$30.30' },
    { description: 'Flight Credit to Tavry Rewards® account x77', amount: '$5.00' },
  ]);
});

it.each([
  ['a credit for the booker’s companion', refund('CS', 30, 'card', { loyaltyNumber: '2102' }), 'Flight Credit'],
  [
    'points that the booker has paid',
    refund('LP', 900, 'points', { loyaltyNumber: '2102', paymentFields: { ACCTNO: '2101' } }),
    'TavroPoints',
  ],
])('names the member whom the airline names for %s', (_, entry, what) => {
  const guests = [{ name: { first: 'Noah', last: 'Kline' }, program: { number: '2102' } }];
  const trip = { ...booking, passengers: aBooking({ guests }).passengers };
  const [line] = summarizeRefundsAndCredits([], [entry], trip, ['9900001234', '2101']).refundsAndCredits;
  expect(line!.description).toBe(`${what} to Noah Kline's Tavry Rewards® account`);
});

it.each<[string, amount: number, toPoints: number, fee: number, [string, number][], [string, number][]]>([
  [
    'points before the card',
    50,
    50,
    0,
    [
      ['VI', 100],
      ['LY', 20],
    ],
    [
      ['LY', 20],
      ['VI', 30],
    ],
  ],
  [
    'points only their share, and the card the rest',
    50,
    5,
    0,
    [
      ['VI', 100],
      ['LY', 20],
    ],
    [
      ['LY', 5],
      ['VI', 45],
    ],
  ],
  [
    'nothing but the points that paid for the fares',
    0,
    0,
    0,
    [
      ['VI', 100],
      ['LP', 12_000],
    ],
    [['LP', 12_000]],
  ],
  [
    'no more than was paid',
    500,
    0,
    0,
    [
      ['VI', 100.1],
      ['MC', 20.2],
    ],
    [
      ['VI', 100.1],
      ['MC', 20.2],
    ],
  ],
  [
    'the points that are left after a fee',
    200,
    200,
    25,
    [
      ['LY', 10],
      ['LY', 100],
      ['VI', 40],
    ],
    [
      ['LY', 85],
      ['VI', 40],
    ],
  ],
  [
    'the next payment in full, if the fee uses up one exactly',
    10,
    10,
    10,
    [
      ['LY', 10],
      ['LY', 30],
    ],
    [['LY', 10]],
  ],
])('refunds %s', (_, amount, toPoints, fee, paid, expected) => {
  const fees = [{ code: 'CTL', serviceCharges: [{ amount: fee, type: 'Discount' }] }];
  const payments = paid.map(([code, each]) => payment(code, code, each));
  const before = structuredClone(payments);
  const refunded = allocateRefundToPayments(aBooking({ guests: [{ fees }], payments }), amount, toPoints);
  expect(refunded.map(({ code, amounts }) => [code, amounts!.amount])).toEqual(expected);
  expect(payments).toEqual(before);
});

it.each([
  ['their keys', 'one', 'two'],
  ['numbers that nobody knows', 17, 18],
])('takes earlier refunds and credits off the payments that they name by %s', (_, one, two) => {
  const back = (parentPaymentId: string | number, code: string, amount: number, accountNumber?: string) => {
    return { code, amounts: { amount }, details: { parentPaymentId, accountNumber } };
  };
  const payments = [
    payment('one', 'VI', 100, 'XXXX4321'),
    payment('points', 'LY', 15, '5550007777'),
    payment('two', 'MC', 40, 'XXXX1234'),
    payment('three', 'MC', 30, 'XXXX1234'),
    back(one, 'CS', -23.4, '9900001234'),
    back(two, 'MC', -40, 'XXXX1234'),
    back(one, 'VI', -10, 'XXXX4321'),
  ];
  const refunded = allocateRefundToPayments(aBooking({ payments }), 500, 0);
  expect(refunded.map(({ code, amounts }) => [code, amounts!.amount])).toEqual([
    ['VI', 66.6],
    ['MC', 30],
  ]);
});
