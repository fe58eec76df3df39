import { PassengerAddressStatus } from '../../core/booking/my-trips-documents';
import { TravelDocumentType } from '../../core/model/account';
import type { Booking, Infant, Passenger, PassengerAddress, TravelDocument } from '../../core/model/booking/booking';
import type { Maybe } from '../../core/model/maybe';
import { isDayOver } from '../../core/model/time/airline-now';

/** The steps for each guest of an international journey, in order, with the fact that says whether a guest has completed them. */
const STEPS = {
  /** Nationality and residence. */
  NR: 'nationalityResidenceComplete',
  P: 'passport',
  EC: 'emergencyContact',
  DA: 'destinationAddress',
} as const;

export type TravelStep = keyof typeof STEPS;

/** What the steps are called in the hub, and to screen readers on their own pages. */
export const STEP_NAMES: Readonly<Record<TravelStep, string>> = {
  NR: 'Nationality & Residence',
  P: 'Passport',
  EC: 'Emergency Contact',
  DA: 'Destination Address',
};

export const TRAVEL_STEPS = Object.keys(STEPS) as readonly TravelStep[];

/** A guest, or the infant on the guest's lap. */
export interface TravelGuest {
  paxKey: string;
  infant: boolean;
}

/** The query parameters of the hub and its pages. */
export interface HubQueryParams {
  journeyKey?: string;
  segmentKey?: string;
  paxKey?: string;
  /** "true" for the infant on the guest's lap. */
  infant?: string;
}

/** Where an international journey arrives, and when its flight there departs. */
export interface DestinationInfo {
  /** In the station's local time. */
  departure?: string;
  destination?: string;
  destinationCountryCode?: string;
  postalCodeRequired: boolean;
}

/** Which steps one guest, or one lap infant, has completed. */
export interface InternationalInfo extends Record<(typeof STEPS)[TravelStep], boolean> {
  /** The guest's key; for a lap infant, the carrier's key followed by "infant". */
  identifier: string;
  name: string;
}

export const hasCompleted = (info: InternationalInfo, step: TravelStep) => info[STEPS[step]];

export const isComplete = (info: InternationalInfo) => TRAVEL_STEPS.every((step) => hasCompleted(info, step));

export interface PaxName {
  first: string;
  last: string;
}

const INFANT = 'infant';

export const identifierOf = ({ paxKey, infant }: TravelGuest) => paxKey + (infant ? INFANT : '');

export const guestOf = (identifier: string): TravelGuest => {
  const infant = identifier.endsWith(INFANT);
  return { paxKey: infant ? identifier.slice(0, -INFANT.length) : identifier, infant };
};

/** Finds the guest that the query names, and the infant if the query is about the infant. */
export function findGuest(booking: Maybe<Booking>, { paxKey, infant }: HubQueryParams) {
  const passenger = paxKey ? booking?.passengers.find(({ value }) => value.passengerKey === paxKey)?.value : undefined;
  const isInfant = infant === 'true';
  return { passenger, isInfant, person: isInfant ? passenger?.infant : passenger };
}

export const paxNameOf = (person: Maybe<Passenger | Infant>): PaxName => ({
  first: person?.name?.first ?? '',
  last: person?.name?.last ?? '',
});

export const findEmergencyAddress = (addresses: Maybe<readonly PassengerAddress[]>) =>
  addresses?.find(({ status }) => status === (PassengerAddressStatus.Emergency as string));

export const findInCountryAddress = (addresses: Maybe<readonly PassengerAddress[]>, { destination }: DestinationInfo) =>
  destination
    ? addresses?.find(({ status, stationCode }) => status === (PassengerAddressStatus.InCountry as string) && stationCode === destination)
    : undefined;

export const findPassport = (documents: Maybe<readonly TravelDocument[]>) =>
  documents?.find(({ documentTypeCode }) => documentTypeCode === (TravelDocumentType.P as string));

export function hasEmergencyAddress(addresses: Maybe<readonly PassengerAddress[]>): boolean {
  const contact = findEmergencyAddress(addresses);
  return !!contact?.companyName && !!contact.phone;
}

export function hasInCountryAddress(addresses: Maybe<readonly PassengerAddress[]>, destination: DestinationInfo): boolean {
  const address = findInCountryAddress(addresses, destination);
  const hasPostalCode = !destination.postalCodeRequired || !!address?.postalCode;
  return !!address?.countryCode && !!address.lineOne && !!address.city && hasPostalCode;
}

/** Whether there is a complete passport that is valid on the day of the flight. A middle name counts if there is no first name. */
export function hasPassport(documents: Maybe<readonly TravelDocument[]>, { departure }: DestinationInfo): boolean {
  const { name, gender, dateOfBirth, number, expirationDate, issuedByCode } = findPassport(documents) ?? {};
  const parts = [name?.first || name?.middle, name?.last, gender, dateOfBirth, number, expirationDate, issuedByCode];
  return parts.every(Boolean) && !isDayOver(expirationDate, departure);
}

/** Reads nationality and residence, which a guest stores one level deeper than an infant. */
export function nationalityOf(person: Maybe<Passenger | Infant>) {
  const { nationality, residentCountry } = (person && 'passengerKey' in person ? person.info : (person as Maybe<Infant>)) ?? {};
  return { nationality, residentCountry };
}

function hasNationalityResidence(person: Maybe<Passenger | Infant>) {
  const { nationality, residentCountry } = nationalityOf(person);
  return !!nationality && !!residentCountry;
}

/** Everybody's progress in the booking's order, each infant after its carrier. An infant shares its carrier's contact and address. */
export function internationalInfoOf(booking: Booking, destination: DestinationInfo): InternationalInfo[] {
  return booking.passengers.flatMap(({ value: passenger }) => {
    const shared = {
      emergencyContact: hasEmergencyAddress(passenger.addresses),
      destinationAddress: hasInCountryAddress(passenger.addresses, destination),
    };
    const infoOf = (person: Passenger | Infant, infant: boolean): InternationalInfo => ({
      identifier: identifierOf({ paxKey: passenger.passengerKey ?? '', infant }),
      name: `${person.name?.first ?? ''}${person.name?.last ? ` ${person.name.last}` : ''}`,
      nationalityResidenceComplete: hasNationalityResidence(person),
      passport: hasPassport(person.travelDocuments, destination),
      ...shared,
    });
    return [infoOf(passenger, false), ...(passenger.infant ? [infoOf(passenger.infant, true)] : [])];
  });
}

/** One guest's progress. Here an incomplete passport counts as entered. */
export function passengerInfoOf(booking: Maybe<Booking>, query: HubQueryParams, destination: DestinationInfo) {
  const { passenger, person } = findGuest(booking, query);
  return {
    hasPassport: !!findPassport(person?.travelDocuments),
    hasEmergencyAddress: !!person && hasEmergencyAddress(passenger?.addresses),
    hasInCountryAddress: !!person && hasInCountryAddress(passenger?.addresses, destination),
    hasNationalityResidence: hasNationalityResidence(person),
  };
}

/** Whether any guest has entered anything. */
export function hasAddedSome(booking: Booking, destination: DestinationInfo): boolean {
  const hasBegun = (person: Passenger | Infant) => {
    const { nationality, residentCountry } = nationalityOf(person);
    return !!nationality || !!residentCountry || !!findPassport(person.travelDocuments);
  };
  return booking.passengers.some(
    ({ value: { addresses, infant }, value }) =>
      hasBegun(value) || hasEmergencyAddress(addresses) || hasInCountryAddress(addresses, destination) || (!!infant && hasBegun(infant)),
  );
}
