import type { DestroyRef, Signal } from '@angular/core';
import { computed } from '@angular/core';
import type { ValidationErrors } from '@angular/forms';
import { onceReleased } from '../once-released';
import type { ControlBinding } from './watch-control';
import { watchControl } from './watch-control';

/** Decides how a field looks and which messages it shows. Errors appear while the control is invalid and has been touched. */
export interface ControlValidation {
  readonly formInvalid: Signal<boolean>;
  readonly isTouched: Signal<boolean>;
  readonly controlErrors: Signal<ValidationErrors | null>;
  readonly showErrors: Signal<boolean>;
  /** The number of characters in the control. */
  readonly length: Signal<number>;
  /** Starts following the binding's control. Call it again to pick up a control that has replaced the first one. */
  init(): void;
}

/** Follows the control of a binding until its owner is destroyed. Without a binding there are no errors. */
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
  const showErrors = onceReleased(computed(() => formInvalid() && isTouched()));
  return { formInvalid, isTouched, controlErrors, showErrors, length: computed(() => value()?.length ?? 0), init: follow };
}
