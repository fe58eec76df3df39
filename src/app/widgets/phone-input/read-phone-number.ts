import type { CountryCode } from 'libphonenumber-js';
import { AsYouType, getCountryCallingCode } from 'libphonenumber-js';
import plans from 'libphonenumber-js/metadata.min.json';

/** A number by itself, and whose it is. */
export interface PhoneNumberParts {
  country: CountryCode;
  /** Without calling code and what is dialled only within the country. A "+" stands before digits that don't name a country yet. */
  digits: string;
}

// Canada, Jamaica and the Bahamas share a calling code with the United States, and people know their numbers by the area.
const NORTH_AMERICA = '1';

/**
 * Reads a number, whole or half typed, in any of the forms in which people write it. `country` is the one in hand: it stays unless
 * the number says otherwise.
 */
export function readPhoneNumber(text: string, country: CountryCode): PhoneNumberParts {
  const reader = new AsYouType(country);
  reader.input(text);
  const typed = text.replace(/\D/g, '');
  const codeInText = reader.getCallingCode();
  if (reader.isInternational() && !codeInText) return { country, digits: `${text.includes('+') ? '+' : ''}${typed}` };

  const number = reader.getNumber();
  const callingCode = codeInText ?? getCountryCallingCode(country);
  // The first is the one that people think of: +44 is Great Britain, not Guernsey.
  const countries = plans.country_calling_codes[callingCode] ?? [];
  const known = countries.includes(country) ? country : (countries[0] ?? country);
  const own = codeInText === NORTH_AMERICA && number?.isPossible() ? number.country : undefined;
  // Half a number may begin like one with a prefix.
  return { country: own ?? known, digits: codeInText || number?.isPossible() ? reader.getNationalNumber() : typed };
}
