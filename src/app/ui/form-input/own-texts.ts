import { inputErrorMap } from '../../core/model/forms/input-error-map';
import type { ErrorMap } from '../form-field/error-texts';

/** The default texts of the named errors in this order, with some in words of their own. */
export function ownTexts(keys: string, own: ErrorMap): ErrorMap {
  return Object.fromEntries(keys.split(' ').map((key) => [key, own[key] ?? inputErrorMap[key] ?? '']));
}
