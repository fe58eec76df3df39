/*
 * Runs the pay-monthly component and its payment handler against stubs of the provider's service.
 * The first test changes signals of the payment and the phase, lets the effects settle, and then
 * looks at what reached the stub. The second lets the handler ask for a card and compares what is
 * due with the amount the plan was made for.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, Subject } from 'rxjs';
import { aPayment } from '../../../testing/payments';
import { PaymentType } from '../../core/model/payment/payment-type';
import { OutcomeNotice } from '../submission/outcome-notice';
import type { PaymentPhase } from '../submission/payment-submission';
import { PaymentSubmission } from '../submission/payment-submission';
import { PayMonthly } from './pay-monthly';
import { PayMonthlyHandler } from './pay-monthly-handler';
import { UpliftService } from './uplift-service';

it("keeps the offer in line with the amount due, but doesn't change it during a payment", async () => {
  const payment = aPayment({ totalAmount: 200, totalDue: 200, pointBalance: 20_000 });
  const phase = signal<PaymentPhase>('idle');
  const uplift = { initialize: vi.fn(), load: vi.fn(), select: vi.fn(), deselect: vi.fn() };
  TestBed.configureTestingModule({
    providers: [payment.provider, { provide: PaymentSubmission, useValue: { phase } }, { provide: UpliftService, useValue: uplift }],
  });
  // Starting with a card must not count as leaving the plan, so the single deselect expected at
  // the end comes from Apple Pay alone.
  const method = signal(PaymentType.CreditCard);
  const fixture = TestBed.createComponent(PayMonthly, { bindings: [inputBinding('method', method)] });
  await fixture.whenStable();
  payment.updatePointsAndTotal(5000);
  method.set(PaymentType.Uplift);
  await fixture.whenStable();
  // Amounts go out in cents: $200 is an original amount of 20,000, and the 5,000 points used leave
  // 15,000 to finance.
  expect(uplift.load.mock.lastCall).toEqual([
    true,
    15_000,
    { pointsName: 'TavroPoints', pointsUsed: 5000, pointsRemaining: 15_000, originalOrderAmount: 20_000 },
  ]);
  phase.set('paying');
  // The airline has booked the trip, and nothing is due any more.
  payment.totalDue.set(0);
  // Settles while the phase is still paying, so that an offer wrongly requested for the zero
  // amount would show up in the call count.
  await fixture.whenStable();
  phase.set('booked');
  await fixture.whenStable();
  // One call for the first amount and one for the points; neither the zero total nor the booking
  // adds a third.
  expect(uplift.load).toHaveBeenCalledTimes(2);
  method.set(PaymentType.ApplePay);
  await fixture.whenStable();
  expect([uplift.select.mock.calls, uplift.deselect.mock.calls]).toEqual([[[]], [['APPLE_PAY']]]);
});

it.each([
  ['pays with the card of the plan', 264.56, 264.56, 1],
  ['asks for a new plan if the room has sold out since the press', 68, 68, 0],
  ["asks for a new plan if trip protection costs more at the card's address", 264.56, 270, 0],
])('%s', async (_, totalDue, totalWithCard, cards) => {
  // The plan stands at 26,456 cents, so only a total of 264.56, both before and after the card
  // arrives, fits it.
  const payment = aPayment({ totalDue });
  const upliftToken$ = new Subject<object>();
  // Changes the total before it emits, as a new price for trip protection would. The subject
  // doesn't replay, so a handler that subscribed after this call would miss the card.
  const getToken = () => {
    payment.totalDue.set(totalWithCard);
    upliftToken$.next({ card_number: '5555555555554444', contact: {}, name_on_card: 'Noah Bennett' });
  };
  const stick = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      payment.provider,
      { provide: OutcomeNotice, useValue: { stick } },
      { provide: UpliftService, useValue: { orderAmount: signal(26_456), currentStatusStream$: EMPTY, upliftToken$, getToken } },
    ],
  });
  // The default turns a stream that completes without a value into null; without it the promise
  // would reject.
  const means = await firstValueFrom(TestBed.inject(PayMonthlyHandler).authorise(), { defaultValue: null });
  // Each case ends in either a card or one notice, never both.
  expect([means ? 1 : 0, stick.mock.calls.length]).toEqual([cards, 1 - cards]);
});
