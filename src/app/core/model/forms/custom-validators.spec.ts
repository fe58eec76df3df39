import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, FormRecord } from '@angular/forms';
import { checkPasswordStrength } from './account-rules';
import { CardType, getCreditCardType } from './card-types';
import { normalizePhoneNumber } from './contact-rules';
import { CustomValidators } from './custom-validators';
import { phoneNumberAreaCode } from './phone-area-code-rule';

const rules = { ...CustomValidators, phoneNumberAreaCode } as unknown as Record<string, ValidatorFn>;
const accepts = (rule: ValidatorFn, value: unknown) => rule(new FormControl(value)) === null;

it.each([
  [
    'email',
    ['a@b.co', ' a@b.co ', "o'neil+x%y&z_1-2@mail.my-host.c0m", ''],
    [' ', 'a @b.co', 'a@b.c', 'a@b', 'a..b@c.de', '.a@b.co', 'a.@b.co', 'a@-b.co', 'a@b-.co', 'a@b.co-'],
  ],
  ['ktn', ['', '  ', 'A', 'NA1', 'TT1234567890123456ab'], ['na', 'NA', 'N/A', ' na ', 'TT 12', 'TT-1']],
  ['passwordPolicy', ['aB1', 'ab 1'], ['abcdefghijkl', 'aaaaBBBB', '', null]],
  ['startsWithLetterValidator', ['Élodie', 'anna', ' Ana', ''], ['1a', '-a', 'Жанна', ' ', ' 1a']],
  ['containsEmojiValidator', ['Anna 7 #*', ''], ['Anna 😀', '©', '®', '™', '1️⃣', '🇺🇸']],
  ['containsNoNumberValidator', ['Anna', ''], ['Anna2']],
  ['containsNoNumberOrSpecialCharacterValidator', ["Anne-Marie O'Hara", 'Zoë', ''], ['Jr.', 'A, B', 'a\nb', 'R2', 'a[b', 'a\\b']],
  ['containsNoSpecialCharacterForAddressesValidator', ['#4 A&B 1/2 St', '123 N. Main St.', 'a\r\nb 1', ''], ['a, b', 'a@b', 'a\nb-c']],
  ['containsNoSpecialCharacterForCitiesValidator', ['St. Louis', ''], ['Paris 7', 'A&B', 'a/b', 'a#b']],
  ['containsOnlyNumbersValidator', ['0123', ''], ['12 3', '12a', '-1']],
  ['overCharacterLimit', ['a'.repeat(128), null], ['a'.repeat(129)]],
  ['addressMaxLength', ['a'.repeat(128), ''], ['a'.repeat(129)]],
  ['loyaltyNumberLengthValidator', ['1234567890', '', null], ['123456789', '12345678901']],
  ['confirmationNumberLengthValidator', ['ABC123', '', null], ['ABC12', 'ABC1234']],
  ['phoneNumber', ['(201) 555-0123', '1 201 555 0123', ''], ['201 555 012', '+12 201 555 0123']],
  ['phoneNumberUS', ['+1 201 555 0123', ''], ['201 555 0123', '2 201 555 0123']],
  ['phoneNumberAreaCode', ['+1 201 555 0123', '201 555 0123', '+44 20 7946 0958', '', 'abc'], ['+1 999 555 0123', '+', '+999']],
  ['zipCode', ['12345', '12345-6789 ', ''], ['1234', '12345 6789', '12345-678', 'a12345']],
  [
    'canadianPostalCode',
    ['K1A 0B1', 'k1a-0b1', 'K1A0B1', 'K1A ', ''],
    ['D1A 0B1', 'W1A 0B1', 'K1A 0B', 'K1A  0B1', 'K1D0B1'.replace('D', 'O')],
  ],
  ['mxPostalCode', ['01000', '01000 ', ''], ['0100', '010000', '01000-1234']],
  [
    'streetAddressOnly',
    [
      '10 BROADWAY 3RD FL',
      '10 Broadway 2nd fl.',
      '55 ROCKY MT',
      '12 Main Street',
      '5 rue de la Paix',
      '12 OAK CT',
      'One Court Square',
      '123 N. Main St.',
      '12 DE Road',
      '5 Oak Ct 06101',
      '',
    ],
    [
      '12 Main FL',
      '10 W 3RD NY',
      '12 Main Street, NY',
      '12 Main NY',
      '12 Main ny',
      '12 Main St. MA 02110',
      '12 Main NY 10001-1234',
      '12 Main\nStreet',
      '123',
    ],
  ],
  ['insuranceSelectionValidator', ['Yes', 'No'], ['None']],
  ['date', ['02/29/2024', '', null], ['02/29/2023', '2/9/2024', '13/01/2024', '00/10/2024', '2024-02-09', new Date()]],
  ['validBirthYear', ['01/01/1901', '', 'soon'], ['12/31/1900']],
  [
    'creditCard',
    ['4111 1111 1111 1111', '3782-822463-10005', '6304000000000000000', ''],
    ['4111111111111112', '4222222222222', '30569309025904'],
  ],
  ['cardIsNotAmex', ['4111', null], ['34', '3-7']],
])('%s accepts valid values and rejects invalid ones', (name, good, bad) => {
  const rule = rules[name]!;
  expect(good.filter((value) => !accepts(rule, value))).toEqual([]);
  expect(bad.filter((value) => accepts(rule, value))).toEqual([]);
});

it("counts a password's groups of characters", () => {
  expect(checkPasswordStrength('lower only')).toMatchObject({ meetsMinLength: true, charGroupsMet: 2, passes: false });
  expect(rules['passwordPolicy']!(new FormControl('abcdefghijkl'))).toMatchObject({ passwordPolicy: { charGroupsMet: 1 } });
});

it.each([
  ['(201) 555-0123', '+12015550123'],
  ['1 201 555 0123', '+12015550123'],
  [' +44 20 7946 0958 ', '+44 20 7946 0958'],
  ['  ', ''],
  ['none', ''],
  [null, null],
])('normalises the phone number %j', (typed, normal) => {
  expect(normalizePhoneNumber(typed)).toBe(normal);
});

it.each([
  ['4270 9100 0000 0000', CardType.Barclays],
  ['4270 9000 0000 0000', CardType.Visa],
  ['371', CardType.Amex],
  ['2720', CardType.MasterCard],
  ['2721', CardType.Other],
  ['2220', CardType.Other],
  ['2221', CardType.MasterCard],
  ['62212 5', CardType.Other],
  ['62212 6', CardType.Discover],
  ['622926', CardType.Other],
  ['17', CardType.UATP],
  ['', CardType.Other],
])('knows the brand of %s', (number, brand) => {
  expect(getCreditCardType(number)).toBe(brand);
});

it('rejects a card type only when the number itself is valid', () => {
  const rule = CustomValidators.isAcceptedCardType([CardType.Visa, CardType.MasterCard]);
  expect(rule(new FormControl('378282246310005'))).toEqual({
    isAcceptedCardType: 'This card type is not accepted for this purchase.',
  });
  expect([accepts(rule, '378282246310006'), accepts(rule, '4111111111111111'), accepts(rule, null)]).toEqual([true, true, true]);
});

it.each([
  ['02/26', null],
  ['01/26', 'expired'],
  ['00/30', 'expirationDate'],
  ['13/30', 'expirationDate'],
  ['2/30', 'expirationDate'],
  ['12/69', 'expired'],
  ['12/68', null],
  ['', null],
])('validates the expiry %s on the last day of February 2026', (expiry, error) => {
  const errors = CustomValidators.expirationDate(new Date(2026, 1, 28, 23, 59))(new FormControl(expiry));
  expect(errors && Object.keys(errors)[0]).toBe(error);
});

it.each([
  [['A', '', 'B'], { name: true }, ['name', undefined, 'name']],
  [['', '', ''], { name: true }, [undefined, undefined, undefined]],
  [['A', '', 'Bo'], null, [undefined, undefined, undefined]],
  [['Anna', '', 'x'.repeat(33)], { nameMaxLength: true }, [undefined, undefined, 'nameMaxLength']],
])('validates the names %j together', (names, groupErrors, fieldErrors) => {
  const group = new FormGroup(
    { firstName: new FormControl('A'), middleName: new FormControl(''), lastName: new FormControl('') },
    CustomValidators.nameValidator,
  );
  group.setValue({ firstName: names[0]!, middleName: names[1]!, lastName: names[2]! });
  expect(group.errors).toEqual(groupErrors);
  expect(Object.values(group.controls).map(({ errors }) => errors && Object.keys(errors)[0])).toEqual(
    fieldErrors.map((key) => key ?? null),
  );
});

it("keeps a name's own errors", () => {
  const field = new FormControl('1', CustomValidators.startsWithLetterValidator);
  const group = new FormRecord<FormControl<string | null>>({ firstName: field }, CustomValidators.nameValidator);
  expect(field.errors).toEqual({ startsWithLetter: true, name: true });
  group.addControl('lastName', new FormControl('Bo'));
  expect(field.errors).toEqual({ startsWithLetter: true });
});

it.each([
  [{}, {}],
  [{ line2: 'Apt 4' }, { line1: 'required', city: 'required', state: 'required', zip: 'required' }],
  [{ line1: '1 Main', city: 'Utica', state: 'NY', zip: '1350' }, { zip: 'zipCode' }],
  [{ line1: '1 Main', city: 'Utica', state: 'NY', zip: '13501' }, {}],
])('accepts a complete address or none: %j', (typed, expected) => {
  const names = ['line1', 'line2', 'city', 'state', 'zip'] as const;
  const group = new FormGroup(
    Object.fromEntries(names.map((name) => [name, new FormControl('')])),
    CustomValidators.nonPartialAddressValidator,
  );
  group.patchValue(typed);
  const errors = Object.entries(group.controls).flatMap(([name, field]) => (field.errors ? [[name, Object.keys(field.errors)[0]]] : []));
  expect(Object.fromEntries(errors)).toEqual(expected);
  expect(group.errors).toEqual(errors.length ? { partialAddress: true } : null);
});

it('applies a conditional rule only inside a form and while the condition is true', () => {
  let isAsked = true;
  const field = new FormControl(
    'x',
    CustomValidators.conditionalValidator(() => isAsked, CustomValidators.zipCode, 'billing'),
  );
  expect(field.errors).toBeNull();
  const group = new FormGroup({ field });
  field.updateValueAndValidity();
  expect(field.errors).toEqual({ billing: { zipCode: true } });
  isAsked = false;
  field.updateValueAndValidity();
  expect(group.valid).toBe(true);
});

it('counts the ticked boxes', () => {
  const group = new FormGroup({ a: new FormControl(true), b: new FormControl<unknown>('true') });
  expect(CustomValidators.requireCheckboxesToBeCheckedValidator()(group)).toBeNull();
  expect(CustomValidators.requireCheckboxesToBeCheckedValidator(2)(group)).toEqual({ requireCheckboxesToBeChecked: true });
});
