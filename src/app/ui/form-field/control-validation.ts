import type { DestroyRef, Signal } from '@angular/core';
import { computed } from '@angular/core';
import type { ValidationErrors } from '@angular/forms';
import type { ControlBinding } from './watch-control';
import { watchControl } from './watch-control';

/** What a field's look and messages go by: errors show while the control is invalid and has been touched. */
export interface ControlValidation {
  readonly formInvalid: Signal<boolean>;
  readonly isTouched: Signal<boolean>;
  readonly controlErrors: Signal<ValidationErrors | null>;
  readonly showErrors: Signal<boolean>;
  /** How many signs the control holds. */
  readonly length: Signal<number>;
  /** Starts following the binding's control; later calls take up another one that the binding has got since. */
  init(): void;
}

/** Follows the control of a binding until the owner's lifetime ends. Without a binding there are no errors. */
export function createControlValidation(binding: ControlBinding | null, lifetime: DestroyRef): ControlValidation {
  const { value, follow } = watchControl(binding, lifetime, (control) => ({
    formInvalid: control.invalid,
    isTouched: control.touched,
    controlErrors: control.errors,
    length: String(control.value ?? '').length,
  }));
  const formInvalid = computed(() => value()?.formInvalid ?? false);
  const isTouched = computed(() => value()?.isTouched ?? false);
  const controlErrors = computed(() => value()?.controlErrors ?? null);
  const showErrors = computed(() => formInvalid() && isTouched());
  return { formInvalid, isTouched, controlErrors, showErrors, length: computed(() => value()?.length ?? 0), init: follow };
}
