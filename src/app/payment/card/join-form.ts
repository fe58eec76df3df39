import type { FormGroup } from '@angular/forms';

/**
 * Adds a form to its parent under a fixed name. It replaces an older form of that name and stays disabled if that was. The returned
 * function removes it again, unless a newer form has replaced it in the meantime.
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
