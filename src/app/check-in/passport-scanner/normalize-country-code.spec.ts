/*
 * Pins down how country codes are normalized: known three-letter codes become two letters, and
 * others are only upper-cased or kept.
 */
import { countryAlpha3ToAlpha2, normalizeCountryCode } from './normalize-country-code';

it.each([
  ['usa', 'US'],
  ['US', 'US'],
  ['DEU', 'DE'],
  ['xxa', 'XXA'],
  ['', ''],
  [undefined, undefined],
])('turns %o into the code %o', (code, expected) => {
  expect(normalizeCountryCode(code)).toBe(expected);
});

it('knows every country once', () => {
  expect(new Set(Object.values(countryAlpha3ToAlpha2)).size).toBe(249);
});
