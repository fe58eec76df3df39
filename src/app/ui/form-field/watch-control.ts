import type { DestroyRef } from '@angular/core';
import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl, ControlEvent } from '@angular/forms';
import { distinctUntilChanged, map, of, startWith, Subject, switchMap } from 'rxjs';

/** Anything that provides a control: a form binding, or an object with just the control. */
export interface ControlBinding {
  readonly control: AbstractControl | null;
}

/**
 * Reads a bound control at the start and after each of its events. Call `follow` in `ngAfterContentChecked`: the binding only gets its
 * control during change detection, and gets another one when the page rebuilds its form.
 */
export function watchControl<T>(
  binding: ControlBinding | null,
  lifetime: DestroyRef,
  read: (control: AbstractControl, event?: ControlEvent) => T,
) {
  const value = signal<T | undefined>(undefined);
  const controls = new Subject<AbstractControl | null>();
  controls
    .pipe(
      distinctUntilChanged(),
      switchMap((control) =>
        control
          ? control.events.pipe(
              startWith(undefined),
              map((event) => read(control, event)),
            )
          : of(undefined),
      ),
      takeUntilDestroyed(lifetime),
    )
    .subscribe((state) => value.set(state));
  return { value: value.asReadonly(), follow: () => controls.next(binding?.control ?? null) };
}
