import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { firstValueFrom, of } from 'rxjs';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import { StoreService } from '../../core/state/store-service';
import { ModalService } from '../../ui/modal/modal-service';
import type { PaymentDetailsModalResult } from '../card/payment-details';
import { InternationalConsentService } from '../consent/international-consent-service';
import { pickedWallet } from '../method/picked-wallet';
import { UpliftService } from '../pay-monthly/uplift-service';
import { PaymentService } from '../purchase/payment-service';
import { ApplePayService } from '../wallets/apple-pay-service';
import { GooglePayService } from '../wallets/google-pay-service';
import { ClassicChoice } from './classic-choice';
import { ClassicPaymentHandler } from './classic-payment-handler';

const ADDRESS = { countryCode: 'US', line1: '24 Harbor Street', line2: '', city: 'Boston', state: 'MA', zip: '02110' };

/** The security code as the dialog leaves it. A reset clears it. */
function codeForm() {
  const cvv = new FormControl('', { nonNullable: true, validators: Validators.required });
  cvv.setValue('123');
  return new FormGroup({ cvv });
}

function visaResult(): PaymentDetailsModalResult {
  return {
    selectedStoredPayment: { storedPaymentKey: 'visa', accountNumber: 'XXXX1111', expiration: '2099-08-31', paymentMethodCode: 'VI' },
    storedPaymentForm: codeForm(),
    addressForm: new FormControl(ADDRESS),
    ...{ cardNumber: '****1111', cardType: 'VI', imageUrl: '', cardTitle: 'Visa' },
  };
}
const typedResult = (): PaymentDetailsModalResult => ({
  ...visaResult(),
  selectedStoredPayment: undefined,
  storedPaymentForm: undefined,
  paymentForm: codeForm(),
});

/** The dialogs close with these `answers`, one after the other. */
function setUp(...answers: unknown[]) {
  const payment = { totalDue: signal(50), totalAmount: signal(50), needsTypedCard: signal(false) };
  const opened: { modalName: string; componentProps?: Record<string, unknown> }[] = [];
  const createModalWithAnalyticsEvent = (settings: (typeof opened)[number]) => {
    opened.push(settings);
    return Promise.resolve({ present: () => Promise.resolve(), onDidDismiss: () => Promise.resolve({ data: answers.shift() }) });
  };
  TestBed.configureTestingModule({
    providers: [
      ClassicChoice,
      { provide: PaymentService, useValue: payment },
      { provide: ModalService, useValue: { createModalWithAnalyticsEvent } },
      { provide: GoogleAnalyticsSendService, useValue: { sendClickEvent: vi.fn() } },
      { provide: InternationalConsentService, useValue: { paymentMethod: signal(null) } },
      { provide: UpliftService, useValue: { isOffered$: of(true) } },
      { provide: ApplePayService, useValue: { shouldShowApplePayButton: signal(true) } },
      {
        provide: GooglePayService,
        useValue: { canAttemptGooglePay: signal(false), isGooglePayReady: signal(true) },
      },
    ],
  });
  return { payment, opened, choice: TestBed.inject(ClassicChoice), store: TestBed.inject(StoreService) };
}

type Payment = ReturnType<typeof setUp>['payment'];

it.each<[string, unknown[], (payment: Payment) => void, boolean]>([
  ['a stored card', ['credit-card', visaResult()], () => undefined, true],
  [
    'a stored card, once trip protection is bought too',
    ['credit-card', visaResult()],
    (payment) => payment.needsTypedCard.set(true),
    false,
  ],
  ['a typed card, once trip protection is bought too', ['credit-card', typedResult()], (payment) => payment.needsTypedCard.set(true), true],
  ['a wallet', ['google-pay'], () => undefined, true],
  ['a wallet, once trip protection is bought too', ['apple-pay'], (payment) => payment.needsTypedCard.set(true), false],
  ['a monthly plan', ['pay-later', 'uplift'], () => undefined, true],
  ['a monthly plan for another amount', ['pay-later', 'uplift'], (payment) => payment.totalDue.set(40), false],
  ['a monthly plan that was not confirmed', ['pay-later', undefined], () => undefined, false],
  ['nothing while something is due', [undefined], () => undefined, false],
  ['nothing when points cover everything', [undefined], (payment) => payment.totalDue.set(0), true],
])('knows whether the traveller can pay with %s', async (_, answers, change, pays) => {
  const { choice, payment } = setUp(...answers);
  await choice.openPaymentMethodsModal();
  // A chosen wallet stays chosen until something rules it out.
  choice.method();
  change(payment);
  expect([choice.isMissing(), choice.missingPaymentMethod()]).toEqual([!pays, !pays]);
});

it('keeps a refused card but not its security code, and asks for the code before the next try', async () => {
  const card = visaResult();
  const { choice, opened } = setUp('credit-card', card);
  await choice.openPaymentMethodsModal();
  let isLedBack = false;
  const handler = new ClassicPaymentHandler({
    card: choice.card,
    showMissing: () => choice.isMissing(),
    startAnew: () => choice.startAnew(),
    leadBack: () => (isLedBack = true),
  });
  expect(handler.showMissing()).toBe(false);
  expect(await firstValueFrom(handler.authorise())).toMatchObject({
    by: 'card',
    info: { cvv: '123', storedPaymentKey: 'visa' },
    save: false,
  });

  handler.finish({ is: 'refused', code: 'B37' });
  expect(isLedBack).toBe(true);
  expect(choice.card()).toBe(card);
  expect(handler.showMissing()).toBe(true);
  expect(opened.at(-1)).toMatchObject({ modalName: 'payment-details-modal', componentProps: { earlier: card } });
});

it('restores the address of the chosen card when its dialog is closed without a new choice', async () => {
  const card = visaResult();
  const { choice, store } = setUp(card, undefined);
  await choice.openPaymentDetailsModal();
  store.billingAddressSubject.next({ ...ADDRESS, countryCode: 'MX' });
  await choice.openPaymentDetailsModal();
  expect(store.billingAddressSubject.value).toEqual(ADDRESS);
});

it('names the picked wallet to the rest of the page until a card is chosen', async () => {
  const { choice } = setUp('google-pay', visaResult());
  const wallet = TestBed.runInInjectionContext(pickedWallet);
  await choice.openPaymentMethodsModal();
  TestBed.tick();
  expect(wallet()).toBe('Google Pay');
  await choice.openPaymentDetailsModal();
  TestBed.tick();
  expect(wallet()).toBeUndefined();
});
