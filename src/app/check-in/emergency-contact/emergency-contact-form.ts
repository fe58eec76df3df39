import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import type { PassengerAddress } from '../../core/model/booking/booking';
import { email } from '../../core/model/forms/contact-rules';
import { notBlank } from '../../core/model/forms/field-rule';
import { typedName } from '../../core/model/forms/typed-name';
import type { TypedPhone } from '../../core/model/forms/typed-phone';
import { phoneToSend } from '../../core/model/forms/typed-phone';
import type { Country } from '../../core/model/resources';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { EmailInput } from '../../ui/form-field/email-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { EmergencyContact } from '../../ui/icons/emergency-contact';
import { PhoneNumberInput } from '../../widgets/phone-input/phone-number-input';
import { isInvalid } from '../travel-info/is-invalid';
import type { PaxName } from '../travel-info/travel-info';
import type { AfterSave } from '../travel-info/travel-step';
import { TravelStepButtons } from '../travel-info/travel-step-buttons';
import type { EmergencyContactDetails } from './emergency-contact-writes';

export interface EmergencyAddressInfo {
  emergencyAddress?: PassengerAddress;
  paxName: PaxName;
  /** Null when there is only one guest. */
  allGuests: boolean | null;
}

export interface SavedContact {
  contact: EmergencyContactDetails;
  allGuests: boolean;
  then: AfterSave;
}

/** Asks whom to call if something happens to a guest. */
@Component({
  selector: 'shared-emergency-contact-form',
  imports: [
    CheckboxInput,
    EmailInput,
    EmergencyContact,
    FieldLabel,
    FormField,
    PhoneNumberInput,
    ReactiveFormsModule,
    TextInput,
    TravelStepButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form class="card flex flex-col gap-5" [formGroup]="form()" [attr.aria-label]="formLabel()">
      <div class="flex items-center gap-3">
        <shared-emergency-contact class="size-6 text-primary" />
        <h2 class="text-lg">Add Emergency Contact</h2>
      </div>
      <div class="flex flex-col gap-4">
        <shared-form-field>
          <label sharedLabel indicator="required">Full Name</label>
          <input
            sharedInput
            type="text"
            autocomplete="section-emergency name"
            autocorrect="off"
            spellcheck="false"
            placeholder="Full Name"
            formControlName="fullName"
          />
        </shared-form-field>
        <shared-phone-number-input
          required
          asteriskOnLabel
          searchable
          autofill="emergency"
          [parentForm]="form()"
          [countries]="countries()"
          [phoneNumber]="startPhone()"
        />
        <shared-form-field>
          <label sharedLabel indicator="optional">Email</label>
          <input sharedInput appEmailInput autocomplete="section-emergency email" formControlName="email" />
        </shared-form-field>
        @if (emergencyAddressInfo().allGuests !== null) {
          <label sharedLabel>
            <input type="checkbox" sharedCheckbox formControlName="allGuests" />Apply same contact to all guests on trip
          </label>
        }
      </div>
      <app-travel-step-buttons
        returnEvent="intl_emergency_contact_save_and_return"
        continueEvent="intl_emergency_contact_continue"
        [disabled]="invalid()"
        [busy]="busy()"
        (save)="sendOff($event)"
      />
    </form>
  `,
})
export class EmergencyContactForm {
  readonly emergencyAddressInfo = input.required<EmergencyAddressInfo>();
  readonly countries = input.required<readonly Country[]>();
  readonly busy = input<AfterSave | null>(null);

  readonly save = output<SavedContact>();

  protected readonly formLabel = computed(() => {
    const { first, last } = this.emergencyAddressInfo().paxName;
    return `${first} ${last} emergency contact`;
  });
  /** The phone input works out the calling code by itself. */
  protected readonly startPhone = computed(() => ({
    countryCode: '',
    nationalNumber: this.emergencyAddressInfo().emergencyAddress?.phone ?? '',
  }));
  protected readonly form = computed(() => {
    const { emergencyAddress, allGuests } = this.emergencyAddressInfo();
    const nonNullable = true;
    return new FormGroup({
      fullName: new FormControl(emergencyAddress?.companyName ?? '', { nonNullable, validators: [Validators.required, notBlank] }),
      email: new FormControl(emergencyAddress?.emailAddress ?? '', { nonNullable, validators: email }),
      allGuests: new FormControl(allGuests ?? true, { nonNullable }),
    });
  });
  protected readonly invalid = isInvalid(this.form);

  protected sendOff(then: AfterSave) {
    const form = this.form();
    if (form.invalid) return;
    const {
      fullName,
      email: emailAddress,
      allGuests,
      phoneNumber,
    } = form.getRawValue() as ReturnType<typeof form.getRawValue> & {
      phoneNumber: TypedPhone;
    };
    const { emergencyAddress } = this.emergencyAddressInfo();
    const contact = {
      companyName: typedName(fullName),
      phone: phoneToSend(phoneNumber, emergencyAddress?.phone),
      emailAddress: emailAddress.trim(),
    };
    this.save.emit({ contact, allGuests, then });
  }
}
