import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { catchError, filter, merge, of, shareReplay, switchMap } from 'rxjs';
import { ContactsService } from '../../core/account/contacts-service';
import { delivered } from '../../core/account/delivered';
import { mobilePhone, personalEmail, travelerNumber } from '../../core/account/profile-entries';
import { UserService } from '../../core/account/user-service';
import { NewTrip } from '../../core/booking/new-trip';
import type { Profile } from '../../core/model/account';
import { personOfProfile, personToForm } from '../../core/model/forms/person-fields';
import { typedName } from '../../core/model/forms/typed-name';
import { StoreService } from '../../core/state/store-service';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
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

/** A contact that was sent for this trip. */
interface SentContact {
  contact: Partial<Profile>;
  /** Emits the contact's profile once it is saved, or null if that has failed. */
  saved$: Observable<Profile | null>;
}

const isSame = (one: Partial<Profile>, other: Partial<Profile>) => JSON.stringify(one) === JSON.stringify(other);

/** Whether a name or a birthday was corrected. If both are different, it's another person. */
const isCorrected = (before: Partial<Profile>, { firstName, lastName, birthdate }: Partial<Profile>) =>
  (before.firstName === firstName && before.lastName === lastName) || before.birthdate === birthdate;

const savedIds = () => readSession<string[]>(StorageKey.SavedForTrip) ?? [];

/** The contacts that were saved for this trip before a reload, among all that the member has. */
const sentBefore = (companions: readonly Profile[]): SentContact[] =>
  companions
    .filter(({ id }) => savedIds().includes(id))
    .map((profile) => ({ contact: formToCompanion(personToForm(personOfProfile(profile))), saved$: of(profile) }));

/** Adds the ticked guests to the member's saved contacts, and corrects those contacts along with the guests. */
@Injectable({ providedIn: 'root' })
export class SavedContacts {
  private readonly contacts = inject(ContactsService);
  private readonly users = inject(UserService);
  /** They must not be added again on the next press. */
  private sent: readonly SentContact[] = [];

  constructor() {
    const { authenticated$ } = inject(StoreService);
    merge(inject(NewTrip).ended$, authenticated$.pipe(filter((isSignedIn) => !isSignedIn))).subscribe(() => (this.sent = []));
  }

  /** Runs in the background. A failure isn't reported, because the next press tries again. */
  saveContacts(forms: readonly GuestFormValue[], companions: readonly Profile[]) {
    if (!this.sent.length) this.sent = sentBefore(companions);
    const ticked = forms.filter(({ saveContact }) => saveContact);
    const wanted = ticked.map(formToCompanion);
    ticked.forEach((form, i) => {
      const contact = wanted[i]!;
      if (this.sent.some((each) => isSame(each.contact, contact))) return;
      const isFree = (each: SentContact) => !wanted.some((other) => isSame(other, each.contact));
      const former = this.sent.find((each) => isFree(each) && isCorrected(each.contact, contact));
      const known = [...companions, ...this.sent.map((each) => each.contact)];
      if (former || getNewSavedContacts([form], known).length) this.send(form, former);
    });
  }

  private send(form: GuestFormValue, former?: SentContact) {
    const contact = formToCompanion(form);
    const saved$ = (former?.saved$ ?? of(null)).pipe(
      switchMap((saved) => (saved ? this.correct(saved, form) : this.create(contact))),
      catchError(() => of(null)),
      shareReplay(1),
    );
    const entry = { contact, saved$ };
    this.sent = [...this.sent.filter((each) => each !== former), entry];
    saved$.subscribe((saved) => {
      if (saved) writeSession(StorageKey.SavedForTrip, [...new Set([...savedIds(), saved.id])]);
      else this.sent = this.sent.flatMap((each) => (each === entry ? (former ?? []) : each));
    });
  }

  private create(contact: Partial<Profile>) {
    return this.contacts.createSavedContact(contact).pipe(delivered((data) => data.createProfileAndSavedContact?.profile));
  }

  private correct(saved: Profile, form: GuestFormValue) {
    const entries = {
      emails: [personalEmail(saved, form.email)],
      phoneNumbers: [mobilePhone(saved, form.phoneNumber)],
      travelDocuments: [travelerNumber(saved, form.knownTravelerNumber)],
    };
    const change = { ...formToCompanion(form), ...entries, id: saved.id };
    return this.users.updateProfile(change).pipe(delivered((data) => data.updateProfile?.profile));
  }
}
