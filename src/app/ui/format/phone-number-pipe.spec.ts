import { formatPhoneNumber } from './phone-number-pipe';

it.each([
  ['+1 (555) 123-4567', '1 (555) 123-4567'],
  ['555.123.4567', '(555) 123-4567'],
  ['123-45', '123-45'],
  ['123456789012', '123456789012'],
  [5551234567, 5551234567],
])('formats %s as %s', (given, shown) => {
  expect(formatPhoneNumber(given)).toBe(shown);
});
