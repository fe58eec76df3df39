import type { AbstractControl, ValidatorFn } from '@angular/forms';
import { fieldRule, markError, textOf } from './field-rule';

const SPECIAL_CHARACTER_OR_DIGIT = /[@#$%&_+*=~^`",.:;!?|/\\(){}[\]<>\r\n0-9]/;
// Unicode counts digits, "#" and "*" as emoji, but they are shown as such only with a keycap after them.
const EMOJI = /(?![0-9#*])\p{Emoji}|\u20E3/u;

/**
 * Accepts accented letters but no other scripts, because the airline's documents use only the letters A to Z. Blanks before the name, as a
 * paste may leave them, are removed before it is sent.
 */
export const startsWithLetterValidator = fieldRule('startsWithLetter', (text) => !/^\s*[A-Za-z]/.test(text.normalize('NFD')));
export const containsEmojiValidator = fieldRule('containsEmoji', (text) => EMOJI.test(text));
export const containsNoNumberValidator = fieldRule('containsNoNumber', (text) => /[0-9]/.test(text));
export const containsNoNumberOrSpecialCharacterValidator = fieldRule('containsNoNumberOrSpecialChar', (text) =>
  SPECIAL_CHARACTER_OR_DIGIT.test(text),
);

/** The rules for every name that must match a travel document. */
export const LEGAL_NAME_RULES: ValidatorFn[] = [
  startsWithLetterValidator,
  containsEmojiValidator,
  containsNoNumberOrSpecialCharacterValidator,
];

/** Checks a guest's names together: one of them needs two letters, and none may be longer than 32. */
export const nameValidator = nameRule('firstName', 'middleName', 'lastName');
export const infantNameValidator = nameRule('infantFirstName', 'infantMiddleName', 'infantLastName');

function nameRule(...names: string[]): ValidatorFn {
  return (group) => {
    const fields = names.map((name) => group.get(name)).filter((field): field is AbstractControl => !!field);
    if (!fields.length) return null;
    const lengthOf = (field: AbstractControl) => textOf(field.value).length;
    const allShort = fields.every((field) => lengthOf(field) < 2);
    fields.forEach((field) => markError(field, 'name', allShort && lengthOf(field) > 0));
    if (allShort) return { name: true };
    fields.forEach((field) => markError(field, 'nameMaxLength', lengthOf(field) > 32));
    return fields.some((field) => lengthOf(field) > 32) ? { nameMaxLength: true } : null;
  };
}
