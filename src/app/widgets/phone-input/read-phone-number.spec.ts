/*
 * Checks how readPhoneNumber turns text into a country and the digits after the calling code. The
 * table gives the text, the chosen country, the expected country and the expected digits. The last
 * test types example numbers digit by digit, feeding each result into the next call as the field
 * does.
 */
import type { CountryCode } from 'libphonenumber-js';
import { getCountries, getExampleNumber } from 'libphonenumber-js';
import examples from 'libphonenumber-js/examples.mobile.json';
import { readPhoneNumber } from './read-phone-number';

// 242 359 1234 stays with the United States, but with +1 before it moves to the Bahamas. A lone 00
// becomes "+", whereas in (005) 550-123 only seven digits follow the zeros, so they stay.
it.each<[string, CountryCode, CountryCode, string]>([
  // Complete numbers, typed or pasted.
  ['(201) 555-0123', 'US', 'US', '2015550123'],
  ['1 201 555 0123', 'US', 'US', '2015550123'],
  ['+1 201 555 0123', 'US', 'US', '2015550123'],
  ['+12015550123', 'MX', 'US', '2015550123'],
  ['+447911123456', 'US', 'GB', '7911123456'],
  ['011 44 7911 123456', 'US', 'GB', '7911123456'],
  ['0044 7911 123456', 'US', 'GB', '7911123456'],
  ['001 201 555 0123', 'US', 'US', '2015550123'],
  ['07911 123456', 'GB', 'GB', '7911123456'],
  ['242 359 1234', 'US', 'US', '2423591234'],
  ['+1 242 359 1234', 'US', 'BS', '2423591234'],
  ['+506 8312 3456', 'US', 'CR', '83123456'],
  ['800 555 0199', 'US', 'US', '8005550199'],
  // Longer than the example in the field.
  ['0664 123456789', 'AT', 'AT', '664123456789'],
  ['+62 812 3456 78901', 'US', 'ID', '812345678901'],
  ['(201) 555-01234', 'US', 'US', '20155501234'],
  // Incomplete numbers.
  ['', 'US', 'US', ''],
  ['+', 'US', 'US', '+'],
  ['+4', 'US', 'US', '+4'],
  ['+44', 'US', 'GB', ''],
  ['+44 7', 'US', 'GB', '7'],
  ['+1', 'GR', 'US', ''],
  ['+1', 'CA', 'CA', ''],
  ['242', 'US', 'US', '242'],
  ['120', 'US', 'US', '120'],
  ['00', 'US', 'US', '+'],
  ['(005) 550-123', 'US', 'US', '005550123'],
])('reads %j, with %s as the chosen country, as %s %s', (text, country, found, digits) => {
  expect(readPhoneNumber(text, country)).toEqual({ country: found, digits });
});

it("keeps every country's number while it is typed digit by digit", () => {
  // Leaves out countries without an example number.
  const numbers = getCountries().flatMap((country) => {
    const digits = getExampleNumber(country, examples)?.nationalNumber;
    return digits ? [{ country, digits: String(digits) }] : [];
  });
  // Passes on both country and digits, so a digit lost or a country changed halfway shows in the
  // final result.
  const typed = numbers.map(({ country, digits }) =>
    [...digits].reduce((field, digit) => readPhoneNumber(field.digits + digit, field.country), { country, digits: '' }),
  );
  expect(typed).toEqual(numbers);
});
