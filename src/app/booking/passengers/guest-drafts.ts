import type { Profile } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import type { AssistanceSsr, ByPassenger } from '../assistance/assistance-changes';
import type { ContactFormValue } from './contact-value';
import type { GuestFormValue } from './guest-form';

/** One guest's form and requested assistance, which is undefined until it is known. */
export interface GuestDraft extends GuestFormValue {
  assistance?: readonly AssistanceSsr[];
}

/** The drafts of the guests' forms in this tab, for a reload or a later visit. They are deleted along with the booking. */
export interface GuestDrafts {
  /** In the guests' order; `null` for an empty form. */
  guests: (GuestDraft | null)[];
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
