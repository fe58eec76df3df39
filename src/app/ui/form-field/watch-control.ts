import type { DestroyRef } from '@angular/core';
import { signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl, ControlEvent } from '@angular/forms';
import { distinctUntilChanged, map, of, startWith, Subject, switchMap } from 'rxjs';

/** What binds a control to an element, or just holds one. */
export interface ControlBinding {
  readonly control: AbstractControl | null;
}

/**
 * Reads a bound control at first and after each of its events. `follow` belongs into `ngAfterContentChecked`: the binding gets its
 * control only while the page is checked, and another one when the page builds its form anew.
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
