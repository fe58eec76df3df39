/*
 * Checks which means of payment PaymentFormService sets for a typed card, a stored card and an
 * amount of zero. The service is real, while PaymentService and the notifications are replaced by
 * plain objects, so the tests read the outcome from the means signal and from two mock functions.
 * The first test is one sequence: each step relies on the card and the clock left by the step
 * before.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { PaymentFormService } from './payment-form-service';

/**
 * Builds a form group with one control for each entry, without validators.
 */
const group = (values: Record<string, unknown>) =>
  new FormGroup(Object.fromEntries(Object.entries(values).map(([name, value]) => [name, new FormControl(value)])));

const STORED = { storedPaymentKey: 'visa', accountName: 'Maya Kim', expiration: '2026-12-31', paymentMethodCode: 'VI' };

function open(totalDue: number) {
  // Starts as "later", which no tested path sets, so every expected value must come from the
  // service.
  const means = signal<PaymentMeans>({ by: 'later' });
  // The notification resolves to a toast with id 1, the same object that dismiss has to receive
  // later.
  const [showNotification, dismiss] = [vi.fn(() => Promise.resolve({ toastId: 1 })), vi.fn()];
  TestBed.configureTestingModule({
    providers: [
      { provide: PaymentService, useValue: { totalDue: signal(totalDue), means } },
      { provide: NotificationService, useValue: { showNotification, dismiss } },
    ],
  });
  const parent = new FormGroup({
    creditCardForm: group({
      accountName: 'Ann Lee',
      accountNumber: '4111-1111-1111-1111',
      cvv: '123',
      expiration: '08/27',
      savePayment: true,
    }),
    storedPaymentForm: group({ cvv: '456' }),
    billingAddressForm: group({ countryCode: 'US', city: 'Boston' }),
  });
  return { forms: TestBed.inject(PaymentFormService), means, parent, showNotification, dismiss };
}

it('pays with the typed card, or with the stored one until it expires', async () => {
  // Months count from 0, so this is 23:00 on 31 December 2026, the last hour in which the stored
  // card is valid. Only Date is faked; promises and timers go on as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31, 23) });
  const { forms, means, parent, showNotification, dismiss } = open(8);
  expect(forms.handleParentForm(parent)).toBe(true);
  // The dashes of the typed number are gone, and save follows the savePayment field.
  expect(means()).toMatchObject({ by: 'card', save: true, info: { accountNumber: '4111111111111111', address: { city: 'Boston' } } });

  forms.selectedStoredPayment.set(STORED);
  expect(forms.handleParentForm(parent)).toBe(true);
  expect(means()).toMatchObject({ by: 'card', save: false, info: { storedPaymentKey: 'visa', cvv: '456' } });

  // One hour later the month is over, and the same card is refused.
  vi.setSystemTime(new Date(2027, 0, 1));
  expect(forms.handleParentForm(parent)).toBe(false);
  expect(showNotification).toHaveBeenCalledOnce();

  forms.selectedStoredPayment.set(null);
  expect(forms.handleParentForm(parent)).toBe(true);
  // The next attempt closes the notice. The toast comes from a promise, so dismiss may be called
  // only after handleParentForm has returned.
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 1 }));
});

it('needs no card when nothing is due', () => {
  const { forms, means, parent } = open(0);
  // Long expired, yet accepted: the amount is looked at before the expiration.
  forms.selectedStoredPayment.set({ ...STORED, expiration: '2020-01-31' });
  forms.toggleEnabledForms(parent);
  expect([parent.disabled, forms.disableSelectBox(), forms.handleParentForm(parent), means()]).toEqual([
    true,
    true,
    true,
    { by: 'nothing' },
  ]);
});
