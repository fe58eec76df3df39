import type { ValidatorFn } from '@angular/forms';
import type { DateLike } from '../time/calendar-day';
import { dayOf } from '../time/calendar-day';
import type { CardType } from './card-types';
import { getCreditCardType, luhnAlgorithmCheck } from './card-types';
import { digitsOf, fieldRule } from './field-rule';

const isCardNumber = (digits: string) => digits.length >= 15 && luhnAlgorithmCheck(digits);

export const creditCard = fieldRule('creditCard', (text) => !isCardNumber(digitsOf(text)));
export const cardIsNotAmex = fieldRule('cardIsNotAmex', (text) => /^3[47]/.test(digitsOf(text)));

/** Checks only valid numbers; `creditCard` reports the others. */
export const isAcceptedCardType =
  (accepted: readonly CardType[]): ValidatorFn =>
  ({ value }) => {
    const digits = digitsOf(value);
    if (!isCardNumber(digits) || accepted.includes(getCreditCardType(digits))) return null;
    return { isAcceptedCardType: 'This card type is not accepted for this purchase.' };
  };

/** An expiry as MM/YY; the card is valid until the end of that month. */
export const expirationDate =
  (reference: DateLike): ValidatorFn =>
  ({ value }) => {
    if (!value) return null;
    const [, month, year] = /^(0[1-9]|1[0-2])\/(\d{2})$/.exec(typeof value === 'string' ? value : '') ?? [];
    if (!month) return { expirationDate: true };
    const lastMonth = (Number(year) + (Number(year) > 68 ? 1900 : 2000)) * 100 + Number(month);
    return lastMonth < Math.floor(dayOf(reference) / 100) ? { expired: true } : null;
  };
