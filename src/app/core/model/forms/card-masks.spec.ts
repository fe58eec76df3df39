/*
 * Runs the expiry mask on real input elements and compares what they show after typing, pasting
 * and autofill. The ways can differ because typing lets the mask see only the beginning of a date
 * at first.
 */
import { Maskito } from '@maskito/core';
import { autofill } from '../../../../testing/autofill';
import { insert, typeKeys } from '../../../../testing/type-keys';
import { expirationMask } from './card-masks';

/** What the field shows after a text has been entered in these ways. */
function shownAfter(text: string, ways: readonly ((field: HTMLInputElement, text: string) => void)[]) {
  // Each way gets a new field and mask, so no text or caret position carries over.
  return ways.map((enter) => {
    const field = document.body.appendChild(document.createElement('input'));
    const mask = new Maskito(field, expirationMask);
    // The mask only moves the caret of a focused field.
    field.focus();
    enter(field, text);
    mask.destroy();
    field.remove();
    return field.value;
  });
}

// "829" works because no month starts with 8, so it becomes "0829". "12/20" keeps its 20, which is
// dropped only when another digit follows.
it.each([
  ['01/30', '01/30'],
  ['01/2030', '01/30'],
  ['1/2030', '01/30'],
  ['01 / 30', '01/30'],
  ['1-30', '01/30'],
  ['01.2030', '01/30'],
  ['0130', '01/30'],
  ['012030', '01/30'],
  ['8/29', '08/29'],
  ['829', '08/29'],
  ['12/20', '12/20'],
])('reads the expiry date %s as %s, whether it is typed, pasted or filled in', (text, shown) => {
  expect(shownAfter(text, [typeKeys, insert, autofill])).toEqual([shown, shown, shown]);
});

// Typing is left out, since a first "2" would at once be read as the month "02".
it('reads an expiry date that a browser fills in as a month of a year', () => {
  expect(shownAfter('2030-01', [insert, autofill])).toEqual(['01/30', '01/30']);
});

it('lets the month be corrected alone', () => {
  const correct = (field: HTMLInputElement, month: string) => {
    typeKeys(field, '10/2030');
    field.setSelectionRange(0, 2);
    typeKeys(field, month);
  };
  expect(['9', '12'].flatMap((month) => shownAfter(month, [correct]))).toEqual(['09/30', '12/30']);
});
