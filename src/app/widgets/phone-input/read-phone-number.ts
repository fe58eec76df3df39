import type { CountryCode } from 'libphonenumber-js';
import { AsYouType, getCountryCallingCode } from 'libphonenumber-js';
import plans from 'libphonenumber-js/metadata.min.json';

/** A phone number without its calling code, and its country. */
export interface PhoneNumberParts {
  country: CountryCode;
  /** Without the calling code and the prefix for calls within the country. Begins with "+" until the digits identify a country. */
  digits: string;
}

// Canada, Jamaica and the Bahamas share a calling code with the United States, so only the area code tells their numbers apart.
const NORTH_AMERICA = '1';
/**
 * Travellers from abroad write 00 for "+", but in North America the library only reads 011 that way. A few digits after the 00 aren't a whole
 * number: somebody is correcting the 8 of (800) 555-0123.
 */
const ABROAD = /^\D*0\D*0(?=\D*$|(?:\D*\d){9})/;

/**
 * Reads a complete or incomplete number in any of the usual formats. `country` is the chosen one, and stays unless the number belongs to
 * another.
 */
export function readPhoneNumber(entered: string, country: CountryCode): PhoneNumberParts {
  const text = getCountryCallingCode(country) === NORTH_AMERICA ? entered.replace(ABROAD, '+') : entered;
  const reader = new AsYouType(country);
  reader.input(text);
  const typed = text.replace(/\D/g, '');
  const codeInText = reader.getCallingCode();
  if (reader.isInternational() && !codeInText) return { country, digits: `${text.includes('+') ? '+' : ''}${typed}` };

  const number = reader.getNumber();
  const callingCode = codeInText ?? getCountryCallingCode(country);
  // The first country is the one that people expect: +44 is Great Britain, not Guernsey.
  const countries = plans.country_calling_codes[callingCode] ?? [];
  const known = countries.includes(country) ? country : (countries[0] ?? country);
  const own = codeInText === NORTH_AMERICA && number?.isPossible() ? number.country : undefined;
  const national = reader.getNationalNumber();
  // An incomplete number may only look as if it began with a prefix. For some islands, the library also adds the area code to the first
  // seven digits, although the rest of the number is still to come.
  const isRead = (codeInText || number?.isPossible()) && national.length <= typed.length;
  return { country: own ?? known, digits: isRead ? national : typed };
}
