/*
 * Checks the region tables and the lookups built on them: by name or code within a country, across
 * countries, and for display. Many cases use codes that several countries share, because there the
 * order of the search decides the result.
 */
import { ADDRESS_FIELD_RULES, getPostalCodeLength, getRegionLabel } from './address-fields';
import {
  COUNTRIES,
  findCountryOfRegion,
  findRegion,
  getRegionDisplayName,
  REGIONS_BY_COUNTRY,
  toUsOrCaRegionCode,
} from './address-regions';

it('has every region of the seven countries', () => {
  expect(COUNTRIES.map(({ abbreviation }) => [abbreviation, REGIONS_BY_COUNTRY[abbreviation]?.length])).toEqual([
    ['US', 59],
    ['BS', 0],
    ['CA', 13],
    ['CR', 0],
    ['DO', 32],
    ['JM', 14],
    ['MX', 32],
  ]);
  // An alphabetical list proves that states and territories were sorted together, not one after
  // the other.
  expect(REGIONS_BY_COUNTRY['US']!.slice(1, 4).map(({ displayName }) => displayName)).toEqual(['Alaska', 'American Samoa', 'Arizona']);
});

// Case is ignored but accents are not: "mexico" finds nothing, while the code "me" finds México.
it.each([
  ['TEXAS', 'US', 'Texas'],
  ['tX', 'US', 'Texas'],
  ['district of columbia', 'US', 'District Of Columbia'],
  ['mexico', 'MX', undefined],
  ['méxico', 'MX', 'México'],
  ['me', 'MX', 'México'],
  ['nassau', 'BS', undefined],
  ['tx', 'FR', undefined],
  ['', 'US', undefined],
])('finds the region %j of %s', (text, country, name) => {
  expect(findRegion(text, country)?.displayName).toBe(name);
});

// The order of `COUNTRIES` settles shared codes: "al" is also in the Dominican Republic and "nl"
// also in Mexico, but the United States and Canada come earlier.
it.each([
  ['bc', 'CA'],
  ['al', 'US'],
  ['pr', 'US'],
  ['nl', 'CA'],
  ['bs', 'MX'],
  ['cmx', 'MX'],
  ['Kingston', 'JM'],
  ['nowhere', undefined],
])('finds the first country with the region %s', (text, country) => {
  expect(findCountryOfRegion(text)?.abbreviation).toBe(country);
});

it('returns only codes of the United States and Canada for the card partner', () => {
  expect(['ontario', 'california', 'Jalisco'].map(toUsOrCaRegionCode)).toEqual(['ON', 'CA', undefined]);
});

// For Jamaica only a code is translated, so "kingston" stays as typed although it matches a
// region's name.
it.each([
  ['kin', 'JM', 'Kingston'],
  ['KIN', 'JM', 'Kingston'],
  ['kingston', 'JM', 'kingston'],
  ['ny', 'US', 'New York'],
  ['Nassau', 'BS', 'Nassau'],
  ['ny', null, 'ny'],
  [null, 'US', ''],
])('shows the stored region %s of %s as %s', (value, country, shown) => {
  expect(getRegionDisplayName(value, country)).toBe(shown);
});

it('adapts the address fields to the country', () => {
  expect(['CA', 'US', 'FR'].map(getPostalCodeLength)).toEqual([6, 5, 0]);
  expect(['JM', 'DO', 'MX', undefined].map(getRegionLabel)).toEqual(['Parish', 'Province', 'State', 'State']);
  expect(ADDRESS_FIELD_RULES['US'] ?? ADDRESS_FIELD_RULES.default).toEqual({ postalCodeRequired: true, stateRequired: true });
});
