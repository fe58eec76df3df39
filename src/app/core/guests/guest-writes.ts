import type { PassengerAddressStatus } from '../booking/my-trips-documents';
import type { Infant, PersonName, TravelDocument } from '../model/booking/booking';

type Text = string | null;

interface ContactPart {
  /** Whether this is the booking's contact. */
  primaryContact: boolean;
  /** Whether the booking has had a contact before. */
  contactUpdate: boolean;
}

/** A guest whose details were typed. */
export interface TypedGuest extends ContactPart {
  passengerKey: string;
  isPassenger: true;
  firstName: string;
  middleName: Text;
  lastName: string;
  gender: string;
  /** YYYY-MM-DD */
  dateOfBirth: string;
  travelDocuments: KnownTravelerDocument | null;
  email: Text;
  /** "+", the calling code, a blank and the number as typed; of the booking's contact both joined, without "+" and blank. */
  phone: Text;
}

/** A guest whose details stand in a Tavry Rewards account. */
export interface LoyaltyGuest extends ContactPart {
  passengerKey: string;
  isPassenger: true;
  loyaltyNumber: string;
  travelDocuments: KnownTravelerDocument | null;
}

/** Somebody who answers for the booking without travelling. */
export interface OutsideContact extends ContactPart {
  isPassenger: false;
  primaryContact: true;
  /** Of a saved contact. */
  loyaltyNumber?: Text;
  firstName: string;
  lastName: string;
  email?: Text;
  /** Calling code and number joined; digits only when typed. */
  phone?: string;
}

export interface KnownTravelerDocument {
  number: string;
  documentTypeCode: 'K';
}

export type AddPaxEntry = TypedGuest | LoyaltyGuest | OutsideContact;

/** Changes to one guest, or to the infant on the guest's lap; what is left out stays as it is. */
export interface PassengerDetails {
  passengerKey: string;
  isInfant?: boolean;
  firstName?: Text;
  middleName?: Text;
  lastName?: Text;
  gender?: Text;
  dateOfBirth?: Text;
  info?: object;
  travelDocuments?: TravelDocument[];
}

export type InfantDetails = Pick<Infant, 'name' | 'gender' | 'dateOfBirth'>;

/** An infant on the lap of the guest whose key it names. */
export interface InfantEntry extends InfantDetails {
  passengerKey: string;
  name: PersonName;
}

export interface AddressDetails {
  status?: PassengerAddressStatus;
  stationCode?: Text;
  companyName?: Text;
  phone?: Text;
  emailAddress?: Text;
  countryCode?: Text;
  lineOne?: Text;
  lineTwo?: Text;
  postalCode?: Text;
  city?: Text;
  provinceState?: Text;
}
