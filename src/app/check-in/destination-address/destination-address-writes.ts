import { PassengerAddressStatus } from '../../core/booking/my-trips-documents';
import type { AddressDetails } from '../../core/guests/guest-writes';
import type { Booking, PassengerAddress } from '../../core/model/booking/booking';
import { areSameTexts } from '../travel-info/apply-to-all';
import type { DestinationInfo, HubQueryParams } from '../travel-info/travel-info';
import { findInCountryAddress } from '../travel-info/travel-info';
import type { TypedAddress } from './address-state';

export interface DestinationAddressDetails extends TypedAddress {
  /** Null when the traveller added no second line. */
  addressTwo: string | null;
  /** The state's code; empty when unknown. */
  provinceState: string;
}

export interface DestinationAddressWrite {
  passengerKey: string;
  /** The existing address's key; null for a new address. */
  addressKey: string | null;
  addressDetails: AddressDetails;
}

export const addressTexts = (address: PassengerAddress | undefined) =>
  [address?.countryCode, address?.lineOne, address?.lineTwo, address?.postalCode, address?.city, address?.provinceState] as const;

/** The writes needed to give this guest, or everybody, the typed address. A lap infant shares its carrier's address. */
export function destinationAddressWrites(
  booking: Booking,
  { paxKey }: HubQueryParams,
  destination: DestinationInfo,
  typed: DestinationAddressDetails,
  allGuests: boolean,
): DestinationAddressWrite[] {
  const { country, addressOne, addressTwo, postalCode, city, provinceState } = typed;
  const { destination: stationCode } = destination;
  if (!stationCode) return [];
  return booking.passengers.flatMap(({ value: { passengerKey, addresses } }) => {
    const stored = findInCountryAddress(addresses, destination);
    const isMeant = !!passengerKey && (allGuests || passengerKey === paxKey);
    if (!isMeant || areSameTexts(addressTexts(stored), [country, addressOne, addressTwo, postalCode, city, provinceState])) return [];
    // The airline keeps fields that are left out, so the old apartment and state must be cleared.
    const replacing = (text: string | null, before: string | null | undefined) => (text || before ? (text ?? '') : undefined);
    const place = {
      countryCode: country,
      lineOne: addressOne,
      lineTwo: replacing(addressTwo, stored?.lineTwo),
      postalCode,
      city,
      provinceState: replacing(provinceState, stored?.provinceState),
    };
    const addressKey = stored?.passengerAddressKey ?? null;
    return {
      passengerKey,
      addressKey,
      addressDetails: addressKey ? place : { status: PassengerAddressStatus.InCountry, stationCode, ...place },
    };
  });
}
