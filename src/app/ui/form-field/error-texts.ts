import type { ValidationErrors } from '@angular/forms';
import { inputErrorMap } from '../../core/model/forms/input-error-map';

/** Messages by error key. */
export type ErrorMap = Readonly<Record<string, string>>;

/** The messages of a control's errors, in the order of the errors. An error without a message is left out. */
export function errorTexts(errors: ValidationErrors | null, errorMap: ErrorMap): string[] {
  const texts: ErrorMap = { ...inputErrorMap, ...errorMap };
  return Object.keys(errors ?? {}).flatMap((key) => texts[key] || []);
}
