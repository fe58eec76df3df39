import type { ValidationErrors } from '@angular/forms';
import { inputErrorMap } from '../../core/model/forms/input-error-map';

/** Messages by error key. */
export type ErrorMap = Readonly<Record<string, string>>;

/** The message of a control's errors, or none if no error has one. Of several errors, the one that comes first in the map is shown. */
export function errorTexts(errors: ValidationErrors | null, errorMap: ErrorMap): string[] {
  const texts: ErrorMap = { ...inputErrorMap, ...errorMap };
  const key = Object.keys(texts).find((each) => errors?.[each] && texts[each]);
  return key ? [texts[key]!] : [];
}
