import type { Profile } from '../account';
import { TravelDocumentType } from '../account';
import type { Infant, Passenger } from '../booking/booking';
import { EmailType, PhoneType } from '../booking/booking-codes';
import { Gender } from '../wire-enums';
import { isoDate, typedDate } from './typed-date';
import { typedName } from './typed-name';
import type { TypedPhone } from './typed-phone';
import { phoneText, typedPhone } from './typed-phone';

type Text = string | null | undefined;

/** A person's details from any of the airline's services. Missing fields aren't known. */
export interface KnownPerson {
  firstName?: Text;
  middleName?: Text;
  lastName?: Text;
  gender?: Text;
  /** A date, with or without a time. */
  dateOfBirth?: Text;
  email?: Text;
  /** "+", the calling code, a blank and the number. */
  phone?: Text;
  knownTravelerNumber?: Text;
}

/** A person's details in a form, by the names of its controls. Unknown ones are empty. */
export interface PersonFields {
  firstName: string;
  middleName: string;
  lastName: string;
  /** "Male" or "Female". */
  gender: string;
  /** MM/DD/YYYY */
  dateOfBirth: string;
  email: string;
  phoneNumber: TypedPhone;
  knownTravelerNumber: string;
}

// Guests are booked and shown under these names until the traveller enters the real ones.
const PLACEHOLDER = /^(Adult|Child|Infant) Guest$/;

/** Fills a form with the known details. A placeholder for "unknown" leaves its field empty, so that the traveller has to fill it in. */
export function personToForm(person: KnownPerson): PersonFields {
  const isNamed = !PLACEHOLDER.test(`${person.firstName} ${person.lastName}`);
  const name = (text: Text) => (isNamed && text) || '';
  return {
    firstName: name(person.firstName),
    middleName: name(person.middleName),
    lastName: name(person.lastName),
    gender: [Gender.Male, Gender.Female].find((gender) => gender === (person.gender as Gender)) ?? '',
    dateOfBirth: typedDate(person.dateOfBirth),
    email: person.email ?? '',
    phoneNumber: typedPhone(person.phone),
    knownTravelerNumber: person.knownTravelerNumber ?? '',
  };
}

/** A form's values in the services' format: trimmed, dates as YYYY-MM-DD, `null` for an empty field. */
export function personFromForm(fields: Partial<PersonFields>) {
  const text = (typed: Text) => typed?.trim() || null;
  const name = (typed: Text) => typedName(typed ?? '') || null;
  return {
    firstName: name(fields.firstName),
    middleName: name(fields.middleName),
    lastName: name(fields.lastName),
    gender: text(fields.gender),
    dateOfBirth: isoDate(fields.dateOfBirth?.trim()),
    email: text(fields.email),
    phone: fields.phoneNumber ? phoneText(fields.phoneNumber) : null,
    knownTravelerNumber: text(fields.knownTravelerNumber),
  } satisfies KnownPerson;
}

const travelerNumber = (documents: Passenger['travelDocuments'] | Profile['travelDocuments']) =>
  documents?.find(({ documentTypeCode }) => documentTypeCode === (TravelDocumentType.K as string))?.number;

const named = (name: Passenger['name']) => ({ firstName: name?.first, middleName: name?.middle, lastName: name?.last });

export function personOfGuest({ name, info, addresses, travelDocuments }: Passenger): KnownPerson {
  const contact = addresses?.find(({ status }) => status === 'Contact');
  return {
    ...named(name),
    gender: info?.gender,
    dateOfBirth: info?.dateOfBirth,
    email: contact?.emailAddress,
    phone: contact?.phone,
    knownTravelerNumber: travelerNumber(travelDocuments),
  };
}

export const personOfInfant = ({ name, gender, dateOfBirth, travelDocuments }: Infant): KnownPerson => ({
  ...named(name),
  gender,
  dateOfBirth,
  knownTravelerNumber: travelerNumber(travelDocuments),
});

/** The signed-in traveller or a saved companion. */
export function personOfProfile(profile: Partial<Profile>): KnownPerson {
  const { firstName, middleName, lastName, gender, birthdate, emails, phoneNumbers, travelDocuments } = profile;
  const mobile = phoneNumbers?.find(({ phoneType, number }) => phoneType === (PhoneType.Mobile as string) && number);
  const code = mobile?.countryCode?.replace(/\D/g, '');
  return {
    firstName,
    middleName,
    lastName,
    gender,
    dateOfBirth: birthdate,
    email: emails?.find(({ emailType }) => emailType === (EmailType.Personal as string))?.address,
    phone: mobile && (code ? `+${code} ${mobile.number}` : mobile.number),
    knownTravelerNumber: travelerNumber(travelDocuments),
  };
}
