/*
 * Checks the pure functions that turn a price into Google's request and Google's answer into the
 * airline's payment details.
 */
import { buildPaymentRequest, splitName, toPaymentInfo } from './google-pay-request';

const data = (cardNetwork: string, token?: string) => ({ paymentMethodData: { info: { cardNetwork }, tokenizationData: { token } } });

// Networks match in any letter case. For an unknown or empty one toPaymentInfo returns null, which
// the optional chaining below turns into undefined.
it.each([
  ['visa', 'GV'],
  ['Visa', 'GV'],
  ['AMEX', 'GA'],
  ['mastercard', 'GM'],
  ['JCB', undefined],
  ['', undefined],
])('sends a card of the network "%s" as %s', (network, code) => {
  expect(toPaymentInfo(data(network, 'token'))?.paymentMethodCode).toBe(code);
});

// VISA is an accepted network, so only the missing token can cause the null.
it('accepts no card without a token', () => {
  expect(toPaymentInfo(data('VISA'))).toBeNull();
});

it.each([
  ['  Maya   Soo  Kim ', { first: 'Maya', last: 'Soo Kim' }],
  ['Maya', { first: 'Maya', last: '' }],
  [' ', { first: '', last: '' }],
  [undefined, { first: '', last: '' }],
])('splits the name "%s"', (name, parts) => {
  expect(splitName(name)).toEqual(parts);
});

// A plain conversion of 99.9 to text would give "99.9", with one decimal.
it('requests the full price with two decimals', () => {
  const { transactionInfo } = buildPaymentRequest(99.9, { gatewayMerchantId: 'a', merchantId: 'b', merchantName: 'c' });
  expect(transactionInfo).toMatchObject({ totalPrice: '99.90', totalPriceStatus: 'FINAL' });
});
