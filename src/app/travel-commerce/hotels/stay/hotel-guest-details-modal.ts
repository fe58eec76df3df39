/*
 * Shows a form prefilled with the current booker's name, email and phone, and hands an edited copy
 * back to whoever opened the dialog. The opener passes the booker and an onSave callback as dialog
 * data. The form is built from that data once, its validators decide whether Save Changes is
 * enabled, and saveModal turns the field values into a booker again. Cancel closes the dialog
 * without calling onSave, so the opener keeps what it had.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { maskitoTransform } from '@maskito/core';
import { CustomValidators } from '../../../core/model/forms/custom-validators';
import { digitsOf, fieldRule, notBlank } from '../../../core/model/forms/field-rule';
import { inputErrorMap } from '../../../core/model/forms/input-error-map';
import { PhoneMasks } from '../../../core/model/forms/input-masks';
import { typedName } from '../../../core/model/forms/typed-name';
import type { HotelBooker } from '../../../core/model/hotels/hotel-booker';
import { PlatformService } from '../../../platform/device/platform-service';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { TextInput } from '../../../ui/form-field/text-input';
import { InformationCircle } from '../../../ui/icons/information-circle';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { ModalIcon } from '../../../ui/modal/modal-icon';

/**
 * The opener has to supply both members as the dialog's data. The result comes back through onSave
 * and not through the dialog's close value.
 */
export interface HotelGuestDetailsData {
  booker: HotelBooker;
  onSave: (booker: HotelBooker) => void;
}

/**
 * The callback returns true when the number is wrong. After a plus sign the digits must be 1 and
 * ten more, or must start with 2 to 9 and number 7 to 15 in all. Without a plus sign exactly ten
 * digits are needed. So "+1 201 555 0123" passes as 12015550123, while "+44 7911" fails because
 * 447911 has only six digits.
 */
const phoneRule = fieldRule('phoneNumber', (text) => {
  const digits = digitsOf(text);
  return text.startsWith('+') ? !/^(?:1\d{10}|[2-9]\d{6,14})$/.test(digits) : digits.length !== 10;
});

/**
 * Validators.required accepts a value made of spaces, so notBlank is needed to refuse a name such
 * as " ".
 */
const nameRules = [Validators.required, notBlank, CustomValidators.containsNoNumberOrSpecialCharacterValidator];

/**
 * Copies the shared messages with an asterisk in front, so "This field is required" appears as
 * "*This field is required". The shared map itself is left unchanged.
 */
const errorMap = Object.fromEntries(Object.entries(inputErrorMap).map(([key, text]) => [key, `*${text}`]));

/** Asks for the name to book the room under. */
@Component({
  selector: 'app-hotel-guest-details-modal',
  imports: [
    ButtonsPrimary,
    ButtonsSecondary,
    FieldLabel,
    FormField,
    InformationCircle,
    MaskitoDirective,
    Modal,
    ModalAction,
    ModalIcon,
    ReactiveFormsModule,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="form" (ngSubmit)="saveModal()">
      <shared-modal title="Hotel Guest Details" [closeButton]="isCompactLayout()">
        <shared-information-circle sharedModalIcon class="text-primary" />
        <p>This hotel reservation will be booked under the name below. You can update it if someone else will be checking in.</p>
        <div class="mt-4 grid gap-3">
          <shared-form-field [errorMap]="errorMap">
            <label sharedLabel indicator="required">First Name</label>
            <input sharedInput type="text" autocomplete="given-name" placeholder="Enter first name" formControlName="firstName" />
          </shared-form-field>
          <shared-form-field [errorMap]="errorMap">
            <label sharedLabel indicator="required">Last Name</label>
            <input sharedInput type="text" autocomplete="family-name" placeholder="Enter last name" formControlName="lastName" />
          </shared-form-field>
          <shared-form-field [errorMap]="errorMap">
            <label sharedLabel indicator="required">Email Address</label>
            <input sharedInput type="email" autocomplete="email" placeholder="Enter email address" formControlName="email" />
          </shared-form-field>
          <shared-form-field [errorMap]="errorMap">
            <label sharedLabel indicator="optional">Phone Number</label>
            <input
              sharedInput
              type="tel"
              autocomplete="tel"
              placeholder="Enter phone number"
              formControlName="phone"
              [maskito]="phoneMask"
            />
          </shared-form-field>
        </div>
        <button type="submit" sharedModalAction sharedButtonsPrimary [disabled]="form.invalid">Save Changes</button>
        <button type="button" sharedModalAction sharedButtonsSecondary (click)="dialog.close()">Cancel</button>
      </shared-modal>
    </form>
  `,
})
export class HotelGuestDetailsModalComponent {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  /**
   * Must stay above the form field, because field initialisers run in order and the form reads its
   * starting values from here.
   */
  private readonly data = inject<HotelGuestDetailsData>(DIALOG_DATA);
  protected readonly isCompactLayout = inject(PlatformService).isCompactLayout;

  protected readonly phoneMask = PhoneMasks.worldwide;
  protected readonly errorMap = errorMap;
  /**
   * The stored phone goes through the mask first, so 2015550123 starts out as (201) 555-0123, the
   * same shape that typing would give. The group is non-nullable, which keeps the raw values plain
   * strings for saveModal.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({
    firstName: [this.data.booker.given_name, nameRules],
    lastName: [this.data.booker.family_name, nameRules],
    email: [this.data.booker.email, [Validators.required, CustomValidators.email]],
    phone: [maskitoTransform(this.data.booker.phone, PhoneMasks.worldwide), phoneRule],
  });

  protected saveModal() {
    // The disabled button reflects the last rendering, whereas this check reads the form's state
    // at the moment of submitting.
    if (this.form.invalid) return;
    const { firstName, lastName, email, phone } = this.form.getRawValue();
    // The customer number has no field in the form, so it is carried over from the original
    // booker.
    const { customerNumber } = this.data.booker;
    // A new object is passed on and the injected booker is not modified. Names are tidied by
    // typedName, which turns "O'Hara-Kline " into "O'Hara-Kline", while the phone keeps its mask's
    // spacing. The dialog closes only after onSave returns, so it stays open if the callback
    // throws.
    this.data.onSave({ customerNumber, given_name: typedName(firstName), family_name: typedName(lastName), email, phone });
    this.dialog.close();
  }
}
