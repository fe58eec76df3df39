/*
 * Holds form rules for passwords and for traveler, loyalty and confirmation numbers. Each test
 * given to `fieldRule` describes invalid text, hence the negated patterns.
 */
import type { ValidatorFn } from '@angular/forms';
import { fieldRule, textOf } from './field-rule';

/**
 * Only unaccented letters count as letters, so a space or an "é" belongs to the special
 * characters.
 */
const CHARACTER_GROUPS = { lowercase: /[a-z]/, uppercase: /[A-Z]/, numbers: /[0-9]/, special: /[^A-Za-z0-9]/ };

/** Which requirements a password meets. `passes` ignores the length, because the form checks it with a separate rule. */
export function checkPasswordStrength(password: string | null | undefined) {
  const text = password ?? '';
  const charGroups = {
    lowercase: CHARACTER_GROUPS.lowercase.test(text),
    uppercase: CHARACTER_GROUPS.uppercase.test(text),
    numbers: CHARACTER_GROUPS.numbers.test(text),
    special: CHARACTER_GROUPS.special.test(text),
  };
  // Three of the four groups are enough: "abc1!" has lowercase, numbers and special, so it passes
  // here despite its five characters.
  const charGroupsMet = Object.values(charGroups).filter(Boolean).length;
  return { meetsMinLength: text.length >= 8, charGroups, charGroupsMet, passes: charGroupsMet >= 3 };
}

/**
 * The error carries the whole strength result, so whoever reads it can tell which groups are still
 * lacking.
 */
export const passwordPolicy: ValidatorFn = ({ value }) => {
  const strength = checkPasswordStrength(textOf(value));
  return strength.passes ? null : { passwordPolicy: strength };
};

/** The known traveler number. */
export const ktn = fieldRule('ktn', (text) => !/^(?!na$)[a-z0-9]*$/i.test(text.trim()));
export const containsOnlyNumbersValidator = fieldRule('containsNonNumeric', (text) => !/^[0-9]+$/.test(text));
export const loyaltyNumberLengthValidator = fieldRule('loyaltyNumberLengthInvalid', (text) => text.length !== 10);
export const confirmationNumberLengthValidator = fieldRule('confirmationNumberLengthInvalid', (text) => text.length !== 6);
