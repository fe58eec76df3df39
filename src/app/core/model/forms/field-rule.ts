import type { AbstractControl, ValidatorFn } from '@angular/forms';

/** A field's value as text; a missing one is empty. */
export const textOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

export const digitsOf = (value: unknown) => textOf(value).replace(/\D/g, '');

/** A validator for one field that reports `key`. It accepts an empty field, which is up to the required rule. */
export const fieldRule =
  (key: string, isInvalid: (text: string) => boolean): ValidatorFn =>
  ({ value }) => {
    const text = textOf(value);
    return text !== '' && isInvalid(text) ? { [key]: true } : null;
  };

/** Complements the required rule: rejects a text of blanks, which would be saved as an empty one. */
export const notBlank = fieldRule('required', (text) => !text.trim());

/** Sets or clears one error of a field and keeps its others. */
export function markError(field: AbstractControl | null, key: string, isSet: boolean) {
  // Sets errors only when they change. Otherwise a form that validates on every event would never stop.
  if (!field || field.hasError(key) === isSet) return;
  const { [key]: _, ...others } = field.errors ?? {};
  const errors = isSet ? { ...others, [key]: true } : others;
  field.setErrors(Object.keys(errors).length ? errors : null);
}
