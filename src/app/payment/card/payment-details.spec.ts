/*
 * Opens the payment dialog for a signed-in traveller with stubbed services, fills in its fields
 * and presses the apply button. What the dialog passes to the stubbed dismiss call is its result,
 * so the tests read the chosen card from there, and take the lack of a call as a refusal to close.
 * The last test looks only at the text, to see when the approval message appears.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { AddressService } from '../../core/account/address-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { StoredPayment } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { ModalController } from '../../ui/modal/modal-controller';
import { CardApplicationStatus } from '../card-offer/card-application-status';
import { PostbackDecision } from '../card-offer/offer-model';
import { PaymentService } from '../purchase/payment-service';
import type { PaymentDetailsModalResult } from './payment-details';
import { PaymentDetails } from './payment-details';

/**
 * The default address, which is expected in the billing form without being typed.
 */
const HOME = { lineOne: '24 Harbor Street', city: 'Boston', provinceState: 'MA', countryCode: 'US', postalCode: '02110', default: true };
/**
 * The expiry date lies far ahead, so that only the test that overrides it deals with an expired
 * card.
 */
const AMEX: StoredPayment = {
  storedPaymentKey: 'amex',
  accountName: '{"first":"Maya","last":"Kim"}',
  accountNumber: 'XXXXXXXXXXX0005',
  expiration: '2099-08-31',
  paymentMethodCode: 'AX',
};

/**
 * By default the dialog has no need for a typed card and there is no decision from the bank; a
 * test passes only what it is about.
 */
async function open(storedPayments: StoredPayment[], needsTypedCard = false, decision: PostbackDecision | null = null) {
  const dismiss = vi.fn<(result: PaymentDetailsModalResult) => Promise<boolean>>(() => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      new TestFlags().provider,
      { provide: PaymentService, useValue: { needsTypedCard: signal(needsTypedCard), isNewBooking: signal(true) } },
      { provide: ExpediaService, useValue: { getSelectedHotelIfEnabled: () => null } },
      { provide: AddressService, useValue: { addresses$: of([HOME]) } },
      { provide: TravelProService, useValue: { isTravelPro$: of(false) } },
      { provide: GoogleAnalyticsService, useValue: {} },
      { provide: ModalController, useValue: { dismiss } },
      { provide: CardApplicationStatus, useValue: { postbackDecision$: of(decision) } },
    ],
  });
  const store = TestBed.inject(StoreService);
  // Signed in before the dialog is created, so that it starts out in that state.
  store.authenticatedSubject.next(true);
  const fixture = TestBed.createComponent(PaymentDetails, {
    bindings: [inputBinding('storedPayments', () => storedPayments)],
  });
  await fixture.whenStable();
  // In the document, because the button refers to the form by its id.
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  return {
    store,
    dismiss,
    // Waits after each field, because one value can change the rules of the next: the card number
    // decides how long the security code must be.
    async fill(values: Record<string, string>) {
      for (const [id, value] of Object.entries(values)) {
        const field = element.querySelector<HTMLInputElement>(`#${id}`)!;
        field.value = value;
        field.dispatchEvent(new Event('input'));
        await fixture.whenStable();
      }
    },
    async apply() {
      element.querySelector<HTMLElement>('[data-ga=apply_credit_card]')!.click();
      await fixture.whenStable();
      // Undefined as long as the dialog has never been dismissed. It is the latest call, not
      // necessarily one caused by this click.
      return dismiss.mock.lastCall?.[0];
    },
    text: () => shownText(element),
    close: () => fixture.destroy(),
  };
}

/**
 * Valid for any card; the number and security code, which must match each other, come from the
 * rows.
 */
const TYPED = { 'account-name': 'Ann Lee', expiration: '08/49' };

it('returns a stored card and its security code, which can still be read after the dialog has closed', async () => {
  const { apply, close, fill, store } = await open([AMEX]);
  // The first attempt is refused because the security code is still empty.
  expect(await apply()).toBeUndefined();
  await fill({ cvvInputV2: '1234' });
  const result = await apply();
  expect(result).toMatchObject({
    selectedStoredPayment: AMEX,
    cardNumber: '****0005',
    cardTitle: 'American Express',
  });
  // The very same object is expected in the store, not a copy.
  expect(store.selectedStoredPayment.value).toBe(AMEX);
  close();
  // The result carries the form groups themselves, so their values must outlast the component that
  // made them.
  expect([result!.storedPaymentForm!.value, result!.addressForm.value]).toMatchObject([{ cvv: '1234' }, { city: 'Boston' }]);
});

it.each([
  ['when none is stored', [], { 'account-number': '4111 1111 1111 1111', cvv: '123' }, ['****1111', 'VI', 'Visa']],
  ['when others charge it too', [AMEX], { 'account-number': '3782 822463 10005', cvv: '1234' }, ['****0005', 'AX', 'American Express']],
])('returns a typed card %s', async (_, cards, typed, shown) => {
  // Only the second row has a stored card, and there the flag is what makes the dialog ask for a
  // typed one.
  const { apply, fill } = await open(cards, cards.length > 0);
  await fill({ ...TYPED, ...typed });
  const result = await apply();
  expect([result?.cardNumber, result?.cardType, result?.cardTitle]).toEqual(shown);
  // The stored card mustn't be handed back along with the typed one, even where it was on offer.
  expect(result).not.toHaveProperty('selectedStoredPayment');
  // The form keeps the name as plain text; the JSON form of it is made only when the payment
  // details are built.
  expect(result!.paymentForm!.value).toMatchObject({ accountName: 'Ann Lee' });
});

it('stays open if the card has expired', async () => {
  // Marked as the default, so that the expired card is offered as the first choice without a
  // click.
  const { apply, fill } = await open([{ ...AMEX, expiration: '2020-01-31', default: true }]);
  await fill({});
  expect(await apply()).toBeUndefined();
});

// The message needs both the bank's own card and an approval: another card or a missing decision
// alone is enough to suppress it.
it.each([
  ['VB', PostbackDecision.Approved, 1],
  ['AX', PostbackDecision.Approved, 0],
  ['VB', null, 0],
])(
  'congratulates on the card that the bank has just granted while %s is chosen and the decision is %s: %i',
  async (paymentMethodCode, decision, times) => {
    const { text } = await open([{ ...AMEX, paymentMethodCode }], false, decision);
    // Splitting a text at a phrase gives one piece more than the phrase occurs: no occurrence
    // leaves 1 piece, and one occurrence gives 2.
    expect(text().split("Congratulations, you're approved! Your Tavro Easy ® Visa Card has been saved")).toHaveLength(times + 1);
    // The shorter phrase is counted too, so that a second message about a saved card in other
    // words would be noticed.
    expect(text().split('has been saved')).toHaveLength(times + 1);
  },
);
