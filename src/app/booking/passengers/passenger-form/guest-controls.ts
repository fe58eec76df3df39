import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Booking, Passenger } from '../../../core/model/booking/booking';
import { CustomValidators } from '../../../core/model/forms/custom-validators';
import { LEGAL_NAME_RULES } from '../../../core/model/forms/name-rules';
import type { TypedPhone } from '../../../core/model/forms/typed-phone';
import { birthdayRule, travelDatesOf } from '../companion-choice';
import type { GuestFormValue } from '../guest-form';

const { date, email, infantAge, phoneNumber } = CustomValidators;

/** The fields filled in from a companion. The lap infant isn't among them, because it belongs to the guest. */
export const PERSON_FIELDS = ['firstName', 'middleName', 'lastName', 'gender', 'dateOfBirth', 'email', 'phoneNumber'] as const;

export const textControl = (value: string | null | undefined, ...rules: ValidatorFn[]) =>
  new FormControl(value ?? '', { nonNullable: true, validators: rules });

/** Keeps the phone number even while the page shows no phone field. */
export const phoneControls = ({ countryCallingCode, nationalNumber }: TypedPhone) =>
  new FormGroup({ countryCallingCode: textControl(countryCallingCode), nationalNumber: textControl(nationalNumber, phoneNumber) });

export type GuestGroup = ReturnType<typeof createGuestControls>;

export function createGuestControls(value: GuestFormValue, { passengerTypeCode, infant }: Passenger, booking: Booking) {
  const { startDate, endDate } = travelDatesOf(booking);
  const saveContact = new FormControl(value.saveContact, { nonNullable: true });
  const group = new FormGroup({
    companionId: textControl(value.companionId, Validators.required),
    firstName: textControl(value.firstName, Validators.required, ...LEGAL_NAME_RULES),
    middleName: textControl(value.middleName, ...LEGAL_NAME_RULES),
    lastName: textControl(value.lastName, Validators.required, ...LEGAL_NAME_RULES),
    gender: textControl(value.gender, Validators.required),
    dateOfBirth: textControl(value.dateOfBirth, Validators.required, date, (control) =>
      birthdayRule(passengerTypeCode ?? '', saveContact.value, booking)(control),
    ),
    email: textControl(value.email, email),
    phoneNumber: phoneControls(value.phoneNumber),
    knownTravelerNumber: textControl(value.knownTravelerNumber),
    loyaltyNumber: textControl(value.loyaltyNumber),
    saveContact,
    infantFirstName: textControl(value.infantFirstName, Validators.required, ...LEGAL_NAME_RULES),
    infantMiddleName: textControl(value.infantMiddleName, ...LEGAL_NAME_RULES),
    infantLastName: textControl(value.infantLastName, Validators.required, ...LEGAL_NAME_RULES),
    infantGender: textControl(value.infantGender, Validators.required),
    infantDob: textControl(value.infantDob, Validators.required, date, infantAge(endDate ?? startDate)),
  });
  const { controls } = group;
  if (!infant) {
    const { infantFirstName, infantMiddleName, infantLastName, infantGender, infantDob } = controls;
    for (const control of [infantFirstName, infantMiddleName, infantLastName, infantGender, infantDob]) control.disable();
  }
  // Locked names come from an account and aren't sent.
  group.addValidators((form) => (controls.firstName.enabled ? CustomValidators.nameValidator(form) : null));
  if (infant) group.addValidators(CustomValidators.infantNameValidator);
  group.updateValueAndValidity();
  return group;
}
