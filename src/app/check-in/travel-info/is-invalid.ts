import type { Signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';

/** Whether the form of the moment can't be saved yet; a step's form is built anew for each guest. */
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
