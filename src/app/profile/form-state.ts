import type { Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, startWith } from 'rxjs';

/** Whether a form can be saved: it has been changed and is valid. */
export const isReadyToSave = (form: AbstractControl): Signal<boolean> =>
  toSignal(
    form.events.pipe(
      startWith(null),
      map(() => form.dirty && form.valid),
    ),
    { requireSync: true },
  );

/** Whether a form is still the same as when it was sent. If not, the traveller has typed something new that must be kept. */
export const stillHolds = (form: AbstractControl & { getRawValue(): unknown }, sent: unknown) =>
  JSON.stringify(form.getRawValue()) === JSON.stringify(sent);
