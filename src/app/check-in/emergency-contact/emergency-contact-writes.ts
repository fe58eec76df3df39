import type { Booking, Passenger } from '../../core/model/booking/booking';
import { areSameTexts } from '../travel-info/apply-to-all';
import type { HubQueryParams } from '../travel-info/travel-info';
import { findEmergencyAddress } from '../travel-info/travel-info';

/** The contact as stored in a guest's address. */
export interface EmergencyContactDetails {
  /** The contact's full name. */
  companyName: string;
  phone: string | null;
  emailAddress: string;
}

export interface EmergencyContactWrite {
  passengerKey: string;
  /** The existing contact's key; null for a new contact. */
  addressKey: string | null;
}

export const contactTexts = (passenger: Passenger) => {
  const contact = findEmergencyAddress(passenger.addresses);
  return [contact?.companyName, contact?.phone, contact?.emailAddress] as const;
};

/** The writes needed to give this guest, or everybody, the typed contact. A lap infant shares its carrier's contact. */
export function emergencyContactWrites(
  booking: Booking,
  { paxKey }: HubQueryParams,
  { companyName, phone, emailAddress }: EmergencyContactDetails,
  allGuests: boolean,
): EmergencyContactWrite[] {
  return booking.passengers
    .map(({ value }) => value)
    .filter(({ passengerKey }) => !!passengerKey && (allGuests || passengerKey === paxKey))
    .filter((passenger) => !areSameTexts(contactTexts(passenger), [companyName, phone, emailAddress]))
    .map(({ passengerKey, addresses }) => ({
      passengerKey,
      addressKey: findEmergencyAddress(addresses)?.passengerAddressKey ?? null,
    }));
}
