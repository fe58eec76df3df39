import type { FormGroup } from '@angular/forms';

/**
 * Puts a form into the one around it under a fixed name, in the place and the state of an older one. The returned function takes it
 * out again, unless a newer one has taken its place meanwhile.
 */
export function joinForm(parent: FormGroup, name: string, form: FormGroup) {
  const older = parent.get(name);
  if (older !== form) {
    if (older?.disabled) form.disable({ emitEvent: false });
    if (older) parent.removeControl(name, { emitEvent: false });
    parent.addControl(name, form);
  }
  return () => {
    if (parent.get(name) === form) parent.removeControl(name);
  };
}
