import type { AddPaxEntry, InfantEntry, KnownTravelerDocument, OutsideContact } from '../../core/guests/guest-writes';
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import { personFromForm, personOfGuest, personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { phoneDigits } from '../../core/model/forms/typed-phone';
import type { ContactFormValue } from './contact-value';
import type { GuestFormValue } from './guest-form';

/** Who answers for the booking: a companion, or whoever was typed into the contact's form. */
export type BookingContact = { companion: Profile } | { typed: ContactFormValue };

/** Whether the guests were written before. The reservation system then changes the booking's contact in place of adding one. */
const isEditing = ({ passengers }: Booking) => !!passengers[0]?.value.name?.first;

/** Whether the form still tells of the person whom the booking knows. */
const isUnchanged = (form: GuestFormValue, guest: Passenger) => {
  const known = personToForm(personOfGuest(guest));
  return (['firstName', 'middleName', 'lastName', 'dateOfBirth'] as const).every((field) => known[field] === form[field].trim());
};

/** One guest as the airline is told of them. A member's own account knows the rest. */
export function fillPaxRequest(form: GuestFormValue, guest: Passenger, primaryContact: boolean, isUpdate: boolean): AddPaxEntry {
  const { knownTravelerNumber, email, phone, ...person } = personFromForm(form);
  const travelDocuments: KnownTravelerDocument | null = knownTravelerNumber ? { number: knownTravelerNumber, documentTypeCode: 'K' } : null;
  const role = { passengerKey: guest.passengerKey, isPassenger: true, primaryContact, contactUpdate: primaryContact && isUpdate } as const;
  // Whoever has booked with points keeps earning them when the companions could not be read.
  const loyaltyNumber = form.loyaltyNumber || (isUnchanged(form, guest) && guest.program?.number);
  if (loyaltyNumber) return { ...role, loyaltyNumber, travelDocuments };
  return {
    ...role,
    firstName: person.firstName ?? '',
    middleName: person.middleName,
    lastName: person.lastName ?? '',
    gender: person.gender ?? '',
    dateOfBirth: person.dateOfBirth ?? '',
    travelDocuments,
    email,
    phone: primaryContact ? phoneDigits(form.phoneNumber) : phone,
  };
}

/** A contact who doesn't travel along. */
export function addNonPassengerPrimaryContact(contact: BookingContact, contactUpdate: boolean): OutsideContact {
  const form = 'typed' in contact ? contact.typed : personToForm(personOfProfile(contact.companion));
  const { firstName, lastName, email } = personFromForm(form);
  const entry = { isPassenger: false, primaryContact: true, contactUpdate, firstName: firstName ?? '', lastName: lastName ?? '' } as const;
  if ('typed' in contact) return { ...entry, email, ...phoneField(phoneDigits(form.phoneNumber)) };
  // Any address and number will do to reach them.
  const { emails, phoneNumbers, loyaltyNumber } = contact.companion;
  const first = phoneNumbers?.find(({ number }) => number);
  const phone = phoneDigits(form.phoneNumber) ?? (`${first?.countryCode ?? ''}${first?.number ?? ''}`.replace(/\D/g, '') || null);
  return { ...entry, loyaltyNumber, email: email ?? emails?.[0]?.address, ...phoneField(phone) };
}

const phoneField = (phone: string | null) => (phone ? { phone } : {});

/** All guests of the booking, and its contact behind them when no guest is the contact. The forms stand in the guests' order. */
export function getAddPaxEntries(booking: Booking, forms: readonly GuestFormValue[], contact: BookingContact): AddPaxEntry[] {
  const contactId = 'companion' in contact ? contact.companion.id : null;
  const isUpdate = isEditing(booking);
  const guests = forms.map((form, i) => fillPaxRequest(form, booking.passengers[i]!.value, form.companionId === contactId, isUpdate));
  return guests.some(({ primaryContact }) => primaryContact) ? guests : [...guests, addNonPassengerPrimaryContact(contact, isUpdate)];
}

/** The infants on the guests' laps. */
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
