import type { ValidationErrors } from '@angular/forms';
import { inputErrorMap } from '../../core/model/forms/input-error-map';

/** Texts by error key. */
export type ErrorMap = Readonly<Record<string, string>>;

/** The texts of a control's errors, in the order in which the control holds them. An error without a text shows none. */
export function errorTexts(errors: ValidationErrors | null, errorMap: ErrorMap): string[] {
  const texts: ErrorMap = { ...inputErrorMap, ...errorMap };
  return Object.keys(errors ?? {}).flatMap((key) => texts[key] || []);
}
