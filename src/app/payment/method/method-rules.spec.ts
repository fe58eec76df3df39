import { PaymentType } from '../../core/model/payment/payment-type';
import type { MethodFacts } from './method-rules';
import { methodInUse, payLabel } from './method-rules';

const { CreditCard, ApplePay, GooglePay, Uplift, Rewards } = PaymentType;
const facts: MethodFacts = {
  option: 'credit-card',
  onOffer: ['apple-pay', 'google-pay', 'pay-later'],
  hasStoredCard: false,
  needsTypedCard: false,
  totalAmount: 100,
  totalDue: 100,
};
const typed = ['creditCardForm', 'billingAddressForm'];
const stored = ['storedPaymentForm', 'billingAddressForm'];

it.each<[string, Partial<MethodFacts>, PaymentType, string[], string]>([
  ['a new card', {}, CreditCard, typed, 'Pay Now'],
  ['a stored card', { hasStoredCard: true }, CreditCard, stored, 'Pay Now'],
  ['a stored card, with a hotel', { hasStoredCard: true, needsTypedCard: true }, CreditCard, typed, 'Pay Now'],
  ['Apple Pay', { option: 'apple-pay', hasStoredCard: true }, ApplePay, [], 'Book with Apple Pay'],
  ['Google Pay', { option: 'google-pay' }, GooglePay, [], 'Book with Google Pay'],
  ['Google Pay, with trip protection', { option: 'google-pay', needsTypedCard: true }, CreditCard, typed, 'Pay Now'],
  ['a card instead of a wallet that is no longer offered', { option: 'apple-pay', onOffer: [] }, CreditCard, typed, 'Pay Now'],
  ['a monthly plan', { option: 'pay-later', hasStoredCard: true }, Uplift, [], 'Complete Booking'],
  ['points that cover everything', { option: 'pay-later', totalDue: 0 }, Rewards, [], 'Save Booking'],
  ['nothing for a trip that is free', { hasStoredCard: true, totalAmount: 0, totalDue: 0 }, CreditCard, [], 'Save Booking'],
  ['nothing yet, for a hotel that charges later', { totalDue: 0, needsTypedCard: true }, CreditCard, typed, 'Save Booking'],
])('pays with %s', (_, given, type, parts, label) => {
  const all = { ...facts, ...given };
  const method = methodInUse(all);
  expect([method.type, method.parts, payLabel(method, all.totalDue)]).toEqual([type, parts, label]);
});
