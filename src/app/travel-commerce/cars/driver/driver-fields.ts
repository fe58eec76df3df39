import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { TravelCommerceParticipant } from '../../../core/model/booking/purchase';
import { CustomValidators as rules } from '../../../core/model/forms/custom-validators';
import { digitsOf } from '../../../core/model/forms/field-rule';
import { LEGAL_NAME_RULES } from '../../../core/model/forms/name-rules';
import { isoDate, typedDate } from '../../../core/model/forms/typed-date';
import { typedName } from '../../../core/model/forms/typed-name';
import type { TypedPhone } from '../../../core/model/forms/typed-phone';
import { phoneToSend } from '../../../core/model/forms/typed-phone';

type Driver = TravelCommerceParticipant;

export type DriverForm = ReturnType<typeof driverForm>;

const text = (value: string, ...validators: ValidatorFn[]) =>
  new FormControl(value, { nonNullable: true, validators: [Validators.required, ...validators] });

/** The order stores the calling code and the number together. The number has ten digits. */
export function splitPhone(phoneHome: string | null | undefined): TypedPhone {
  const digits = digitsOf(phoneHome);
  return digits.length > 10
    ? { countryCallingCode: digits.slice(0, -10), nationalNumber: digits.slice(-10) }
    : { countryCallingCode: '1', nationalNumber: digits };
}

export function driverForm(driver: Driver | null) {
  const { countryCallingCode, nationalNumber } = splitPhone(driver?.phoneHome);
  return new FormGroup({
    firstName: text(driver?.firstName ?? '', ...LEGAL_NAME_RULES),
    lastName: text(driver?.lastName ?? '', ...LEGAL_NAME_RULES),
    birthDate: text(typedDate(driver?.birthDate), rules.date, rules.minimum25Years, rules.validBirthYear),
    emailAddress: text(driver?.emailAddress ?? '', rules.email),
    phoneNumber: new FormGroup({
      countryCallingCode: new FormControl(countryCallingCode, { nonNullable: true }),
      nationalNumber: new FormControl(nationalNumber, { nonNullable: true }),
    }),
  });
}

/** The typed driver, as the participant that the car in the order expects. `known` is the driver whom the form was filled with. */
export const typedDriver = (participant: Driver, { value: typed }: DriverForm, known: Driver | null): Driver => ({
  ...participant,
  firstName: typedName(typed.firstName ?? ''),
  lastName: typedName(typed.lastName ?? ''),
  emailAddress: typed.emailAddress?.trim(),
  birthDate: isoDate(typed.birthDate),
  phoneHome: digitsOf(phoneToSend(typed.phoneNumber as TypedPhone, known?.phoneHome)),
  isPrimary: true,
});
