import type { ValidatorFn } from '@angular/forms';
import { Validators } from '@angular/forms';
import type { PersonAddress } from '../../core/model/account';
import { AddressTypeCode } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { ADDRESS_FIELD_RULES, getPostalCodeLength } from '../../core/model/forms/address-fields';
import {
  canadianPostalCode,
  containsNoSpecialCharacterForAddressesValidator,
  containsNoSpecialCharacterForCitiesValidator,
  mxPostalCode,
  streetAddressOnly,
  zipCode,
} from '../../core/model/forms/address-rules';
import { fieldRule, notBlank } from '../../core/model/forms/field-rule';

/** `canadianPostalCode` also accepts the first half alone, which is only an area. */
const wholeCanadianPostalCode = fieldRule('canadianPostalCode', (text) => text.trim().length < getPostalCodeLength('CA'));

const POSTAL_CODE_RULES: Readonly<Partial<Record<string, readonly ValidatorFn[]>>> = {
  CA: [canadianPostalCode, wholeCanadianPostalCode],
  MX: [mxPostalCode],
  US: [zipCode],
};

/** The format of a country's postal codes. Other countries accept any text. */
export const postalCodeRules = (countryCode: string) => POSTAL_CODE_RULES[countryCode] ?? [];

/** Their street names don't fit the rules for the other countries. */
const COUNTRIES_WITH_FREE_STREETS = ['JM', 'DO'];

/** The parts of an address that are required in the country. A travel agent may leave out any of them. */
export const requiredRegionFields = (countryCode: string, isTravelPro: boolean) => {
  const { stateRequired, postalCodeRequired } = ADDRESS_FIELD_RULES[countryCode] ?? ADDRESS_FIELD_RULES.default;
  return { state: stateRequired && !isTravelPro, zip: postalCodeRequired && !isTravelPro };
};

export function billingAddressRules(countryCode: string, isTravelPro: boolean) {
  const needed = requiredRegionFields(countryCode, isTravelPro);
  const required = (isRequired: boolean) => (isRequired ? [Validators.required, notBlank] : []);
  const street = COUNTRIES_WITH_FREE_STREETS.includes(countryCode)
    ? []
    : [streetAddressOnly, containsNoSpecialCharacterForAddressesValidator];
  return {
    line1: [...required(!isTravelPro), ...street],
    line2: [containsNoSpecialCharacterForAddressesValidator],
    city: [...required(!isTravelPro), containsNoSpecialCharacterForCitiesValidator],
    state: required(needed.state),
    zip: [...required(needed.zip), ...postalCodeRules(countryCode)],
  };
}

/** The address in the form in which it is saved, without the parts that its country doesn't use. */
export function savedAddressOf({ countryCode, line1, line2, city, state, zip }: BillingAddress): PersonAddress {
  const needed = requiredRegionFields(countryCode ?? '', false);
  return {
    addressTypeCode: AddressTypeCode.Contact,
    lineOne: line1 ?? '',
    lineTwo: line2 ?? '',
    city: city ?? '',
    provinceState: (needed.state && state) || '',
    postalCode: (needed.zip && zip?.trim().toUpperCase()) || '',
    countryCode: countryCode ?? '',
    default: false,
  };
}
