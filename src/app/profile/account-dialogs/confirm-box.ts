/*
 * Turns the state of a form control, which the parent owns, into an error message under a
 * checkbox. The control's events feed a signal, which shows the message and ties it to the box for
 * screen readers.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { map, startWith, switchMap } from 'rxjs';
import { inputErrorMap } from '../../core/model/forms/input-error-map';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';

/**
 * Shared by all boxes on the page: the first gets `confirm-box-error-0`, the next
 * `confirm-box-error-1`, so each `aria-describedby` finds its own message.
 */
let count = 0;

/** A checkbox that must be ticked before saving. Shows an error once the traveller has touched it. */
@Component({
  selector: 'app-confirm-box',
  imports: [CheckboxInput, FieldLabel, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <label sharedLabel>
      <input
        sharedCheckbox
        type="checkbox"
        aria-required="true"
        [formControl]="control()"
        [attr.aria-describedby]="isMissing() ? errorId : null"
        (change)="control().markAsTouched()"
      /><span>*<ng-content /></span>
    </label>
    @if (isMissing()) {
      <p class="mt-1 text-[0.8125rem] leading-[1.125rem] text-danger" role="alert" [id]="errorId">*{{ text }}</p>
    }
  `,
})
export class ConfirmBox {
  readonly control = input.required<FormControl<boolean>>();

  /**
   * Listens to `events` because touching a control changes neither its value nor its status.
   * `startWith` reads the control before its first event, and `switchMap` drops the old control if
   * the parent passes another.
   */
  private readonly state = toSignal(
    toObservable(this.control).pipe(
      switchMap((control) =>
        control.events.pipe(
          startWith(null),
          map(() => control.touched && control.invalid),
        ),
      ),
    ),
  );
  protected readonly isMissing = computed(() => !!this.state());
  protected readonly text = inputErrorMap['required'];
  protected readonly errorId = `confirm-box-error-${count++}`;
}
