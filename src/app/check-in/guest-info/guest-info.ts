import type { ValidatorFn } from '@angular/forms';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { PassengerAddressStatus } from '../../core/booking/my-trips-documents';
import type { AddressDetails, PassengerDetails } from '../../core/guests/guest-writes';
import type { Passenger } from '../../core/model/booking/booking';
import { coveredNumber } from '../../core/model/booking/covered-number';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { notBlank } from '../../core/model/forms/field-rule';
import type { PersonFields } from '../../core/model/forms/person-fields';
import { personFromForm, personOfGuest, personToForm } from '../../core/model/forms/person-fields';
import { phoneDigits, phoneToSend } from '../../core/model/forms/typed-phone';
import type { IdentityControls } from '../../widgets/identity-fields/identity-fields';

const { date, email, ktn, nameValidator } = CustomValidators;

const textControl = (value: string, ...rules: ValidatorFn[]) => new FormControl(value, { nonNullable: true, validators: rules });

const unlessBooked =
  (booked: string, rule: ValidatorFn): ValidatorFn =>
  (control) =>
    control.value === booked ? null : rule(control);

function createGroup(known: PersonFields) {
  const { countryCallingCode, nationalNumber } = known.phoneNumber;
  return new FormGroup(
    {
      firstName: textControl(known.firstName, Validators.required, notBlank),
      lastName: textControl(known.lastName, Validators.required, notBlank),
      dateOfBirth: textControl(known.dateOfBirth, Validators.required, date),
      gender: textControl(known.gender, Validators.required),
      // A placeholder while the page has no phone field.
      phoneNumber: new FormGroup({ countryCallingCode: textControl(countryCallingCode), nationalNumber: textControl(nationalNumber) }),
      // The booked address is accepted as it is, because the page doesn't always have a field to correct it.
      email: textControl(known.email, unlessBooked(known.email, email)),
      // So is the stored number, which may be covered.
      knownTravelerNumber: textControl(known.knownTravelerNumber, unlessBooked(known.knownTravelerNumber, ktn)),
    },
    nameValidator,
  );
}

type GuestInfoGroup = ReturnType<typeof createGroup>;

/** One guest of a check-in, and the details that the booking still lacks. */
export interface GuestInfo {
  passengerKey: string;
  /** The guest's name in the booking, even if it is only a placeholder. */
  title: string;
  known: PersonFields;
  /** The known traveler number in the booking, of which `known` may only have the end. */
  storedNumber: string;
  storedPhone: string | null | undefined;
  group: GuestInfoGroup;
  /** What was sent before. If that save failed, nobody knows how much of it has reached the booking. */
  sent: ReturnType<GuestInfoGroup['getRawValue']>[];
  /** The fields for missing or invalid details. None may be left out, or the guest couldn't correct it. */
  asked: IdentityControls;
}

/** `showsNumber` is for the booking's own members. Everybody else sees only the end of a stored traveller number. */
export function guestInfoOf(passenger: Passenger, showsNumber = false): GuestInfo {
  const person = personOfGuest(passenger);
  const stored = personToForm(person);
  const known = showsNumber ? stored : { ...stored, knownTravelerNumber: coveredNumber(stored.knownTravelerNumber) };
  const group = createGroup(known);
  const { firstName, lastName, dateOfBirth, gender } = group.controls;
  const lacksName = firstName.invalid || lastName.invalid || !!group.errors;
  const { first, last } = passenger.name ?? {};
  return {
    passengerKey: passenger.passengerKey,
    title: [first, last].filter(Boolean).join(' '),
    known,
    storedNumber: stored.knownTravelerNumber,
    storedPhone: person.phone,
    group,
    sent: [],
    asked: {
      ...(lacksName && { firstName, lastName }),
      ...(dateOfBirth.invalid && { dateOfBirth }),
      ...(gender.invalid && { gender }),
    },
  };
}

/** A guest's changes in the airline's format; undefined where nothing changed. */
export interface GuestInfoChanges {
  details?: PassengerDetails;
  contact?: { passengerKeys: string[]; addressDetails: AddressDetails };
  changesEmail: boolean;
  changesPhone: boolean;
}

export function changesOf({ passengerKey, known, storedNumber, storedPhone, group, sent }: GuestInfo): GuestInfoChanges {
  const typed = group.getRawValue();
  const person = personFromForm(typed);
  const changes = (field: 'firstName' | 'lastName' | 'dateOfBirth' | 'gender' | 'knownTravelerNumber' | 'email') =>
    [known, ...sent].some((before) => typed[field] !== before[field]);
  const fields = (['firstName', 'lastName', 'dateOfBirth', 'gender'] as const).filter(changes);
  const changesNumber = changes('knownTravelerNumber');
  const number = typed.knownTravelerNumber === known.knownTravelerNumber ? storedNumber || null : person.knownTravelerNumber;
  const changesEmail = changes('email');
  // Compares digits only, because the phone field formats the number it was given.
  const changesPhone = [known, ...sent].some((before) => phoneDigits(typed.phoneNumber) !== phoneDigits(before.phoneNumber));
  return {
    details:
      fields.length || changesNumber
        ? {
            passengerKey,
            isInfant: false,
            ...Object.fromEntries(fields.map((field) => [field, person[field]])),
            ...(changesNumber && { travelDocuments: [{ documentTypeCode: 'K', number }] }),
          }
        : undefined,
    contact:
      changesEmail || changesPhone
        ? {
            passengerKeys: [passengerKey],
            addressDetails: {
              status: PassengerAddressStatus.Contact,
              phone: phoneToSend(typed.phoneNumber, storedPhone),
              emailAddress: person.email,
            },
          }
        : undefined,
    changesEmail,
    changesPhone,
  };
}
