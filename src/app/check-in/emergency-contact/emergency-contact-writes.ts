import type { Booking, Passenger } from '../../core/model/booking/booking';
import { isSame } from '../travel-info/apply-to-all';
import type { HubQueryParams } from '../travel-info/travel-info';
import { findEmergencyAddress } from '../travel-info/travel-info';

/** The contact as a guest's address keeps it. */
export interface EmergencyContactDetails {
  /** The contact's full name. */
  companyName: string;
  phone: string | null;
  emailAddress: string;
}

export interface EmergencyContactWrite {
  passengerKey: string;
  /** Of the contact that is there already. */
  addressKey: string | null;
}

export const contactTexts = (passenger: Passenger) => {
  const contact = findEmergencyAddress(passenger.addresses);
  return [contact?.companyName, contact?.phone, contact?.emailAddress] as const;
};

/** Whose contact has to be written so that this guest, or everybody, has the one that was typed. A lap infant has that of its carrier. */
export function emergencyContactWrites(
  booking: Booking,
  { paxKey }: HubQueryParams,
  { companyName, phone, emailAddress }: EmergencyContactDetails,
  allGuests: boolean,
): EmergencyContactWrite[] {
  return booking.passengers
    .map(({ value }) => value)
    .filter(({ passengerKey }) => !!passengerKey && (allGuests || passengerKey === paxKey))
    .filter((passenger) => !isSame(contactTexts(passenger), [companyName, phone, emailAddress]))
    .map(({ passengerKey, addresses }) => ({
      passengerKey,
      addressKey: findEmergencyAddress(addresses)?.passengerAddressKey ?? null,
    }));
}
