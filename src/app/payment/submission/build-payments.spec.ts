/*
 * Checks how the price of a booking is split into payments and which fields each payment carries.
 * The tests override a few values of one shared input, build the payments and compare codes,
 * amounts or fields. The table of splits also feeds its payments to the amount check, so that
 * building and checking can't drift apart.
 */
import { aBooking } from '../../../testing/bookings';
import type { User } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { ApplePayCardType } from '../../core/model/forms/card-types';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import type { PaymentBuildInput } from './build-payments';
import { buildPayments, checkPaymentsAmount } from './build-payments';

const address: BillingAddress = { countryCode: 'US', line1: '24 Harbor Street', line2: '', city: 'Boston', state: 'MA', zip: '02110' };
/**
 * The number mixes a hyphen and spaces on purpose: the tests below expect digits only.
 */
const card: PaymentInfo = {
  accountNumber: '4111-1111 1111 1111',
  address,
  cvv: '123',
  expirationDate: '2029-08-31',
  name: { first: 'Maya', last: 'Kim' },
  paymentMethodCode: 'VI',
};
/**
 * The two numbers differ so that a mix-up shows: fares in points and flight credits are booked on
 * C1, points used as money on P1.
 */
const user: User = {
  id: '1',
  customerNumber: 'C1',
  customerProgramNumber: 'P1',
  profile: { id: '1', emails: [{ address: 'maya@tavro.example' }] },
};
/**
 * Overrides come last, so an explicit null replaces the default card or user. The insurance price
 * of 25 counts only once `isPurchasingInsurance` is true.
 */
const due = (input: Partial<PaymentBuildInput>): PaymentBuildInput => ({
  totalAmount: 0,
  isPurchasingInsurance: false,
  insurancePrice: 25,
  hotelPrice: 0,
  pointsBalanceDue: 0,
  appliedPoints: 0,
  appliedFlightCredits: 0,
  currentUser: user,
  paymentInfo: card,
  ...input,
});
/**
 * Without points or credits the card pays the whole 10 dollars, which makes it the first payment.
 */
const fieldsOf = (input: Partial<PaymentBuildInput>) => buildPayments(due({ totalAmount: 10, ...input }))[0]!.paymentFields;

// Each row lists code, amount and account in the order of payment. With hotel and protection, 475
// - 25 - 150 leaves 300 for the card. In the row of odd cents, 100.3 - 29.29 - 0.1 must give
// exactly 70.91, without a binary rounding error. Credits that cover all the dollars need no card,
// so null is fine there.
it.each<[string, Partial<PaymentBuildInput>, [string, number, string?][]]>([
  [
    'points, credit and card',
    { totalAmount: 250, appliedPoints: 5000, appliedFlightCredits: 20 },
    [
      ['LY', 50, 'P1'],
      ['CF', 20, 'C1'],
      ['VI', 180, '4111111111111111'],
    ],
  ],
  [
    'fares in points, taxes by credit',
    { totalAmount: 45.6, pointsBalanceDue: 12_000, appliedFlightCredits: 45.6, paymentInfo: null },
    [
      ['LP', 12_000, 'C1'],
      ['CF', 45.6, 'C1'],
    ],
  ],
  [
    'a card, without hotel and trip protection',
    { totalAmount: 475, hotelPrice: 150, isPurchasingInsurance: true },
    [['VI', 300, '4111111111111111']],
  ],
  [
    'odd cents',
    { totalAmount: 100.3, appliedPoints: 2929, appliedFlightCredits: 0.1 },
    [
      ['LY', 29.29, 'P1'],
      ['CF', 0.1, 'C1'],
      ['VI', 70.91, '4111111111111111'],
    ],
  ],
  ['nothing', {}, []],
])('pays exactly what is owed: %s', (_, input, expected) => {
  const payments = buildPayments(due(input));
  expect(payments.map(({ paymentMethodCode, amount, paymentFields }) => [paymentMethodCode, amount, paymentFields['ACCTNO']])).toEqual(
    expected,
  );
  expect(checkPaymentsAmount(payments, due(input))).toBe(true);
  // A single cent too little must fail, and so must a wrong number of points even when the dollars
  // match.
  expect(checkPaymentsAmount(payments, due({ ...input, totalAmount: due(input).totalAmount + 0.01 }))).toBe(false);
  expect(checkPaymentsAmount(payments, due({ ...input, pointsBalanceDue: 1 }))).toBe(false);
});

it('sends a stored card by its key, never by its masked number', () => {
  // The masked number still ends in real digits, so the whole payment is searched for them.
  const stored = { ...card, accountNumber: 'XXXXXXXXXXXX1111', storedPaymentKey: 'key' };
  const [payment] = buildPayments(due({ totalAmount: 10, paymentInfo: stored }));
  expect(payment).toMatchObject({ storedPaymentKey: 'key', paymentFields: { 'CC::VerificationCode': '123' } });
  expect(JSON.stringify(payment)).not.toContain('1111');
});

it.each([null, { ...card, accountNumber: '' }])('refuses to pay without a card', (paymentInfo) => {
  expect(() => buildPayments(due({ totalAmount: 10, paymentInfo }))).toThrow('Payment has no account info');
});

// Undefined means that the field is left out, an empty string that it is required but wasn't
// given. A region's name or lower-case code becomes its upper-case code, and a postal code that
// was given is sent even where none is required.
it.each<[Partial<BillingAddress>, unknown]>([
  [{}, ['MA', '02110']],
  [{ state: 'Massachusetts ', zip: ' 02110' }, ['MA', '02110']],
  [{ state: null, zip: null }, ['', '']],
  [{ countryCode: 'JM', state: 'kin', zip: '' }, ['KIN', undefined]],
  [{ countryCode: 'BS', state: '', zip: '' }, [undefined, undefined]],
  [{ countryCode: 'CR', state: '', zip: '10101' }, [undefined, '10101']],
])('sends state and postal code as the country requires (%o)', (change, expected) => {
  const fields = fieldsOf({ paymentInfo: { ...card, address: { ...address, ...change } } });
  expect([fields['Avs::StateOrProvince'], fields['Avs::PostalCode']]).toEqual(expected);
});

it("gives the bank the email of the booking's contact when nobody is signed in", () => {
  const booking = aBooking({ contacts: [{ value: { contactTypeCode: 'P', emailAddress: 'leo@tavro.example' } }] });
  expect(fieldsOf({ booking })['BillTo::Email']).toBe('maya@tavro.example');
  expect(fieldsOf({ booking, currentUser: null })['BillTo::Email']).toBe('leo@tavro.example');
});

it('pays with the wallet that was used, and sends no email if the wallet gave none', () => {
  const applePayInfo = { token: 'token', paymentMethodCode: ApplePayCardType.AppleVisa, name: { first: 'Maya', last: 'Kim' }, address };
  // The signed-in user has an email address, but it must not stand in for the wallet's.
  const [payment] = buildPayments(due({ totalAmount: 10, paymentInfo: null, applePayInfo }));
  expect(payment).toMatchObject({
    paymentMethodCode: 'AV',
    paymentFields: { 'DigitalWallet::Name': 'ApplePay', 'DigitalWallet::EncryptedData': 'token' },
  });
  expect(payment!.paymentFields).not.toHaveProperty('BillTo::Email');
});
