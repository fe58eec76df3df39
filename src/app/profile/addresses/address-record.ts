import { Validators } from '@angular/forms';
import type { PersonAddress } from '../../core/model/account';
import { AddressTypeCode } from '../../core/model/account';
import { ADDRESS_FIELD_RULES } from '../../core/model/forms/address-fields';
import { findRegion, getRegionDisplayName } from '../../core/model/forms/address-regions';
import { CanadaPostalCodeValidation, ZipCodeValidation } from '../../core/model/forms/address-rules';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { postalCodeRules } from '../../payment/card/billing-address-rules';

export interface AddressFields {
  country: string;
  lineOne: string;
  lineTwo: string;
  city: string;
  /** The region's name, by which it is found again when the country changes. */
  provinceState: string;
  postalCode: string;
}

const neededIn = (country: string) => ADDRESS_FIELD_RULES[country] ?? ADDRESS_FIELD_RULES.default;
/** Addresses in the Bahamas and Costa Rica have no region. */
export const hasRegions = (country: string) => !['BS', 'CR'].includes(country);

/**
 * The validators for a country's address fields. Street names in countries without postal codes would fail the stricter rules of the
 * others.
 */
export function addressRules(country: string) {
  const { addressMaxLength, containsNoSpecialCharacterForAddressesValidator: plainText, streetAddressOnly } = CustomValidators;
  const { postalCodeRequired, stateRequired } = neededIn(country);
  const isFree = !postalCodeRequired;
  return {
    lineOne: [Validators.required, addressMaxLength, ...(isFree ? [] : [streetAddressOnly, plainText])],
    lineTwo: [addressMaxLength, ...(isFree ? [] : [plainText])],
    postalCode: [...(postalCodeRequired ? [Validators.required] : []), ...postalCodeRules(country)],
    provinceState: stateRequired ? [Validators.required] : [],
  };
}

/** The postal code and region, each emptied if it isn't valid in the new country. */
export function takenAlong(country: string, { postalCode, provinceState }: Pick<AddressFields, 'postalCode' | 'provinceState'>) {
  const pattern = { US: ZipCodeValidation, CA: CanadaPostalCodeValidation }[country];
  return {
    postalCode: pattern && !pattern.test(postalCode) ? '' : postalCode,
    provinceState: findRegion(provinceState, country) ? provinceState : '',
  };
}

/** Older records use other names for their fields. */
type StoredAddress = PersonAddress & Partial<Record<'line1' | 'line2' | 'zip' | 'state', string | null>>;

export function addressFields(address: StoredAddress): AddressFields {
  const country = address.countryCode || 'US';
  const region = address.provinceState || address.state;
  return {
    country,
    lineOne: address.lineOne || address.line1 || '',
    lineTwo: address.lineTwo || address.line2 || '',
    city: address.city ?? '',
    provinceState: findRegion(region, country)?.displayName ?? '',
    postalCode: address.postalCode || address.zip || '',
  };
}

/** The address as it is stored, without the parts that its country doesn't use. */
export function addressRecord({ country, lineOne, lineTwo, city, provinceState, postalCode }: AddressFields, key?: string): PersonAddress {
  return {
    personAddressKey: key,
    addressTypeCode: AddressTypeCode.Contact,
    lineOne: lineOne.trim(),
    lineTwo: lineTwo.trim(),
    city: city.trim(),
    provinceState: (hasRegions(country) && findRegion(provinceState, country)?.abbreviation) || '',
    postalCode: country === 'BS' ? '' : postalCode.toUpperCase(),
    countryCode: country.toUpperCase(),
    default: false,
  };
}

/** The line with the city, in the country's own format. */
export function cityLine({ city, provinceState, countryCode, postalCode }: PersonAddress) {
  const region = getProvinceStateDisplay(provinceState, countryCode);
  const place = [city, region].filter(Boolean).join(', ');
  return (countryCode === 'DO' ? [postalCode, place] : [place, postalCode]).filter(Boolean).join(' ');
}

const getProvinceStateDisplay = (region: string | null | undefined, country: string | null | undefined) =>
  ['JM', 'DO'].includes(country ?? '') ? getRegionDisplayName(region, country) : (region ?? '').toUpperCase();

const countryDisplayNames: Readonly<Partial<Record<string, string>>> = {
  US: 'UNITED STATES',
  CA: 'CANADA',
  MX: 'MEXICO',
  BS: 'BAHAMAS',
  CR: 'COSTA RICA',
  DO: 'DOMINICAN REPUBLIC',
  JM: 'JAMAICA',
};

export const getCountryDisplayName = (code: string | null | undefined) => countryDisplayNames[code ?? ''] ?? code ?? '';
