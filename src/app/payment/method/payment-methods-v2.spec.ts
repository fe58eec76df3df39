import { ChangeDetectionStrategy, Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { provideRouter, Router } from '@angular/router';
import { EMPTY, NEVER, of } from 'rxjs';
import { TestFlags } from '../../../testing/test-flags';
import { AddressService } from '../../core/account/address-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { PersonAddress, StoredPayment } from '../../core/model/account';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { InternationalConsentService } from '../consent/international-consent-service';
import { PromoEntry } from '../page/promo-entry';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { OutcomeNotice } from '../submission/outcome-notice';
import type { PaymentHandler } from '../submission/payment-handler';
import { PaymentSubmission } from '../submission/payment-submission';
import { PayButton } from './pay-button';
import { PaymentMethodsV2 } from './payment-methods-v2';
import type { MethodOption } from './ways-to-pay';

const HOME: PersonAddress = {
  lineOne: '24 Harbor Street',
  city: 'Boston',
  provinceState: 'MA',
  countryCode: 'US',
  postalCode: '02110',
  default: true,
};
const holder = { accountName: '{"first":"Maya","last":"Kim"}', expiration: '2099-08-31' };
const VISA: StoredPayment = { ...holder, storedPaymentKey: 'visa', accountNumber: 'XXXXXXXXXXXX1111', paymentMethodCode: 'VI' };
/** The airline's own card, which pays without a security code. */
const OWN: StoredPayment = { ...VISA, storedPaymentKey: 'own', accountNumber: 'XXXXXXXXXXXX4444', paymentMethodCode: 'VB' };
const AMEX: StoredPayment = { ...holder, storedPaymentKey: 'amex', accountNumber: 'XXXXXXXXXXXX0005', paymentMethodCode: 'AX' };

const CARD = { 'Name on Card': 'Maya Kim', 'Card Number': '4111 1111 1111 1111', 'Expiration Date': '08/49', 'CVV Code': '123' };
const ADDRESS = { 'Address Line 1': '1 Arch Way', 'ZIP Code': '63101', City: 'St. Louis', State: 'MO' };

interface Setting {
  /** If they are missing, nobody is signed in. */
  cards?: StoredPayment[];
  hasPerson?: boolean;
  totalAmount?: number;
  totalDue?: number;
  onOffer?: MethodOption[];
  isTravelPro?: boolean;
}

/** The form, with the pay button that a page shows elsewhere. */
@Component({
  selector: 'app-test-page',
  imports: [PayButton, PaymentMethodsV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-payment-methods-v2
      #form
      [insuranceForm]="insuranceForm"
      [onOffer]="onOffer()"
      (insuranceScrollRequested)="scrollToInsurance()"
    />
    @if (!form.hasOwnButton()) {
      <app-pay-button [form]="form" />
    }
  `,
})
class TestPage {
  readonly form = viewChild.required(PaymentMethodsV2);
  readonly onOffer = signal<readonly MethodOption[]>([]);
  readonly insuranceForm = new FormGroup({ insuranceSelection: new FormControl(InsuranceSelectionEnum.No, { nonNullable: true }) });
  readonly scrollToInsurance = vi.fn();
}

async function open({
  cards,
  hasPerson = !!cards,
  totalAmount = 100,
  totalDue = totalAmount,
  onOffer = [],
  isTravelPro = false,
}: Setting = {}) {
  const due = signal(totalDue);
  const needsTypedCard = signal(false);
  const lodgingCountry = signal<string | undefined>(undefined);
  const phase = signal('idle');
  const isApplyingPromo = signal(false);
  const dismissNotice = vi.fn();
  const paid: PaymentMeans[] = [];
  let handler!: PaymentHandler;
  const press = (pressed: PaymentHandler) => {
    handler = pressed;
    if (!handler.showMissing()) handler.authorise().subscribe((means) => paid.push(means));
  };
  const consent = {
    shouldShowConsent: signal(false),
    shouldShowTavroPointsCountrySelect: signal(false),
    isMissing: signal(false),
    hasConsented: signal(false),
    attemptedToContinueWithoutConsent: signal(false),
    paymentMethod: signal(null),
    tavroPointsCountry: signal(null),
  };
  TestBed.configureTestingModule({
    providers: [
      new TestFlags().provider,
      provideRouter([{ path: '**', children: [] }]),
      {
        provide: PaymentService,
        useValue: {
          totalAmount: signal(totalAmount),
          totalDue: due,
          isAnythingDue: signal(true),
          needsTypedCard,
          isNewBooking: signal(true),
          booking: signal(null),
          hotel: signal(null),
          pointLoadingError$: EMPTY,
          submitButtonText: signal('Book Now'),
        },
      },
      { provide: PaymentSubmission, useValue: { phase, press } },
      { provide: OutcomeNotice, useValue: { dismiss: dismissNotice } },
      { provide: PromoEntry, useValue: { isFetching: isApplyingPromo } },
      { provide: InternationalConsentService, useValue: consent },
      { provide: TcInsuranceService, useValue: { insuranceIsAvailable$: of(true) } },
      { provide: ExpediaService, useValue: { getSelectedHotelIfEnabled: () => null, paymentProcessingCountry: lodgingCountry } },
      // Without a person record, the saved addresses never arrive.
      { provide: AddressService, useValue: { addresses$: hasPerson ? of([HOME]) : NEVER } },
      { provide: TravelProService, useValue: { isTravelPro$: of(isTravelPro) } },
      { provide: GoogleAnalyticsService, useValue: {} },
      { provide: BrowserService, useValue: {} },
      { provide: PlatformService, useValue: { compactViewport: () => true } },
    ],
  });
  const store = TestBed.inject(StoreService);
  const know = (storedPayments: StoredPayment[]) => store.personSubject.next({ personKey: 'maya', storedPayments });
  store.authenticatedSubject.next(!!cards);
  if (hasPerson) know(cards!);
  const fixture = TestBed.createComponent(TestPage);
  const { form, insuranceForm, scrollToInsurance } = fixture.componentInstance;
  fixture.componentInstance.onOffer.set(onOffer);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const control = (label: string) =>
    [...element.querySelectorAll('label')].find(({ textContent }) => textContent.trim().startsWith(label))?.control as
      HTMLInputElement | undefined;
  return {
    fixture,
    form,
    store,
    know,
    consent,
    due,
    needsTypedCard,
    lodgingCountry,
    phase,
    isApplyingPromo,
    dismissNotice,
    paid,
    insuranceForm,
    scrollToInsurance,
    control,
    text: () => element.textContent,
    handler: () => handler,
    async fill(values: Record<string, string>) {
      for (const [label, value] of Object.entries(values)) {
        const field = control(label)!;
        field.focus();
        field.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
        field.value = value;
        field.dispatchEvent(new Event(field.matches('select') ? 'change' : 'input'));
        await fixture.whenStable();
      }
    },
    async click(words: string) {
      const buttons = [...element.querySelectorAll<HTMLElement>('button, label')];
      buttons.find(({ textContent }) => textContent.trim() === words)!.click();
      await fixture.whenStable();
    },
  };
}

it('has the typed card and address again after the traveller has edited the seats, but not its code', async () => {
  const { fixture, fill } = await open();
  await fill({ ...CARD, ...ADDRESS });
  const router = TestBed.inject(Router);
  const comeBackFrom = async (...urls: string[]) => {
    for (const url of urls) await router.navigateByUrl(url);
    const next = TestBed.createComponent(TestPage);
    await next.whenStable();
    const { forms } = next.componentInstance.form();
    return ['creditCardForm.accountNumber', 'creditCardForm.cvv', 'billingAddressForm.city'].map(
      (name) => forms.get(name)?.value as string,
    );
  };
  await router.navigateByUrl('/tabs/booking/payment');
  const edit = '/tabs/booking/seats?flow=quickEdit';
  await router.navigateByUrl(edit);
  fixture.destroy();
  expect(await comeBackFrom('/tabs/booking/payment')).toEqual(['4111 1111 1111 1111', '', 'St. Louis']);
  expect(await comeBackFrom(edit, '/tabs/home', '/tabs/booking/payment')).toEqual(['', '', undefined]);
});

it('still pays with the stored card after an edit, although the traveller had begun to type another one', async () => {
  const { fixture, store, fill } = await open({ cards: [VISA] });
  store.selectedStoredPayment.next(null);
  await fixture.whenStable();
  await fill(CARD);
  store.selectedStoredPayment.next(VISA);
  await fixture.whenStable();
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/tabs/booking/extras?flow=quickEdit');
  fixture.destroy();
  await router.navigateByUrl('/tabs/booking/payment');
  const next = TestBed.createComponent(TestPage);
  await next.whenStable();
  expect(next.componentInstance.form().storedCard()).toEqual(VISA);
});

it('pays with a typed card and address, even if the saved addresses never arrive', async () => {
  const { click, fill, paid, text } = await open({ cards: [], hasPerson: false });
  await click('Pay Now');
  expect(paid).toEqual([]);
  expect(text()).toContain('Billing Address');
  expect(text()).toContain('CVV is required');

  await fill({ ...CARD, ...ADDRESS });
  await click('Save this card for future payments');
  await click('Pay Now');
  expect(paid).toMatchObject([
    {
      by: 'card',
      save: true,
      info: {
        accountNumber: '4111111111111111',
        cvv: '123',
        paymentMethodCode: 'VI',
        address: { countryCode: 'US', line1: '1 Arch Way', line2: '', city: 'St. Louis', state: 'MO', zip: '63101' },
      },
    },
  ]);
});

it('pays with a stored card once its security code is typed', async () => {
  const { click, fill, paid } = await open({ cards: [VISA, { ...AMEX, default: true }] });
  await fill({ 'CVV Code': '1234' });
  await click('Pay Now');
  expect(paid).toMatchObject([
    {
      by: 'card',
      save: false,
      info: { storedPaymentKey: 'amex', cvv: '1234', address: { city: 'Boston' } },
    },
  ]);
});

it('keeps everything but the code after a refusal, everything if a check stops the payment, and nothing for the next purchase', async () => {
  const { click, control, fill, fixture, handler } = await open();
  await fill({ ...CARD, ...ADDRESS });
  await click('Pay Now');
  const shown = () => [control('Card Number')?.value, control('City')?.value, control('CVV Code')?.value];
  handler().finish!();
  expect(shown()).toEqual(['4111 1111 1111 1111', 'St. Louis', '123']);
  handler().finish!({ is: 'refused', code: 'B37' });
  expect(shown()).toEqual(['4111 1111 1111 1111', 'St. Louis', '']);
  await vi.waitFor(() => expect(document.activeElement).toBe(control('CVV Code')));
  handler().finish!({ is: 'booked', recordLocator: 'K7QM2X' });
  await fixture.whenStable();
  expect(shown()).toEqual(['', undefined, '']);
});

it('keeps a typed card while points cover the whole price', async () => {
  const { click, control, due, fill, fixture, paid, text } = await open();
  await fill(CARD);
  due.set(0);
  await fixture.whenStable();
  expect(text()).toContain('TavroPoints™ and flight credits pay for this trip');
  await click('Book Now');
  expect(paid).toEqual([{ by: 'nothing' }]);
  due.set(40);
  await fixture.whenStable();
  expect(control('Card Number')?.value).toBe('4111 1111 1111 1111');
});

const expired = { ...VISA, expiration: '2020-01-31', default: true };

it('asks for another card if the chosen one has expired', async () => {
  const { click, paid, text } = await open({ cards: [expired] });
  await click('Pay Now');
  expect(paid).toEqual([]);
  expect(text()).toContain('The saved payment selected has expired. Please select another method of payment.');
});

it.each([[undefined], [[expired]]])('books a free trip without a card (stored: %o)', async (cards) => {
  const { click, paid } = await open({ cards, totalAmount: 0 });
  await click('Save Booking');
  expect(paid).toEqual([{ by: 'nothing' }]);
});

it('asks for a stored card to be typed again if other companies charge it too', async () => {
  const { click, fill, fixture, needsTypedCard, paid, text } = await open({ cards: [VISA] });
  needsTypedCard.set(true);
  await fixture.whenStable();
  expect(text()).toContain('Confirm your saved card information or add a different card.');
  await click('Pay Now');
  expect(paid).toEqual([]);
  await fill(CARD);
  await click('Pay Now');
  expect(paid).toMatchObject([{ by: 'card', info: { accountNumber: '4111111111111111' } }]);
  expect(paid[0]).not.toHaveProperty('info.storedPaymentKey');
});

it("doesn't charge the card that the traveller decided against when the stored one has to be typed again", async () => {
  const { click, control, fill, fixture, needsTypedCard, paid, store } = await open({ cards: [VISA] });
  const choose = async (card: StoredPayment | null) => {
    store.selectedStoredPayment.next(card);
    await fixture.whenStable();
  };
  await choose(null);
  await fill({ ...CARD, 'Card Number': '5555 5555 5555 4444' });
  await choose(VISA);
  needsTypedCard.set(true);
  await fixture.whenStable();
  expect([control('Card Number')?.value, control('CVV Code')?.value]).toEqual(['', '']);
  await click('Pay Now');
  expect(paid).toEqual([]);
});

it.each<[string, Partial<typeof CARD>, object]>([
  [
    'pays with the other card that was typed over the stored one, also if a stored one would do again',
    CARD,
    { accountNumber: '4111111111111111' },
  ],
  [
    'pays with the stored card again if the traveller has only begun to type another one',
    { 'Card Number': '41' },
    { storedPaymentKey: 'own' },
  ],
])('%s', async (_, typed, info) => {
  const { click, fill, fixture, needsTypedCard, paid } = await open({ cards: [OWN] });
  needsTypedCard.set(true);
  await fixture.whenStable();
  await fill(typed);
  needsTypedCard.set(false);
  await fixture.whenStable();
  await click('Pay Now');
  expect(paid).toMatchObject([{ by: 'card', info }]);
});

it('pays only once a promo code that has just been entered counts', async () => {
  const { click, fill, fixture, isApplyingPromo, paid } = await open({ cards: [VISA] });
  await fill({ 'CVV Code': '123' });
  isApplyingPromo.set(true);
  await fixture.whenStable();
  await click('Pay Now');
  expect(paid).toEqual([]);
  isApplyingPromo.set(false);
  await fixture.whenStable();
  await click('Pay Now');
  expect(paid).toHaveLength(1);
});

it('shows no mistakes in card fields that only appear after the press', async () => {
  const { click, control, fixture, needsTypedCard, text } = await open({ cards: [VISA] });
  await click('Pay Now');
  expect(text()).toContain('CVV is required');
  needsTypedCard.set(true);
  await fixture.whenStable();
  expect(control('Card Number')).toBeDefined();
  expect(text()).not.toContain('is required');
});

it('takes a card again after a look at another payment method', async () => {
  const { click, control, fill, paid } = await open({ onOffer: ['apple-pay'] });
  await fill({ 'Card Number': '4' });
  await click('Pay Now');
  await click('Apple Pay');
  await click('Credit or Debit Card');
  expect(Object.keys(CARD).filter((label) => control(label)!.disabled)).toEqual([]);
  await fill({ ...CARD, ...ADDRESS });
  await click('Pay Now');
  expect(paid).toMatchObject([{ by: 'card', info: { accountNumber: '4111111111111111' } }]);
});

it('says where the payment for a room is processed', async () => {
  const { fixture, lodgingCountry, text } = await open();
  expect(text()).not.toContain('lodging');
  lodgingCountry.set('Mexico');
  await fixture.whenStable();
  expect(text()).toContain('The lodging payment will be processed in Mexico.');
});

it('keeps using the typed card if it is stored in the meantime', async () => {
  const { fixture, know, store, control, fill } = await open({ cards: [] });
  await fill(CARD);
  know([VISA]);
  await fixture.whenStable();
  expect(store.selectedStoredPayment.value).toBeNull();
  expect(control('Card Number')?.value).toBe('4111 1111 1111 1111');
});

it('asks about trip protection once per visit; after that, no answer means no', async () => {
  const { click, fill, insuranceForm, paid, scrollToInsurance } = await open({ cards: [VISA] });
  await fill({ 'CVV Code': '123' });
  const none = { insuranceSelection: InsuranceSelectionEnum.None };
  for (const visit of [1, 2]) {
    insuranceForm.reset(none);
    await click('Pay Now');
    expect([scrollToInsurance.mock.calls.length, paid.length]).toEqual([visit, visit - 1]);
    await click('Pay Now');
    expect([insuranceForm.value.insuranceSelection, paid.length]).toEqual([InsuranceSelectionEnum.No, visit]);
  }
});

it.each<[string, Setting, string]>([
  ['a card', { cards: [VISA] }, 'Pay Now'],
  ['points', { totalDue: 0 }, 'Book Now'],
  ['nothing', { totalAmount: 0 }, 'Save Booking'],
])('pays with %s only after the consent that the law requires', async (_, setting, label) => {
  const { click, consent, fill, paid } = await open(setting);
  consent.isMissing.set(true);
  if (setting.cards) await fill({ 'CVV Code': '123' });
  await click(label);
  expect([paid, consent.attemptedToContinueWithoutConsent()]).toEqual([[], true]);
  consent.isMissing.set(false);
  await click(label);
  expect(paid).toHaveLength(1);
});

it('lets a wallet pay with its own button, after the same checks', async () => {
  const { click, consent, form, insuranceForm, paid, text } = await open({ onOffer: ['apple-pay'] });
  insuranceForm.reset({ insuranceSelection: InsuranceSelectionEnum.None });
  await click('Apple Pay');
  expect(text()).toContain('By clicking Book with Apple Pay');
  expect(insuranceForm.value.insuranceSelection).toBe(InsuranceSelectionEnum.No);

  const wallet = { authorise: () => of<PaymentMeans>({ by: 'nothing' }), finish: vi.fn() };
  consent.isMissing.set(true);
  form().payWith(wallet);
  expect(paid).toHaveLength(0);
  consent.isMissing.set(false);
  form().payWith(wallet);
  expect(paid).toHaveLength(1);
});

it('asks about trip protection again when a card pays instead of a wallet, unless the traveller has answered', async () => {
  const { click, insuranceForm } = await open({ cards: [VISA], onOffer: ['apple-pay'] });
  for (const answer of [InsuranceSelectionEnum.None, InsuranceSelectionEnum.No]) {
    insuranceForm.reset({ insuranceSelection: answer });
    await click('Apple Pay');
    expect(insuranceForm.value.insuranceSelection).toBe(InsuranceSelectionEnum.No);
    await click('Credit or Debit Card');
    expect(insuranceForm.value.insuranceSelection).toBe(answer);
  }
});

it('lets a travel agent pay later', async () => {
  const { click, paid } = await open({ isTravelPro: true });
  await click('Complete Payment Later');
  expect(paid).toEqual([{ by: 'later' }]);
});

it('allows no other payment until it is known whether the last one went through', async () => {
  const { click, fixture, paid, phase } = await open({ totalAmount: 0 });
  phase.set('unknown');
  await fixture.whenStable();
  await click('Save Booking');
  expect(paid).toEqual([]);
});

it('removes the notice about a refused payment once another method is chosen, but not the one about an unknown outcome', async () => {
  const { click, dismissNotice, phase } = await open({ onOffer: ['apple-pay'] });
  phase.set('unknown');
  await click('Apple Pay');
  expect(dismissNotice).not.toHaveBeenCalled();
  phase.set('idle');
  await click('Credit or Debit Card');
  expect(dismissNotice).toHaveBeenCalledOnce();
});
