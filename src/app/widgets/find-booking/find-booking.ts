/*
 * Collects two fields in a reactive form and emits them as one request when both are valid. A
 * confirmation number from the page is copied into the form by an effect, and the guest can still
 * edit it. The projected button sits inside the `<form>`, so pressing it fires `ngSubmit` and
 * leads to `submit`. Looking up the booking is left to whoever listens to `bookingEntered`.
 */
import { ChangeDetectionStrategy, Component, effect, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { BookingRequest } from '../../core/booking/booking-data-service';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { InputMasks } from '../../core/model/forms/input-masks';
import { LEGAL_NAME_RULES } from '../../core/model/forms/name-rules';
import { typedName } from '../../core/model/forms/typed-name';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';
import { TextInput } from '../../ui/form-field/text-input';

/** Asks for the last name and confirmation number that open a booking without an account. The page adds the submit button as content. */
@Component({
  selector: 'shared-find-booking',
  imports: [FieldLabel, FormField, MaskitoDirective, ReactiveFormsModule, ScrollToInvalidControl, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container block' },
  template: `
    <form class="grid gap-3" bookingMobileScrollToInvalidControl [formGroup]="form" (ngSubmit)="submit()">
      <shared-form-field>
        <label sharedLabel indicator="required">Legal Last Name</label>
        <input
          sharedInput
          type="text"
          autocomplete="family-name"
          autocorrect="off"
          spellcheck="false"
          placeholder="e.g. Kim"
          formControlName="lastName"
        />
      </shared-form-field>
      <shared-form-field>
        <label sharedLabel indicator="required">Confirmation Number</label>
        <input
          sharedInput
          class="uppercase placeholder:normal-case @max-sm:placeholder:text-sm @max-sm:placeholder:tracking-tight"
          type="text"
          autocomplete="off"
          autocapitalize="characters"
          autocorrect="off"
          spellcheck="false"
          placeholder="Confirmation Number (6 Characters)"
          formControlName="bookingConfirmation"
          [maskito]="codeMask"
        />
      </shared-form-field>
      <ng-content />
    </form>
  `,
})
export class FindBooking {
  /** The confirmation number, if the page already knows it. */
  readonly recordLocator = input('');
  /** The confirmation number is passed on as typed, in upper or lower case. */
  readonly bookingEntered = output<BookingRequest>();

  protected readonly codeMask = InputMasks.confirmationNumberMask;
  /**
   * With `nonNullable`, the values are typed as plain strings, and a reset returns to '' instead
   * of null. `submit` relies on this when it calls `trim` without a null check.
   */
  protected readonly form = new FormGroup({
    lastName: new FormControl('', { nonNullable: true, validators: [Validators.required, ...LEGAL_NAME_RULES] }),
    bookingConfirmation: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.confirmationNumberLengthValidator],
    }),
  });

  constructor() {
    // Inputs have no bound value yet while the constructor runs, so the copy has to wait for an
    // effect. It runs again when `recordLocator` changes, and then replaces what was typed. Typing
    // alone doesn't change that signal, so the guest's edits stay.
    effect(() => {
      // An empty number is skipped, so that it doesn't wipe out what is already in the field.
      if (this.recordLocator()) this.form.controls.bookingConfirmation.setValue(this.recordLocator());
    });
  }

  protected submit() {
    // Listeners receive only values that passed the validators. A field that the guest skipped is
    // still untouched at this point, so it is marked here for error messages that wait for that
    // state.
    if (this.form.invalid) return this.form.markAllAsTouched();
    const { lastName, bookingConfirmation } = this.form.getRawValue();
    // The field shows capitals only through its CSS class, which leaves the value alone: 'abc123'
    // looks like 'ABC123' but is emitted as 'abc123'.
    this.bookingEntered.emit({ recordLocator: bookingConfirmation.trim(), lastName: typedName(lastName) });
  }
}
