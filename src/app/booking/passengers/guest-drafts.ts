import type { Profile } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { AssistanceSsr, ByPassenger } from '../assistance/assistance-changes';
import type { ContactFormValue } from './contact-value';
import type { GuestFormValue } from './guest-form';

/** One guest's form, and what assistance the guest wants; left out while that isn't known. */
export interface GuestDraft extends GuestFormValue {
  assistance?: readonly AssistanceSsr[];
}

/** What this tab keeps of the guests' forms, for a reload and the way back. It goes with the booking. */
export interface GuestDrafts {
  /** In the guests' order; `null` for a form that held nothing. */
  guests: (GuestDraft | null)[];
  contact: ContactFormValue | null;
  /** A companion who answers for the booking; nobody beside a typed contact. */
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

export const readKeptAssistance = ({ passengers }: Booking): ByPassenger<readonly AssistanceSsr[]> =>
  Object.fromEntries(
    readGuestDrafts().guests.flatMap((draft, i) => {
      const guest = passengers[i]?.value;
      return guest && draft?.assistance ? [[guest.passengerKey, draft.assistance]] : [];
    }),
  );

export function keepGuestDrafts({ guests, contact, primaryContact }: GuestDrafts) {
  writeSession(StorageKey.PassengerForms, guests);
  writeSession(StorageKey.ContactForm, contact);
  writeSession(StorageKey.PrimaryContact, contact ? null : primaryContact);
}
