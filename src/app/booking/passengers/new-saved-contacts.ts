import { inject, Injectable } from '@angular/core';
import { filter, merge } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import type { Profile } from '../../core/model/account';
import { personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { typedName } from '../../core/model/forms/typed-name';
import { StoreService } from '../../core/state/store-service';
import type { GuestFormValue } from './guest-form';
import { formToCompanion } from './guest-start';

/** Identifies a person by the details that the member would recognise. */
const fingerprint = ({
  firstName,
  lastName,
  dateOfBirth,
  gender,
}: Pick<GuestFormValue, 'firstName' | 'lastName' | 'dateOfBirth' | 'gender'>) =>
  [firstName, lastName, dateOfBirth, gender].map((text) => typedName(text).toLowerCase()).join('|');

/** The profiles to save for the ticked guests, without duplicates and people who are already saved. */
export function getNewSavedContacts(forms: readonly GuestFormValue[], companions: readonly Partial<Profile>[]): Partial<Profile>[] {
  const known = new Set(companions.map((companion) => fingerprint(personToForm(personOfProfile(companion)))));
  return forms.flatMap((form) => {
    if (!form.saveContact || known.has(fingerprint(form))) return [];
    known.add(fingerprint(form));
    return [formToCompanion(form)];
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
