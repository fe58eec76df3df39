import type { AbstractControl, ValidatorFn } from '@angular/forms';

/** Replaces a field's validators, and checks its current value at once. */
export function setRules(control: AbstractControl, rules: readonly ValidatorFn[]) {
  control.setValidators([...rules]);
  control.updateValueAndValidity();
}
