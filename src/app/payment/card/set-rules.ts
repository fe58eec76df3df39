import type { AbstractControl, ValidatorFn } from '@angular/forms';

/** Judges a field by other rules from now on, and what stands in it at once. */
export function setRules(control: AbstractControl, rules: readonly ValidatorFn[]) {
  control.setValidators([...rules]);
  control.updateValueAndValidity();
}
