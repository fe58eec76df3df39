import type { Profile } from '../../core/model/account';
import type { Infant, Passenger, PersonName } from '../../core/model/booking/booking';
import { dayOf } from '../../core/model/time/calendar-day';

/** A guest as the summary shows them. */
export interface GuestSummaryEntry extends Pick<Passenger, 'passengerKey' | 'name' | 'info'> {
  infant?: Infant | null;
  guestAccountNumber: string;
  /** The known traveller number. */
  ktn: string;
}

const UNKNOWN = '...';
const KNOWN_TRAVELER = 'K';

const isSamePerson = ({ firstName, lastName, birthdate }: Profile, { name, info }: Passenger) =>
  firstName === name?.first && lastName === name?.last && dayOf(birthdate) === dayOf(info?.dateOfBirth);

/** The numbers come from the saved companion that the guest was chosen from, because the booking doesn't contain them. */
export function summarizeGuest(guest: Passenger, companions: readonly Profile[] | null): GuestSummaryEntry {
  const { passengerKey, name, info, infant } = guest;
  const companion = companions?.find((each) => isSamePerson(each, guest));
  const document = companion?.travelDocuments?.find(({ documentTypeCode }) => documentTypeCode === KNOWN_TRAVELER);
  return {
    passengerKey,
    name,
    info,
    infant,
    guestAccountNumber: companion?.loyaltyNumber || UNKNOWN,
    ktn: document?.number || UNKNOWN,
  };
}

export const fullNameOf = (name: PersonName | null | undefined) => [name?.first, name?.middle, name?.last].filter(Boolean).join(' ');
