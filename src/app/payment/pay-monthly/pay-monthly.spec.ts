import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aPayment } from '../../../testing/payments';
import { PaymentType } from '../../core/model/payment/payment-type';
import type { PaymentPhase } from '../submission/payment-submission';
import { PaymentSubmission } from '../submission/payment-submission';
import { PayMonthly } from './pay-monthly';
import { UpliftService } from './uplift-service';

it("keeps the offer in line with the amount due, but doesn't change it during a payment", async () => {
  const payment = aPayment({ totalAmount: 200, totalDue: 200, pointBalance: 20_000 });
  const phase = signal<PaymentPhase>('idle');
  const uplift = { initialize: vi.fn(), load: vi.fn(), select: vi.fn(), deselect: vi.fn() };
  TestBed.configureTestingModule({
    providers: [payment.provider, { provide: PaymentSubmission, useValue: { phase } }, { provide: UpliftService, useValue: uplift }],
  });
  const method = signal(PaymentType.CreditCard);
  const fixture = TestBed.createComponent(PayMonthly, { bindings: [inputBinding('method', method)] });
  await fixture.whenStable();
  payment.updatePointsAndTotal(5000);
  method.set(PaymentType.Uplift);
  await fixture.whenStable();
  expect(uplift.load.mock.lastCall).toEqual([
    true,
    15_000,
    { pointsName: 'TavroPoints', pointsUsed: 5000, pointsRemaining: 15_000, originalOrderAmount: 20_000 },
  ]);
  phase.set('paying');
  // The airline has booked the trip, and nothing is due any more.
  payment.totalDue.set(0);
  await fixture.whenStable();
  phase.set('booked');
  await fixture.whenStable();
  expect(uplift.load).toHaveBeenCalledTimes(2);
  method.set(PaymentType.ApplePay);
  await fixture.whenStable();
  expect([uplift.select.mock.calls, uplift.deselect.mock.calls]).toEqual([[[]], [['APPLE_PAY']]]);
});
