/*
 * Switches a form control on or off without emitting change events, and only if its state differs.
 */
import type { AbstractControl } from '@angular/forms';

/** Enables or disables a control. */
export function setEnabled(control: AbstractControl, isEnabled: boolean) {
  if (control.enabled === isEnabled) return;
  if (isEnabled) control.enable({ emitEvent: false });
  else control.disable({ emitEvent: false });
}
