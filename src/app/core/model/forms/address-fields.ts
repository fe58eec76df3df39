/**
 * Adapts the labels, placeholders and requirements of address fields to the country. Each getter
 * is a lookup built from a small table of exceptions plus a wording for all other countries, so a
 * new exception needs only a new entry. Codes must be in capitals, as the tables are.
 */
type CountryCode = string | null | undefined;

/** The address fields that a country requires; `default` applies to every country without an entry. */
export const ADDRESS_FIELD_RULES: Readonly<Partial<Record<string, { postalCodeRequired: boolean; stateRequired: boolean }>>> & {
  readonly default: { postalCodeRequired: boolean; stateRequired: boolean };
} = {
  default: { postalCodeRequired: true, stateRequired: true },
  DO: { postalCodeRequired: false, stateRequired: false },
  JM: { postalCodeRequired: false, stateRequired: true },
  BS: { postalCodeRequired: false, stateRequired: false },
  CR: { postalCodeRequired: false, stateRequired: false },
};

/**
 * Returns the lookup function itself. A null or undefined code gets the fallback, like a country
 * without an entry: for "FR" the postal code length is 0.
 */
const byCountry =
  <T>(wordings: Readonly<Partial<Record<string, T>>>, otherwise: T) =>
  (countryCode: CountryCode): T =>
    wordings[countryCode ?? ''] ?? otherwise;

export const getCityLabel = byCountry({ CR: 'City' }, 'City Name');
export const getStreetPlaceholder = byCountry(
  { MX: 'e.g. Calle Ajusco 123', DO: 'House name/number + street/road', CR: 'Address Line 1' },
  'e.g., 123 Main Street',
);
export const getPostalPlaceholder = byCountry(
  { CA: 'e.g., A1A 1A1', MX: 'p. ej.: 12345', DO: 'p. ej.: 10101', JM: 'e.g., 10 (for Kingston 10)' },
  'e.g., 12345',
);
export const getPostalLabel = byCountry({ US: 'ZIP Code', JM: 'Postal Zone/Post Office' }, 'Postal Code');
/** The minimum number of characters; 0 if there is none. */
export const getPostalCodeLength = byCountry({ CA: 6, US: 5, MX: 5 }, 0);
/**
 * Mexico has no entry because the fallback, "State", already fits it.
 */
export const getRegionLabel = byCountry({ JM: 'Parish', CA: 'Province', DO: 'Province' }, 'State');
