import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, startWith } from 'rxjs';

/** Whether there is something in a form that may be saved: changed since it was filled, and right. */
export const isReadyToSave = (form: AbstractControl): Signal<boolean> =>
  toSignal(
    form.events.pipe(
      startWith(null),
      map(() => form.dirty && form.valid),
    ),
    { requireSync: true },
  );

/** Whether a form still holds what was sent. What was typed since then isn't saved, and stays as it is. */
export const stillHolds = (form: AbstractControl & { getRawValue(): unknown }, sent: unknown) =>
  JSON.stringify(form.getRawValue()) === JSON.stringify(sent);
