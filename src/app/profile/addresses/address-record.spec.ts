import { FormControl } from '@angular/forms';
import { isSameAddress } from '../../core/account/address-book';
import type { AddressFields } from './address-record';
import { addressFields, addressRecord, addressRules, cityLine, takenAlong } from './address-record';

const fields = (part: Partial<AddressFields>): AddressFields => ({
  country: 'US',
  lineOne: '1 Pier Road',
  lineTwo: '',
  city: 'Boston',
  provinceState: 'Massachusetts',
  postalCode: '02210',
  ...part,
});

it.each<[Partial<AddressFields>, object]>([
  [{}, { countryCode: 'US', provinceState: 'ma', postalCode: '02210', addressTypeCode: 'C', default: false }],
  [
    { country: 'CA', provinceState: 'Ontario', postalCode: 'k1a-0b1' },
    { provinceState: 'on', postalCode: 'K1A-0B1' },
  ],
  [
    { country: 'BS', postalCode: '12345' },
    { provinceState: '', postalCode: '' },
  ],
  [
    { country: 'CR', postalCode: '10101' },
    { provinceState: '', postalCode: '10101' },
  ],
])('stores an address without the parts that its country doesn’t use: %j', (typed, stored) => {
  expect(addressRecord(fields(typed))).toMatchObject(stored);
});

it.each([
  ['CA', '12345', ''],
  ['MX', '12345', '12345'],
  ['US', 'K1A-0B1', ''],
])('after a change to %s turns the postal code "%s" into "%s", and drops an unknown region', (country, postalCode, kept) => {
  expect(takenAlong(country, { postalCode, provinceState: 'Vermont' })).toEqual({
    postalCode: kept,
    provinceState: country === 'US' ? 'Vermont' : '',
  });
});

it.each([
  ['US', '24 Harbor Street MA', false],
  ['JM', 'Harbour @ Main', true],
  ['BS', '', false],
])('in %s judges the street "%s" as valid: %s', (country, lineOne, isRight) => {
  expect(new FormControl(lineOne, addressRules(country).lineOne).valid).toBe(isRight);
});

it.each([
  ['CA', 'K1A', false],
  ['CA', 'K1A-0B1', true],
  ['CR', '1', true],
])('in %s judges the postal code "%s" as valid: %s', (country, postalCode, isRight) => {
  expect(new FormControl(postalCode, addressRules(country).postalCode).valid).toBe(isRight);
});

it.each([
  [{ city: 'Boston', provinceState: 'ma', postalCode: '02210', countryCode: 'US' }, 'Boston, MA 02210'],
  [{ city: 'Santiago', postalCode: '51000', countryCode: 'DO' }, '51000 Santiago'],
  [{ city: 'Nassau', countryCode: 'BS' }, 'Nassau'],
])('formats the city line of %j', (address, line) => {
  expect(cityLine(address)).toBe(line);
});

it('recognises an address whose region is stored in capitals', () => {
  const stored = { lineOne: '1 Pier Road', lineTwo: '', city: 'Boston', provinceState: 'MA', postalCode: '02210', countryCode: 'US' };
  const again = addressFields(stored);
  expect(isSameAddress(addressRecord(again), stored)).toBe(true);
  expect(isSameAddress(addressRecord({ ...again, city: 'boston' }), stored)).toBe(false);
});
