import type { AbstractControl } from '@angular/forms';

/** Lets a box be changed, or only be looked at. */
export function setEnabled(control: AbstractControl, isEnabled: boolean) {
  if (control.enabled === isEnabled) return;
  if (isEnabled) control.enable({ emitEvent: false });
  else control.disable({ emitEvent: false });
}
