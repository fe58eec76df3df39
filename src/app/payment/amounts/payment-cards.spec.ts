import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aBooking, aJourney } from '../../../testing/bookings';
import { aPayment, aPromotion } from '../../../testing/payments';
import { shownText } from '../../../testing/shown-text';
import { PaymentPromoCodeCard } from './payment-promo-code-card';
import { PaymentTicketSummary } from './payment-ticket-summary';
import { PaymentTotalDueCard } from './payment-total-due-card';

const credit = { description: 'Flight credit', amount: '$42.50' };

it.each<[string, Parameters<typeof aPayment>[0], string, Parameters<typeof aPromotion>[0]?]>([
  ['the amount due', { isNewBooking: true, totalAmount: 20, totalDue: 15 }, 'Total Due · 1 Guest $ 15 .00 Taxes and fees included'],
  ['a refund', { totalAmount: -42.5, receivingRefund: true }, 'Refund Total · 1 Guest $ 42 .50 Taxes and fees included'],
  ['money that comes back in an unknown way', { totalAmount: -42.5 }, 'You Get Back · 1 Guest $ 42 .50 Taxes and fees included'],
  ['a credit', { totalAmount: -42.5, receivingCredit: true, refundsAndCredits: [credit] }, 'Credit Total · 1 Guest $ 42 .50 Flight credit'],
  [
    'a credit without an account',
    { totalAmount: -42.5, receivingCredit: true, refundsAndCredits: [credit], creditHelp: 'Ask us.' },
    'Ask us. Credit Total · 1 Guest $ 42 .50 Flight credit',
  ],
  [
    'both',
    { totalAmount: -42.5, receivingCredit: true, receivingRefund: true },
    'Credit and Refund Total · 1 Guest $ 42 .50 Taxes and fees included',
  ],
  [
    'points due and a refund',
    { totalAmount: -40, receivingRefund: true, booking: aBooking({ breakdown: { balanceDue: -40, pointsBalanceDue: 6400 } }) },
    'Total Due · 1 Guest 6,400 pts Refund Total: $40.00',
  ],
  [
    'dollars due and a refund in points',
    { totalAmount: 40, totalDue: 40, booking: aBooking({ breakdown: { balanceDue: 40, pointsBalanceDue: -1100 } }) },
    'Total Due · 1 Guest $ 40 .00 Refund Total: 1,100 pts',
  ],
  [
    'a credit and a refund in points',
    { totalAmount: -40, receivingCredit: true, booking: aBooking({ breakdown: { balanceDue: -40, pointsBalanceDue: -1100 } }) },
    'Credit and Refund Total · 1 Guest 1,100 pts + $ 40 .00 Taxes and fees included',
  ],
  [
    'a refund in points alone',
    { booking: aBooking({ breakdown: { balanceDue: 0, pointsBalanceDue: -1100 } }) },
    'Refund Total · 1 Guest 1,100 pts Taxes and fees included',
  ],
  [
    'the amount due beside the one without a promotion on extras',
    { isNewBooking: true, totalDue: 300 },
    'Total Due · 1 Guest was $330.00 , now $ 300 .00 Taxes and fees included',
    { code: 'BAGS50', total: 30 },
  ],
  [
    'only the amount due if a promotion lowers the fare',
    { isNewBooking: true, totalDue: 300 },
    'Total Due · 1 Guest $ 300 .00 Taxes and fees included',
    { code: 'SKY20', total: 30, baseFare: 30 },
  ],
])('shows %s as the total', async (_, amounts, expected, promotion = {}) => {
  TestBed.configureTestingModule({ providers: [aPayment({ isNewBooking: false, ...amounts }).provider, aPromotion(promotion)] });
  const fixture = TestBed.createComponent(PaymentTotalDueCard);
  await fixture.whenStable();
  expect(shownText(fixture.nativeElement as HTMLElement)).toBe(expected);
});

it('sums up the trip', async () => {
  const stationInformation = { DEN: { locationName: 'Denver' } } as never;
  const payment = aPayment({
    booking: aBooking({ journeys: [aJourney(), aJourney()] }),
    passengerCount: 2,
    infantCount: 1,
    stationInformation,
  });
  TestBed.configureTestingModule({ providers: [payment.provider] });
  const tripFares = 'Qira Bundle &<br> Qirer Bundle';
  const fixture = TestBed.createComponent(PaymentTicketSummary, { bindings: [inputBinding('tripFares', () => tripFares)] });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(shownText(element)).toBe('Trip Summary Roundtrip Denver TPA 2 Guests, 1 Lap Infant · Qira Bundle & Qirer Bundle');
  payment.booking.set(aBooking());
  payment.passengerCount.set(1);
  payment.infantCount.set(0);
  await fixture.whenStable();
  expect(shownText(element)).toContain('One Way Denver TPA 1 Guest ·');
});

it('emits a code once, and shows what it saves or why it was refused', async () => {
  const host = { error: signal(false), fetching: signal(false) };
  const [submitPromo, inputFocused] = [vi.fn<(code: string) => void>(), vi.fn<() => void>()];
  TestBed.configureTestingModule({
    providers: [aPayment({ discountAmount: 0 }).provider, aPromotion({ code: 'SUN10', total: 43.6, partial: 'Only DEN-TPA.' })],
  });
  const fixture = TestBed.createComponent(PaymentPromoCodeCard, {
    bindings: [
      inputBinding('hasPromoDiscount', () => true),
      inputBinding('promoError', host.error),
      inputBinding('promoErrorMessage', () => "Oops! We don't recognize this promo code."),
      inputBinding('fetchingPromo', host.fetching),
      outputBinding('submitPromo', submitPromo),
      outputBinding('inputFocused', inputFocused),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const [field, button] = [element.querySelector('input')!, element.querySelector('button')!];
  expect(field.value).toBe('SUN10');
  expect(shownText(element)).toContain('Promo SUN10 applied -$ 43 .60 Only DEN-TPA.');

  field.value = ' fall20 ';
  field.dispatchEvent(new Event('input', { bubbles: true }));
  button.click();
  host.fetching.set(true);
  await fixture.whenStable();
  button.click();
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(submitPromo).toHaveBeenCalledExactlyOnceWith('fall20');

  host.fetching.set(false);
  host.error.set(true);
  await fixture.whenStable();
  expect(shownText(element)).toContain("We don't recognize this promo code.");
  expect(field.value).toBe(' fall20 ');
  expect(inputFocused).toHaveBeenCalledOnce();
});
