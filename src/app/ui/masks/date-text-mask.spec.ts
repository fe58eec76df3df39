/*
 * Checks the date mask in three ways: on a real input element, on plain strings through
 * maskitoTransform, and key by key with parts of a date selected. The element tests attach an
 * input, focus it, type, and then destroy the mask and remove the element.
 */
import { Maskito, maskitoTransform } from '@maskito/core';
import { typeKeys } from '../../../testing/type-keys';
import { dateTextMask } from './date-text-mask';

it('formats a typed date, and shows the missing digits only while the field has the focus', () => {
  // The input must be in the document, or it can't take the focus that the placeholder depends on.
  const input = document.body.appendChild(document.createElement('input'));
  const mask = new Maskito(input, dateTextMask);
  const type = (text: string) => {
    input.value = text;
    // Setting the value from code fires no event, so the mask has to be told.
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    return input.value;
  };
  input.focus();
  expect(type('041')).toBe('04/1-/----');
  input.blur();
  expect(input.value).toBe('04/1');
  input.focus();
  expect(type('04151990')).toBe('04/15/1990');
  // February 30 must survive, not roll over to March 2.
  expect(type('02301990')).toBe('02/30/1990');
  mask.destroy();
  input.remove();
});

it.each(['1990-04-12', '1990-4-12', '4/12/1990 ', '04/12/1990', '4/12/1990', '04121990'])(
  'accepts a complete date from autofill or the clipboard: %s',
  (filled) => {
    // No element is involved here, so the result has no placeholder.
    expect(maskitoTransform(filled, dateTextMask)).toBe('04/12/1990');
  },
);

it.each(['1/15/1990', '1-15-1990', '1.15.1990', '1 15 1990', '01-15-1990', '01 / 15 / 1990', '01151990'])(
  'reads the same date from the keys %s',
  (keys) => {
    const input = document.body.appendChild(document.createElement('input'));
    const mask = new Maskito(input, dateTextMask);
    input.focus();
    typeKeys(input, keys);
    expect(input.value).toBe('01/15/1990');
    mask.destroy();
    input.remove();
  },
);

it.each<[string, [number, number], string, string]>([
  ['the month', [0, 2], '4/', '04/15/1990'],
  ['the day', [3, 5], '2-', '01/02/1990'],
  ['the day and the year', [3, 10], '2/1985', '01/02/1985'],
  ['the second digit of the day', [4, 5], '6', '01/16/1990'],
  ['the year', [6, 10], '1985', '01/15/1985'],
])('replaces only %s when that part is selected and typed again', (_, selection, keys, date) => {
  const input = document.body.appendChild(document.createElement('input'));
  const mask = new Maskito(input, dateTextMask);
  input.focus();
  typeKeys(input, '01151990');
  // In 01/15/1990, the range 3 to 5 covers "15". Typing "2" there gives "20", and the "-" then
  // turns it into "02".
  input.setSelectionRange(...selection);
  typeKeys(input, keys);
  expect(input.value).toBe(date);
  mask.destroy();
  input.remove();
});
