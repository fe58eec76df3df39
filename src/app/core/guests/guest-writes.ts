import type { PassengerAddressStatus } from '../booking/my-trips-documents';
import type { Infant, PersonName, TravelDocument } from '../model/booking/booking';

type Text = string | null;

interface ContactPart {
  /** Whether this is the booking's contact. */
  primaryContact: boolean;
  /** Whether the booking already had a contact. */
  contactUpdate: boolean;
}

/** A guest whose details were typed in. */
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
  /** "+", the calling code, a space and the number as typed. For the booking's contact, calling code and number without "+" and space. */
  phone: Text;
}

/** A guest whose details come from a Tavry Rewards account. */
export interface LoyaltyGuest extends ContactPart {
  passengerKey: string;
  isPassenger: true;
  loyaltyNumber: string;
  travelDocuments: KnownTravelerDocument | null;
}

/** The booking's contact, if that person doesn't travel. */
export interface OutsideContact extends ContactPart {
  isPassenger: false;
  primaryContact: true;
  /** Set for a saved contact. */
  loyaltyNumber?: Text;
  firstName: string;
  lastName: string;
  email?: Text;
  /** The calling code and number without a space. Only digits if it was typed in. */
  phone?: string;
}

export interface KnownTravelerDocument {
  number: string;
  documentTypeCode: 'K';
}

export type AddPaxEntry = TypedGuest | LoyaltyGuest | OutsideContact;

/** Changes to a guest, or to the infant on the guest's lap. Fields that are left out don't change. */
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

/** An infant on the lap of the guest with this key. */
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
