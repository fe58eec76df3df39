import type { MaskitoOptions } from '@maskito/core';
import { digitsOf } from './field-rule';

const mask = (...positions: (string | RegExp | (string | RegExp)[])[]): MaskitoOptions => ({ mask: positions.flat() });
const times = (count: number, position: RegExp) => Array<RegExp>(count).fill(position);
const digits = (count: number) => times(count, /\d/);
/** A stored card shows its first digits as "X" or "*". */
const cardDigits = (count: number) => times(count, /[\dX*]/);
const POSTAL_LETTER = /[ABCEGHJ-NPRSTV-Z]/i;

/** The formats for typed text, used by the mask directive. */
export const InputMasks = {
  creditCardTextMask: mask(cardDigits(4), '-', cardDigits(4), '-', cardDigits(4), '-', cardDigits(4)),
  creditCardSpacesTextMask: mask(cardDigits(4), ' ', cardDigits(4), ' ', cardDigits(4), ' ', cardDigits(4)),
  americanExpressTextMask: mask(cardDigits(4), '-', cardDigits(6), '-', cardDigits(5)),
  americanExpressSpacesTextMask: mask(cardDigits(4), ' ', cardDigits(6), ' ', cardDigits(5)),
  expirationDateTextMask: mask(/[01]/, /\d/, '/', digits(2)),
  cvvMask: mask(digits(4)),
  cvvMask3: mask(digits(3)),
  zipCodeMask: mask(digits(5), '-', digits(4)),
  canadianPostalCodeMask: mask(/[ABCEGHJ-NPRSTVXY]/i, /\d/, POSTAL_LETTER, '-', /\d/, POSTAL_LETTER, /\d/),
  mxPostalCodeMask: mask(digits(5)),
  /** Leaves out blanks. The `maxlength` attribute would count them, and cut off the end of a pasted code. */
  confirmationNumberMask: mask(times(6, /[a-z\d]/i)),
};

const domestic = ['(', /[1-9]/, ...digits(2), ')', ' ', ...digits(3), '-', ...digits(4)];
const international = ['+', /\d/, ' ', ...digits(3), ' ', ...digits(3), ' ', ...digits(4)];

/** A number with a "+", or with more digits than a US number, starts with a calling code. */
function phoneLayout(text: string) {
  const typed = digitsOf(text);
  if (!text.startsWith('+') && typed.length <= 10) return domestic;
  return /^1\d{0,10}$/.test(typed) ? international : ['+', ...digits(15)];
}

export const PhoneMasks = {
  domestic: mask(domestic),
  international: mask(international),
  worldwide: { mask: ({ value }) => phoneLayout(value) } satisfies MaskitoOptions,
};
