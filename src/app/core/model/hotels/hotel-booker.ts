import type { Booking } from '../booking/booking';
import { PAXTypes } from '../booking/booking-codes';
import { digitsOf } from '../forms/field-rule';

/** The person in whose name a room is booked. */
export interface HotelBooker {
  customerNumber: string;
  given_name: string;
  family_name: string;
  email: string;
  /** Digits only. */
  phone: string;
}

const ADULTS: readonly unknown[] = [PAXTypes.ADT, PAXTypes.ADC];

/** The first adult of the trip. A guest without an email address gets that of the booking's contact. */
export function getDefaultBooker(booking: Booking | null | undefined): HotelBooker {
  const guests = (booking?.passengers ?? []).map(({ value }) => value);
  const contacts = (booking?.contacts ?? []).map(({ value }) => value);
  const guest = guests.find(({ passengerTypeCode }) => ADULTS.includes(passengerTypeCode)) ?? guests[0];
  const contact = contacts.find(({ contactTypeCode }) => contactTypeCode === 'P');
  const own = guest?.addresses?.[0];
  // Contacts have no phone number, but one who is also a guest has it there.
  const phone = own?.phone || guests.flatMap(({ addresses }) => addresses ?? []).find((address) => address.phone)?.phone;
  return {
    customerNumber: guest?.customerNumber || contacts.find(({ customerNumber }) => customerNumber)?.customerNumber || '',
    given_name: guest?.name?.first || contact?.name?.first || '',
    family_name: guest?.name?.last || contact?.name?.last || '',
    email: own?.emailAddress || contact?.emailAddress || '',
    phone: digitsOf(phone),
  };
}

/**
 * The details in which the booker differs from the guest, so that everything else follows the guest if they are corrected or replaced. A
 * booker with another first or last name is somebody else, and keeps both.
 */
export function differencesFrom(guest: HotelBooker, { given_name, family_name, email, phone }: HotelBooker): Partial<HotelBooker> {
  const isOther = given_name !== guest.given_name || family_name !== guest.family_name;
  return {
    ...(isOther && { given_name, family_name }),
    ...(email !== guest.email && { email }),
    ...(phone !== guest.phone && { phone }),
  };
}
