import type { FormGroup } from '@angular/forms';

/**
 * Adds a form to its parent under a fixed name. It replaces an older form of that name, and is disabled if the older one was. The returned
 * function removes the form again, unless a newer one has replaced it in the meantime.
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
