import { signal } from '@angular/core';
import { Validators } from '@angular/forms';
import type { Booking, Passenger } from '../../../core/model/booking/booking';
import type { GuestFormValue } from '../guest-form';
import type { GuestGroup } from './guest-controls';
import { createGuestControls, PERSON_FIELDS } from './guest-controls';

/** One guest of the booking, and the form that tells who it is. */
export class Guest {
  readonly group: GuestGroup;
  private readonly fieldsCell = signal(false);
  /** A companion of whom something is missing or wrong is shown as fields, to be mended. */
  readonly needsFields = this.fieldsCell.asReadonly();
  private readonly reachCell = signal(false);
  /** Whether e-mail and phone are asked for. */
  readonly asksForReach = this.reachCell.asReadonly();
  private hasReach = false;

  constructor(
    readonly passengerIndex: number,
    readonly passenger: Passenger,
    value: GuestFormValue,
    booking: Booking,
  ) {
    this.group = createGuestControls(value, passenger, booking);
    this.fill(value);
  }

  /** As it is sent and kept: what isn't asked for is left out. */
  get value(): GuestFormValue {
    const value = this.group.getRawValue();
    return this.asksForReach() ? value : { ...value, email: '', phoneNumber: { countryCallingCode: '1', nationalNumber: '' } };
  }

  /** Puts a person into the form. Nothing has been judged yet. */
  fill(value: GuestFormValue) {
    const { controls } = this.group;
    this.hasReach = !!(value.email || value.phoneNumber.nationalNumber);
    this.fieldsCell.set(false);
    this.group.patchValue(value);
    for (const name of PERSON_FIELDS) {
      // An account knows the rest.
      if (value.loyaltyNumber) controls[name].disable();
      else controls[name].enable();
      controls[name].markAsUntouched();
    }
  }

  /** Whoever answers for the booking, or is to be saved, must be reachable. */
  settle(isContact: boolean) {
    const { email, saveContact } = this.group.controls;
    const isRequired = isContact || saveContact.value;
    if (!this.asksForReach()) email.markAsUntouched();
    this.reachCell.set(isRequired || this.hasReach);
    if (isRequired) email.addValidators(Validators.required);
    else email.removeValidators(Validators.required);
    email.updateValueAndValidity();
    this.openWhatIsWrong();
  }

  openWhatIsWrong() {
    if (PERSON_FIELDS.some((name) => this.group.controls[name].invalid)) this.fieldsCell.set(true);
  }
}
