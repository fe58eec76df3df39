import type { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';

/** Whether the current form can't be saved yet. Each guest gets a new form. */
export const isInvalid = (form: Signal<AbstractControl>): Signal<boolean> =>
  toSignal(
    toObservable(form).pipe(
      switchMap((current) =>
        current.events.pipe(
          startWith(null),
          map(() => current.invalid),
        ),
      ),
    ),
    { initialValue: true },
  );
