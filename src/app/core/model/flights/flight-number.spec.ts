/*
 * Checks the strict format test, the lenient extraction of digits, and the delayed form validator,
 * which trims and upper-cases its input before applying the strict test.
 */
import { FormControl } from '@angular/forms';
import { firstValueFrom } from 'rxjs';
import { bareFlightNumber, flightNumberValidator, formatFlightDesignator, isValidFlightNumber } from './flight-number';

it.each([
  ['Q3601', true],
  ['601', true],
  ['601A', true],
  ['Q3 601', false],
  ['60112', false],
  ['AB601', false],
  ['601AB', false],
])('knows whether %s is a flight number', (text, valid) => {
  expect(isValidFlightNumber(text)).toBe(valid);
});

// Only a leading Q3 is removed as a unit, so "3601" keeps its 3, while "AB601" merely loses its
// letters as non-digits.
it.each([
  ['Q3601', '601'],
  [' q3601a ', '601'],
  ['3601', '3601'],
  ['AB601', '601'],
  ['soon', ''],
  [null, ''],
])('extracts the bare number from "%s"', (text, number) => {
  expect(bareFlightNumber(text)).toBe(number);
});

it('leaves out missing parts of a designator', () => {
  expect([{ carrierCode: 'AB', identifier: '123', opSuffix: null }, null].map(formatFlightDesignator)).toEqual(['AB123', '']);
});

it.each([
  ['q3601', null],
  ['', null],
  ['q3 601', { flightNumber: { value: 'q3 601' } }],
])('validates "%s" once the traveller stops typing', async (value, errors) => {
  vi.useFakeTimers();
  // Subscribes at once and so starts the 500 ms timer, which must happen after the clock is faked
  // and before it is advanced.
  const verdict = firstValueFrom(flightNumberValidator(new FormControl(value)));
  await vi.advanceTimersByTimeAsync(500);
  expect(await verdict).toEqual(errors);
});
