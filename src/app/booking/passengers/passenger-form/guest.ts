import { signal } from '@angular/core';
import { Validators } from '@angular/forms';
import type { Booking, Passenger } from '../../../core/model/booking/booking';
import type { GuestFormValue } from '../guest-form';
import type { GuestGroup } from './guest-controls';
import { createGuestControls, PERSON_FIELDS } from './guest-controls';

/** One guest of the booking, and the form for their details. */
export class Guest {
  readonly group: GuestGroup;
  private readonly fieldsCell = signal(false);
  /** Whether a companion's details are shown as editable fields, because something is missing or wrong. */
  readonly needsFields = this.fieldsCell.asReadonly();
  private readonly reachCell = signal(false);
  /** Whether the form shows e-mail and phone. */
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

  /** The values to send and keep, without hidden fields. */
  get value(): GuestFormValue {
    const value = this.group.getRawValue();
    return this.asksForReach() ? value : { ...value, email: '', phoneNumber: { countryCallingCode: '1', nationalNumber: '' } };
  }

  /** Fills the form with a person's details, with no errors shown yet. */
  fill(value: GuestFormValue) {
    const { controls } = this.group;
    this.hasReach = !!(value.email || value.phoneNumber.nationalNumber);
    this.fieldsCell.set(false);
    this.group.patchValue(value);
    for (const name of PERSON_FIELDS) {
      // The account has the details.
      if (value.loyaltyNumber) controls[name].disable();
      else controls[name].enable();
      controls[name].markAsUntouched();
    }
  }

  /** Requires an e-mail address from the contact and from guests who are to be saved. */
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
