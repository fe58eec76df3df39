import type { AddPaxEntry, InfantEntry, KnownTravelerDocument, OutsideContact } from '../../core/guests/guest-writes';
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { digitsOf } from '../../core/model/forms/field-rule';
import { personFromForm, personOfGuest, personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { typedName } from '../../core/model/forms/typed-name';
import { phoneDigits, phoneToSend } from '../../core/model/forms/typed-phone';
import type { ContactFormValue } from './contact-value';
import type { GuestFormValue } from './guest-form';

/** The contact for the booking: a companion, or a person typed into the contact form. */
export type BookingContact = { companion: Profile } | { typed: ContactFormValue };

/** Whether the guests were saved before. If so, the reservation system must update the booking's contact instead of adding one. */
export const isEditing = ({ passengers }: Booking) => !!passengers[0]?.value.name?.first;

/** Whether the form still describes the person on the booking. */
const isUnchanged = (form: GuestFormValue, guest: Passenger) => {
  const known = personToForm(personOfGuest(guest));
  return (['firstName', 'middleName', 'lastName', 'dateOfBirth'] as const).every((field) => known[field] === typedName(form[field]));
};

/** One guest in the airline's format. For a member the loyalty number is enough, since their account has the rest. */
export function fillPaxRequest(form: GuestFormValue, guest: Passenger, primaryContact: boolean, isUpdate: boolean): AddPaxEntry {
  const { knownTravelerNumber, email, ...person } = personFromForm(form);
  const travelDocuments: KnownTravelerDocument | null = knownTravelerNumber ? { number: knownTravelerNumber, documentTypeCode: 'K' } : null;
  const role = { passengerKey: guest.passengerKey, isPassenger: true, primaryContact, contactUpdate: primaryContact && isUpdate } as const;
  // Keeps the loyalty number from the booking if the companions couldn't be loaded, so that the member still earns points.
  const loyaltyNumber = form.loyaltyNumber || (isUnchanged(form, guest) && guest.program?.number);
  if (loyaltyNumber) return { ...role, loyaltyNumber, travelDocuments };
  const phone = phoneToSend(form.phoneNumber, personOfGuest(guest).phone);
  return {
    ...role,
    firstName: person.firstName ?? '',
    middleName: person.middleName,
    lastName: person.lastName ?? '',
    gender: person.gender ?? '',
    dateOfBirth: person.dateOfBirth ?? '',
    travelDocuments,
    email,
    phone: primaryContact ? digitsOf(phone) || null : phone,
  };
}

/** A contact who isn't on the trip. */
export function addNonPassengerPrimaryContact(contact: BookingContact, contactUpdate: boolean): OutsideContact {
  const form = 'typed' in contact ? contact.typed : personToForm(personOfProfile(contact.companion));
  const { firstName, lastName, email } = personFromForm(form);
  const entry = { isPassenger: false, primaryContact: true, contactUpdate, firstName: firstName ?? '', lastName: lastName ?? '' } as const;
  if ('typed' in contact) return { ...entry, email, ...phoneField(phoneDigits(form.phoneNumber)) };
  // Any e-mail address and phone number of the companion will do.
  const { emails, phoneNumbers, loyaltyNumber } = contact.companion;
  const first = phoneNumbers?.find(({ number }) => number);
  const phone = phoneDigits(form.phoneNumber) ?? (`${first?.countryCode ?? ''}${first?.number ?? ''}`.replace(/\D/g, '') || null);
  return { ...entry, loyaltyNumber, email: email ?? emails?.[0]?.address, ...phoneField(phone) };
}

const phoneField = (phone: string | null) => (phone ? { phone } : {});

/** All guests of the booking, in the order of the forms. If none of them is the contact, the contact follows. */
export function getAddPaxEntries(booking: Booking, forms: readonly GuestFormValue[], contact: BookingContact): AddPaxEntry[] {
  const contactId = 'companion' in contact ? contact.companion.id : null;
  const isUpdate = isEditing(booking);
  const guests = forms.map((form, i) => fillPaxRequest(form, booking.passengers[i]!.value, form.companionId === contactId, isUpdate));
  return guests.some(({ primaryContact }) => primaryContact) ? guests : [...guests, addNonPassengerPrimaryContact(contact, isUpdate)];
}

export const getInfantEntries = ({ passengers }: Booking, forms: readonly GuestFormValue[]): InfantEntry[] =>
  forms.flatMap((form, i) => {
    const { passengerKey, infant } = passengers[i]!.value;
    if (!infant) return [];
    const {
      firstName: first,
      middleName: middle,
      lastName: last,
    } = personFromForm({
      firstName: form.infantFirstName,
      middleName: form.infantMiddleName,
      lastName: form.infantLastName,
    });
    return [{ passengerKey, name: { first, middle, last }, gender: form.infantGender, dateOfBirth: form.infantDob }];
  });
