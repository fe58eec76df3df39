/*
 * Checks how typed and stored cards become payment details, and which parts of a payment form stay
 * enabled for a given amount. The conversion tests call plain functions with one shared address,
 * while the last test toggles a small form group and reads back the state of its parts.
 */
import { FormControl, FormGroup } from '@angular/forms';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { storedCardInfo, typedCardInfo } from './card-payment-info';
import { toggleEnabledForms } from './enabled-forms';

const address: BillingAddress = { countryCode: 'US', line1: '24 Harbor Street', line2: '', city: 'Boston', state: 'MA', zip: '02110' };

it("sends a typed card in the airline's format", () => {
  // The curly apostrophe and the trailing space must not reach the result, and '08/27' must become
  // the last day of that month.
  const card = {
    accountName: 'Ann Marie O’Hara ',
    accountNumber: '4111 1111 1111 1111',
    cvv: '123',
    expiration: '08/27',
    paymentMethodCode: 'VI',
  };
  expect(typedCardInfo(card, address)).toMatchObject({
    accountName: `{"first":"Ann","last":"O'Hara"}`,
    name: { first: 'Ann', middle: 'Marie', last: "O'Hara" },
    expirationDate: '2027-08-31',
    address,
  });
});

it.each([
  ['{"first":"Ann","middle":"Marie","last":"Lee"}', 'Lee'],
  ['Ann Marie Lee', 'Lee'],
  ['{"first', ''],
])('pays with a stored card whose holder is saved as %s', (accountName, last) => {
  // The saved holder is passed on unchanged even if it is broken JSON, as in '{"first', where only
  // the last name falls back to an empty string.
  const info = storedCardInfo({ storedPaymentKey: 'key', accountName, expiration: '2027-08-31', paymentMethodCode: 'VI' }, '123', address);
  expect(info).toMatchObject({ accountName, name: { last }, storedPaymentKey: 'key', expirationDate: '2027-08-31', cvv: '123' });
});

it.each([
  [10, true, ['billingAddressForm', 'storedPaymentForm']],
  [10, false, ['billingAddressForm', 'creditCardForm']],
  [-10, false, ['billingAddressForm', 'creditCardForm']],
  [0, true, []],
])('asks only for the parts that a payment of %d dollars needs (stored card: %s)', (totalDue, hasStoredCard, expected) => {
  // A function, because a control can have only one parent.
  const part = () => new FormGroup({ cvv: new FormControl('') });
  const parent = new FormGroup({ billingAddressForm: part(), creditCardForm: part(), storedPaymentForm: part() });
  toggleEnabledForms(parent, totalDue, hasStoredCard);
  expect(Object.entries(parent.controls).flatMap(([name, { enabled }]) => (enabled ? [name] : []))).toEqual(expected);
});
