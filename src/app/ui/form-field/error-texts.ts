import type { ValidationErrors } from '@angular/forms';
import { inputErrorMap } from '../../core/model/forms/input-error-map';

/** Messages by error key. */
export type ErrorMap = Readonly<Record<string, string>>;

/**
 * The messages of a control's errors, in the order of the errors. An error without a message is left out. As long as a required field is
 * empty, nothing else needs to be said about it.
 */
export function errorTexts(errors: ValidationErrors | null, errorMap: ErrorMap): string[] {
  const texts: ErrorMap = { ...inputErrorMap, ...errorMap };
  const keys = errors?.['required'] ? ['required'] : Object.keys(errors ?? {});
  return keys.flatMap((key) => texts[key] || []);
}
