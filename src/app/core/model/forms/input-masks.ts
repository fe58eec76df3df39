import type { MaskitoOptions } from '@maskito/core';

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

export const PhoneMasks = {
  domestic: mask('(', /[1-9]/, digits(2), ')', ' ', digits(3), '-', digits(4)),
  international: mask('+', /\d/, ' ', digits(3), ' ', digits(3), ' ', digits(4)),
};
