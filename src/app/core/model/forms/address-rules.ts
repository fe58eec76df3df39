import type { ValidatorFn } from '@angular/forms';
import { fieldRule, textOf } from './field-rule';

export const ZipCodeValidation = /^\d{5}(?:-\d{4})?$/;
/** The second half may be missing. */
export const CanadaPostalCodeValidation = /^[ABCEGHJ-NPRSTVXY]\d[ABCEGHJ-NPRSTV-Z][ -]?(?:\d[ABCEGHJ-NPRSTV-Z]\d)?$/i;
const MexicoPostalCodeValidation = /^\d{5}$/;

/** For Angular's pattern validator; a country without a pattern accepts any text. */
export function getPostalCodePattern(countryCode: string | null | undefined): RegExp | string {
  switch (countryCode) {
    case 'US':
      return ZipCodeValidation;
    case 'CA':
      return CanadaPostalCodeValidation;
    case 'MX':
      return MexicoPostalCodeValidation;
    default:
      return '.*';
  }
}

const SPECIAL_CHARACTER = /[@$%_+*=~^`",:;!?|\\(){}[\]<>\r\n]/;
const SPECIAL_CHARACTER_OR_DIGIT_OF_CITY = /[@#$%&_+*=~^`",:;!?|/\\(){}[\]<>\r\n0-9]/;
// States and provinces of the United States, Canada and Mexico, without Connecticut and Montana, because "CT" also means "Court", and "MT"
// "Mount". Those in the second list count only in capitals, because in lower case they are words in street names.
const REGIONS =
  'AK AS AZ AR CO DC FL GA HI ID IL IN IA KS KY MD MA MI MN MS MO NV NH NJ NM NY NC ND OH OK OR PA RI SC SD TN TX UT VT WA WV WI WY ' +
  'AB BC MB NB NL NS ON PE QC SK DF AG BS CM CS CH CL DG GT GR HG JA EM NA OA PU QT QR SL SI SO TB TM TL VE YU ZA';
const REGIONS_IN_CAPITALS = 'AL CA DE LA ME VA';
const REGION_WORDS = `${REGIONS} ${REGIONS.toLowerCase()} ${REGIONS_IN_CAPITALS}`.replaceAll(' ', '|');
/** Earlier in the line such a word belongs to the street. "FL" after an ordinal is a floor. */
const REGION_AT_END = new RegExp(`\\b(?<!\\d(?:st|nd|rd|th|ST|ND|RD|TH)\\W+(?=FL|fl))(?:${REGION_WORDS})\\W*(?:\\d{5}(?:-\\d{4})?)?\\W*$`);

export const containsNoSpecialCharacterForAddressesValidator = fieldRule(
  'containsNoSpecialCharacterForAddresses',
  (text) => SPECIAL_CHARACTER.test(text) && !/^[A-Za-z0-9\s]*$/.test(text),
);
export const containsNoSpecialCharacterForCitiesValidator = fieldRule('containsNoSpecialCharacterForCities', (text) =>
  SPECIAL_CHARACTER_OR_DIGIT_OF_CITY.test(text),
);
export const addressMaxLength = fieldRule('addressMaxLength', (text) => text.length > 128);
export const overCharacterLimit = fieldRule('overCharLimit', (text) => text.length > 128);
// Phones add a space after the codes that they suggest. What is sent must be trimmed.
export const zipCode = fieldRule('zipCode', (text) => !ZipCodeValidation.test(text.trim()));
export const canadianPostalCode = fieldRule('canadianPostalCode', (text) => !CanadaPostalCodeValidation.test(text.trim()));
export const mxPostalCode = fieldRule('mxPostalCode', (text) => !MexicoPostalCodeValidation.test(text.trim()));
/** A street, without the city and state that travellers like to add. The house number may be a word. */
export const streetAddressOnly = fieldRule(
  'streetAddressOnly',
  (text) => /[,\r\n\u2028\u2029]/.test(text) || !/[A-Za-z]/.test(text) || REGION_AT_END.test(text),
);

/** An address that may be left out, but not half filled in. */
export const nonPartialAddressValidator: ValidatorFn = (group) => {
  const [city, line1, line2, state, zip] = ['city', 'line1', 'line2', 'state', 'zip'].map((name) => group.get(name));
  const required = [city, line1, state, zip];
  const isEmpty = (field: typeof city) => !textOf(field?.value);
  const isLeftOut = [...required, line2].every(isEmpty);
  const missing = isLeftOut ? [] : required.filter(isEmpty);
  const zipErrors = isLeftOut || !zip ? null : zipCode(zip);
  const isPartial = !!missing.length || !!zipErrors;
  if (!isPartial) required.forEach((field) => field?.errors && field.setErrors(null));
  missing.forEach((field) => field?.setErrors({ required: true }));
  if (zipErrors) zip?.setErrors(zipErrors);
  [...required, line2].forEach((field) => field?.markAsTouched());
  return isPartial ? { partialAddress: true } : null;
};
