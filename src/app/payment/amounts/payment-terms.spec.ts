import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { SharedLinks } from '../../core/config/shared-links';
import { BrowserService } from '../../platform/browser/browser-service';
import { PaymentTermsAndConditions } from './payment-terms-and-conditions';

async function open() {
  const openPage = vi.fn<BrowserService['openPage']>().mockResolvedValue(true);
  TestBed.configureTestingModule({ providers: [{ provide: BrowserService, useValue: { openPage } }] });
  const host = { isNewBooking: signal(true), isAnythingDue: signal(true), upliftPayment: signal(false), country: signal('') };
  const fixture = TestBed.createComponent(PaymentTermsAndConditions, {
    bindings: [
      inputBinding('submitButtonText', () => 'Pay Now'),
      inputBinding('isNewBooking', host.isNewBooking),
      inputBinding('isAnythingDue', host.isAnythingDue),
      inputBinding('upliftPayment', host.upliftPayment),
      inputBinding('paymentProcessingCountry', host.country),
    ],
  });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    ...host,
    openPage,
    text: async () => {
      await fixture.whenStable();
      return shownText(element).replaceAll(' ,', ',').replaceAll(' .', '.');
    },
    press: (link: string) => [...element.querySelectorAll('a')].find(({ textContent }) => textContent === link)!.click(),
  };
}

it('names the button that accepts the terms, and adds the terms for other parts of the purchase', async () => {
  const { text, isNewBooking, upliftPayment, country } = await open();
  expect(await text()).toBe(
    'By clicking Pay Now, you confirm the total amount due will be collected in full and acknowledge that you have read and agree to ' +
      'Contract of Carriage, Terms of Use, Privacy Notice, and Fare Rules. Except as required by applicable law or as otherwise noted in ' +
      'the Fare Rules, all fares are non-refundable.',
  );
  isNewBooking.set(false);
  upliftPayment.set(true);
  country.set('Mexico');
  expect(await text()).toMatch(/^By clicking Complete Booking, .* Privacy Notice, Group Bookings T&Cs \(if applicable\), and Fare Rules\./);
  expect(await text()).toMatch(/The lodging payment will be processed in Mexico\.$/);
});

it('doesn’t speak of an amount due when there is none', async () => {
  const { text, isAnythingDue } = await open();
  isAnythingDue.set(false);
  expect(await text()).toMatch(/^By clicking Pay Now, you acknowledge that you have read and agree to Contract of Carriage/);
});

const site = SharedLinks.BaseFlytavroLink;
const from = (content: string) => ({
  utmTags: [
    { tag: 'utm_campaign', value: 'payment' },
    { tag: 'utm_content', value: content },
  ],
});

it.each([
  ['Terms of Use', [`${site}/page/terms-of-use`, from('Terms_of_Use')]],
  ['Fare Rules', [`${site}${SharedLinks.FareRulesLink}`, from('Fare_Rules')]],
  ['Privacy Notice', [SharedLinks.PrivacyPolicyPDF]],
  ['Contract of Carriage', [SharedLinks.ContractOfCarriageLink]],
])('opens "%s" without leaving the payment page', async (link, expected) => {
  const { press, openPage } = await open();
  press(link);
  expect(openPage.mock.calls).toEqual([expected]);
});
