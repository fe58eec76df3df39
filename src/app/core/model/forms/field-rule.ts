import type { AbstractControl, ValidatorFn } from '@angular/forms';

/** A field's value as text; an absent one is empty. */
export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

export const digitsOf = (value: unknown) => textOf(value).replace(/\D/g, '');

/** A rule for one field that reports `key`. An empty field is left to the required rule. */
export const fieldRule = (key: string, isInvalid: (text: string) => boolean): ValidatorFn =>
  strictFieldRule(key, (text) => text !== '' && isInvalid(text));

/** A rule for one field that judges the empty field too. */
export const strictFieldRule =
  (key: string, isInvalid: (text: string) => boolean): ValidatorFn =>
  ({ value }) =>
    isInvalid(textOf(value)) ? { [key]: true } : null;

/** Beside the required rule: blanks alone tell nothing, and would be saved as an empty text. */
export const notBlank = fieldRule('required', (text) => !text.trim());

/** Sets or clears one error of a field and keeps its others. */
export function markError(field: AbstractControl | null, key: string, isSet: boolean) {
  // Told only when it changes, or a form that validates on every event would never come to rest.
  if (!field || field.hasError(key) === isSet) return;
  const { [key]: _, ...others } = field.errors ?? {};
  const errors = isSet ? { ...others, [key]: true } : others;
  field.setErrors(Object.keys(errors).length ? errors : null);
}
