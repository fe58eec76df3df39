import { inject, Injectable } from '@angular/core';
import { filter, merge } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import type { Profile } from '../../core/model/account';
import { EmailType, PhoneType } from '../../core/model/booking/booking-codes';
import { personFromForm, personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { StoreService } from '../../core/state/store-service';
import type { GuestFormValue } from './guest-form';

/** Identifies a person by the details that the member would recognise. */
const fingerprint = ({
  firstName,
  lastName,
  dateOfBirth,
  gender,
}: Pick<GuestFormValue, 'firstName' | 'lastName' | 'dateOfBirth' | 'gender'>) =>
  [firstName, lastName, dateOfBirth, gender].map((text) => text.trim().toLowerCase()).join('|');

/** The profiles to save for the ticked guests, without duplicates and people who are already saved. */
export function getNewSavedContacts(forms: readonly GuestFormValue[], companions: readonly Partial<Profile>[]): Partial<Profile>[] {
  const known = new Set(companions.map((companion) => fingerprint(personToForm(personOfProfile(companion)))));
  return forms.flatMap((form) => {
    if (!form.saveContact || known.has(fingerprint(form))) return [];
    known.add(fingerprint(form));
    const { firstName, middleName, lastName, gender, dateOfBirth, email, knownTravelerNumber } = personFromForm(form);
    const number = form.phoneNumber.nationalNumber.replace(/\D/g, '');
    return [
      {
        firstName,
        middleName,
        lastName,
        gender,
        birthdate: dateOfBirth,
        travelDocuments: knownTravelerNumber ? [{ id: '', number: knownTravelerNumber, documentTypeCode: 'K' }] : [],
        ...(number && {
          phoneNumbers: [{ id: null, phoneType: PhoneType.Mobile, number, countryCode: `+${form.phoneNumber.countryCallingCode}` }],
        }),
        ...(email && { emails: [{ id: null, emailType: EmailType.Personal, address: email }] }),
      },
    ];
  });
}

/** Adds the ticked guests to the member's saved contacts. */
@Injectable({ providedIn: 'root' })
export class SavedContacts {
  private readonly contacts = inject(ContactsService);
  /** The contacts sent for this booking since the companions were loaded. They must not be added again on the next press. */
  private sent: readonly Partial<Profile>[] = [];

  constructor() {
    const { authenticated$, bookingReset$ } = inject(StoreService);
    merge(bookingReset$, authenticated$.pipe(filter((isSignedIn) => !isSignedIn))).subscribe(() => (this.sent = []));
  }

  /** Runs in the background. A failure isn't reported, because the next press tries again. */
  saveContacts(forms: readonly GuestFormValue[], companions: readonly Profile[]) {
    for (const contact of getNewSavedContacts(forms, [...companions, ...this.sent])) {
      this.sent = [...this.sent, contact];
      this.contacts.createSavedContact(contact).subscribe({
        error: () => (this.sent = this.sent.filter((each) => each !== contact)),
      });
    }
  }
}
