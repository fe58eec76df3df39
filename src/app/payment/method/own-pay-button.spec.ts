import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { PromoEntry } from '../page/promo-entry';
import { UpliftService } from '../pay-monthly/uplift-service';
import { PaymentService } from '../purchase/payment-service';
import { OutcomeNotice } from '../submission/outcome-notice';
import { PaymentSubmission } from '../submission/payment-submission';
import { GooglePayHandler } from '../wallets/google-pay-handler';
import { GooglePayService } from '../wallets/google-pay-service';
import type { MethodInUse } from './method-rules';
import type { PayingForm } from './own-pay-button';
import { OwnPayButton } from './own-pay-button';

it.each(['chooses another payment method', 'leaves the page'])('no longer waits for Google’s sheet once the traveller %s', async (what) => {
  const googlePay = { checkReadyToPay: () => Promise.resolve(true), isGooglePayReady: signal(true), isScriptLoaded: signal(false) };
  TestBed.configureTestingModule({
    providers: [
      { provide: GoogleAnalyticsSendService, useValue: {} },
      { provide: GooglePayService, useValue: googlePay },
      { provide: OutcomeNotice, useValue: {} },
      { provide: PaymentService, useValue: { totalDue: signal(99) } },
      { provide: PaymentSubmission, useValue: { phase: signal('checking') } },
      { provide: PromoEntry, useValue: { isFetching: signal(false) } },
      { provide: UpliftService, useValue: {} },
    ],
  });
  const method = signal({ option: 'google-pay' } as MethodInUse);
  const form: PayingForm = { method, payWith: () => undefined };
  const fixture = TestBed.createComponent(OwnPayButton, { bindings: [inputBinding('form', () => form)] });
  await fixture.whenStable();
  const ended = vi.fn();
  TestBed.inject(GooglePayHandler).authorise().subscribe({ complete: ended });
  expect(ended).not.toHaveBeenCalled();
  if (what === 'leaves the page') fixture.destroy();
  else method.set({ option: 'pay-later' } as MethodInUse);
  await fixture.whenStable();
  expect(ended).toHaveBeenCalledOnce();
});
