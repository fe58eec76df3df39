/*
 * Checks the words for a finished cancellation and for the button that starts one, using bookings
 * built by hand. The payments decide most cases: a negative amount came back to the traveller, and
 * its code tells whether as a credit or as money.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Payment } from '../../core/model/booking/booking';
import { cancelButtonText } from './cancel-button-text';
import { cancellationWords } from './cancellation-words';

/**
 * Without a date a payment counts as made at time zero, so all undated refunds of a booking belong
 * to the same last change.
 */
const paid = (code: string, amount: number, createdDate?: string): Payment => ({ code, amounts: { amount }, createdDate });
/**
 * One booking date is long past and the other is now, to fall outside and inside the 24 hours in
 * which a booking is refunded in full.
 */
const [old, fresh] = ['2024-01-02T00:00:00Z', new Date().toISOString()];

it.each<[string, payments: Payment[], { bookedDate?: string; givesBack?: boolean }, title: string, status: string]>([
  ['a credit', [paid('VI', 300), paid('CS', -120)], {}, 'Flight Credit Confirmed', 'Flight Canceled & Credited'],
  ['a part on the card', [paid('VI', 300), paid('VI', -120)], {}, 'Booking Refund Confirmed', 'Flight Canceled & Refunded'],
  [
    'money after a credit on another day',
    [paid('VI', 300), paid('CS', -50, '2024-01-03T08:00:00Z'), paid('VI', -90, '2024-01-05T08:00:00Z')],
    {},
    'Booking Refund Confirmed',
    'Flight Canceled & Refunded',
  ],
  ['all on the card', [paid('VI', 300), paid('VI', -300)], {}, 'Booking Refund Confirmed', 'Flight Canceled & Refunded'],
  ['what was booked today', [paid('VI', 300)], { bookedDate: fresh }, 'Booking Refund Confirmed', 'Flight Canceled & Refunded'],
  ['payments without amounts', [{ code: 'VI' }], {}, 'Flight Credit Confirmed', 'Flight Canceled & Credited'],
  ['nothing, since nothing was paid', [], { givesBack: false }, 'Flight Canceled', 'Flight Canceled'],
  ['nothing of a booking of today', [], { bookedDate: fresh, givesBack: false }, 'Flight Canceled', 'Flight Canceled'],
])('confirms that a cancellation gives back %s', (_, payments, { bookedDate = old, givesBack = true }, title, status) => {
  // Departure lies 30 days ahead, far enough not to stand in the way of the 24-hour refund.
  // Cutting at 19 characters drops the milliseconds and the zone.
  const [departure, arrival] = [30, 31].map((days) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 19));
  const journeys = [aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure, arrival } })] })] })];
  const booking = aBooking({ journeys, payments, info: { bookedDate } });
  // With `true` for one of several, the texts speak of a flight and not of a booking.
  const words = cancellationWords(booking, { journeys, givesBack }, true);
  expect(words).toMatchObject({ title, status });
  // The subtitle tells where the money goes, so it has to be empty exactly when nothing is given
  // back.
  expect(!!words.subtitle).toBe(givesBack);
});

it('tells of both when a rental car’s price goes back to the card and the flight becomes a credit', () => {
  // Both returns are undated and so count as one change: -120 as a credit and -90 to the card.
  // This mix needs the subtitle that names both ways.
  const booking = aBooking({ payments: [paid('VI', 300), paid('CS', -120), paid('VI', -90)], info: { bookedDate: old } });
  expect(cancellationWords(booking, { journeys: [], givesBack: true }, true).subtitle).toMatch(/Tavry Rewards.*refunded back/);
});

// The order of precedence shows where flags meet: a payment due and the No Flex flow each win over
// a credit, and a credit together with a refund has its own text.
it.each([
  [{ isDue: true, receivingCredit: true }, 'Continue To Payment'],
  [{ isCancelNoFlexFlow: true, receivingCredit: true }, 'Cancel Now'],
  [{ receivingCredit: true }, 'Get Flight Credit'],
  [{ receivingRefund: true }, 'Refund Original Payment'],
  [{ receivingCredit: true, receivingRefund: true }, 'Credit and Refund Payment'],
  [{}, 'Cancel Now'],
])('names on the button what %o brings', (outcome, text) => {
  // Each case names only the flags that are set; the rest are filled in as false.
  const nothing = { isDue: false, isCancelNoFlexFlow: false, receivingCredit: false, receivingRefund: false };
  expect(cancelButtonText({ ...nothing, ...outcome })).toBe(text);
});
