import type { Profile } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import type { PersonFields } from '../../core/model/forms/person-fields';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { AssistanceSsr, ByPassenger } from '../assistance/assistance-changes';
import type { ContactFormValue } from './contact-value';
import type { GuestFormValue } from './guest-form';

/** One guest's form and requested assistance, which is undefined until it is known. */
export interface GuestDraft extends GuestFormValue {
  assistance?: readonly AssistanceSsr[];
  /** The companion's saved details when the draft was kept, because the member may correct them in another tab. */
  companion?: PersonFields;
  /** Whether the guest flies as a child, and whether an infant is on their lap. */
  isChild?: boolean;
  hasInfant?: boolean;
}

/** The drafts of the guests' forms in this tab, for a reload or a later visit. They last until the trip ends, even with other flights. */
export interface GuestDrafts {
  /** In the guests' order when the forms were filled in. `placeGuests` finds their places on the current booking. */
  guests: readonly GuestDraft[];
  contact: ContactFormValue | null;
  /** The companion chosen as contact; `null` if the contact was typed by hand. */
  primaryContact: Profile | null;
}

export const readGuestDrafts = (): GuestDrafts => {
  const guests = readSession<GuestDrafts['guests']>(StorageKey.PassengerForms);
  return {
    guests: Array.isArray(guests) ? guests : [],
    contact: readSession(StorageKey.ContactForm),
    primaryContact: readSession(StorageKey.PrimaryContact),
  };
};

/** Whether the drafts name anybody besides the member. */
export const hasEnteredGuests = (memberId: string | undefined) =>
  readGuestDrafts().guests.some(({ companionId, firstName, lastName }) => companionId !== memberId && !!(firstName || lastName));

/** The requested assistance by guest, from drafts in the booking's order. */
export const assistanceByGuest = (drafts: readonly GuestDraft[], { passengers }: Booking): ByPassenger<readonly AssistanceSsr[]> =>
  Object.fromEntries(drafts.flatMap(({ assistance }, i) => (assistance ? [[passengers[i]!.value.passengerKey, assistance]] : [])));

export function keepGuestDrafts({ guests, contact, primaryContact }: GuestDrafts) {
  writeSession(StorageKey.PassengerForms, guests);
  writeSession(StorageKey.ContactForm, contact);
  writeSession(StorageKey.PrimaryContact, contact ? null : primaryContact);
}

/** Everything that changes with the guests' forms. */
const FORMS = [StorageKey.PassengerForms, StorageKey.ContactForm, StorageKey.PrimaryContact, StorageKey.SelectedCompanions] as const;

const readForms = () => FORMS.map((key) => readSession(key));

/** Leaves out what the app itself renews at each visit. */
const textOf = (forms: unknown) =>
  JSON.stringify(forms, (name, value: unknown) => (name === 'ssrKey' || name === 'companion' ? undefined : value));

/** Remembers the drafts as they were saved. Call it before they change. */
export function rememberSavedGuests() {
  if (!readSession(StorageKey.GuestsBeforeChange)) writeSession(StorageKey.GuestsBeforeChange, readForms());
}

/** Until the save has succeeded, only the airline knows who will be sold. Without drafts, the forms begin with the guests on the booking. */
export function markGuestsAsSent() {
  const isContact = (key: StorageKey) => key === StorageKey.ContactForm || key === StorageKey.PrimaryContact;
  writeSession(
    StorageKey.GuestsBeforeChange,
    FORMS.map((key) => (isContact(key) ? readSession(key) : null)),
  );
}

/** From now on, the drafts are what will be sold. */
export const markGuestsAsSaved = () => removeSession(StorageKey.GuestsBeforeChange);

export function haveGuestsChanged() {
  const before = readSession(StorageKey.GuestsBeforeChange);
  return !!before && textOf(before) !== textOf(readForms());
}

/** Returns to the drafts as they were saved. */
export function dropGuestChanges() {
  const before = readSession<unknown[]>(StorageKey.GuestsBeforeChange);
  if (before) FORMS.forEach((key, i) => writeSession(key, before[i]));
  markGuestsAsSaved();
}
