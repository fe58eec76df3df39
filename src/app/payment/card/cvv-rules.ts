import type { ValidatorFn } from '@angular/forms';
import { Validators } from '@angular/forms';
import { cvvLength } from '../../core/model/forms/card-masks';

type Code = string | null | undefined;

/** An optional security code must still be complete if it is typed. */
export const cvvRules = (type: Code, isOptional: boolean): ValidatorFn[] => [
  ...(isOptional ? [] : [Validators.required]),
  Validators.pattern(new RegExp(`^\\d{${cvvLength(type)}}$`)),
];

export const cvvErrorTexts = (type: Code) => ({ required: 'CVV is required', pattern: `CVV must be ${cvvLength(type)} digits` });
