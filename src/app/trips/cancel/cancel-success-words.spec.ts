import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Payment } from '../../core/model/booking/booking';
import { cancelButtonText } from './cancel-button-text';
import { cancellationWords } from './cancel-success-words';

const paid = (code: string, amount: number, createdDate?: string): Payment => ({ code, amounts: { amount }, createdDate });
const [old, fresh] = ['2024-01-02T00:00:00Z', new Date().toISOString()];

it.each<[string, payments: Payment[], { bookedDate?: string; givesBack?: boolean }, title: string, status: string]>([
  ['a credit', [paid('VI', 300), paid('CS', -120)], {}, 'Flight Credit Confirmed', 'Flight Canceled & Credited'],
  ['a partial refund to the card', [paid('VI', 300), paid('VI', -120)], {}, 'Booking Refund Confirmed', 'Flight Canceled & Refunded'],
  [
    'a refund after a credit on another day',
    [paid('VI', 300), paid('CS', -50, '2024-01-03T08:00:00Z'), paid('VI', -90, '2024-01-05T08:00:00Z')],
    {},
    'Booking Refund Confirmed',
    'Flight Canceled & Refunded',
  ],
  ['a full refund to the card', [paid('VI', 300), paid('VI', -300)], {}, 'Booking Refund Confirmed', 'Flight Canceled & Refunded'],
  ['a booking made today', [paid('VI', 300)], { bookedDate: fresh }, 'Booking Refund Confirmed', 'Flight Canceled & Refunded'],
  ['payments without amounts', [{ code: 'VI' }], {}, 'Flight Credit Confirmed', 'Flight Canceled & Credited'],
  ['a booking that cost nothing', [], { givesBack: false }, 'Flight Canceled', 'Flight Canceled'],
  ['a booking made today that cost nothing', [], { bookedDate: fresh, givesBack: false }, 'Flight Canceled', 'Flight Canceled'],
])('confirms the right outcome for %s', (_, payments, { bookedDate = old, givesBack = true }, title, status) => {
  const [departure, arrival] = [30, 31].map((days) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 19));
  const journeys = [aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure, arrival } })] })] })];
  const booking = aBooking({ journeys, payments, info: { bookedDate } });
  const words = cancellationWords(booking, { journeys, dollars: givesBack ? 300 : 0, points: 0 }, true);
  expect(words).toMatchObject({ title, status });
  expect(words.givenBack.map(({ amount }) => amount)).toEqual(givesBack ? [300] : []);
});

it('mentions both when a rental car is refunded to the card and the flight becomes a credit', () => {
  const payments = [paid('VI', 300), paid('CS', -120), paid('VI', -90)];
  const booking = aBooking({ guests: [{ customerNumber: '7' }], payments, info: { bookedDate: old } });
  const { givenBack } = cancellationWords(booking, { journeys: [], dollars: 210, points: 500 }, true);
  expect(givenBack.map(({ kind, amount, text }) => `${kind} ${amount} ${text.split(' to your ')[0]}`)).toEqual([
    'credit 120 Total will be issued within 24 hours.',
    'refund 90 Total will be refunded back',
    'points 500 Total will be issued within 24 hours.',
  ]);
});

it.each([
  ['credit 53, points 3000', [paid('LY', -30), paid('CS', -53)]],
  ['refund 53, points 3000', [paid('LY', -30), paid('VI', -53)]],
])('gives back points that were used as money as points, even without a summary: %s', (expected, refunds) => {
  const payments = [paid('VI', 300), paid('LY', 30), ...refunds];
  const booking = aBooking({ payments, info: { bookedDate: old } });
  const { givenBack } = cancellationWords(booking, { journeys: [], dollars: 83, points: 0 }, false);
  expect(givenBack.map(({ kind, amount }) => `${kind} ${amount}`).join(', ')).toBe(expected);
});

it('confirms the summary’s amounts, even if another flight was cancelled a moment ago', () => {
  const payments = [paid('VI', 600), paid('LY', 30), paid('VI', -315, fresh), paid('LY', -30, fresh), paid('CS', -53, fresh)];
  const givenBack = [
    { kind: 'credit' as const, amount: 53, account: "Noah Bennett's Tavry Rewards® account" },
    { kind: 'points' as const, amount: 3000 },
  ];
  const words = cancellationWords(
    aBooking({ guests: [{ customerNumber: '7' }], payments, info: { bookedDate: old } }),
    { journeys: [], dollars: 83, points: 0, givenBack },
    true,
  );
  expect(words).toMatchObject({ title: 'Flight Credit Confirmed', givenBack });
  expect(words.givenBack.map(({ text }) => text)).toEqual([
    "Total will be issued to Noah Bennett's Tavry Rewards® account within 24 hours.",
    'Total will be issued within 24 hours.',
  ]);
});

it('promises no account to travellers who have none', () => {
  const booking = aBooking({ guests: [{}], payments: [paid('VI', 300), paid('CS', -120)], info: { bookedDate: old } });
  const [credit] = cancellationWords(booking, { journeys: [], dollars: 120, points: 0 }, true).givenBack;
  expect(credit!.text).toBe('Guest Support can tell you how to use a Flight Credit.');
});

it.each([
  [{ isDue: true, receivingCredit: true }, 'Continue To Payment'],
  [{ isCancelNoFlexFlow: true, receivingCredit: true }, 'Cancel Now'],
  [{ receivingCredit: true }, 'Get Flight Credit'],
  [{ receivingRefund: true }, 'Refund Original Payment'],
  [{ receivingCredit: true, receivingRefund: true }, 'Credit and Refund Payment'],
  [{}, 'Cancel Now'],
])('labels the button according to %o', (outcome, text) => {
  const nothing = { isDue: false, isCancelNoFlexFlow: false, receivingCredit: false, receivingRefund: false };
  expect(cancelButtonText({ ...nothing, ...outcome })).toBe(text);
});
