import type { LoyaltyTier } from './booking/booking-codes';

type Text = string | null;

/** The signed-in traveller's account. */
export interface User {
  id: string;
  customerNumber?: Text;
  /** The Tavry Rewards account. */
  customerProgramNumber?: Text;
  createdAt?: Text;
  /** Present for employees of the airline. */
  employeeId?: Text;
  profile: Profile;
  navUsername?: Text;
  /** The reservation system's key of the user, from which the person is found. */
  pssId?: Text;
  personalInfoVerified?: boolean | null;
  /** The consent of a minor's parent or guardian. */
  guardianConsent?: { consent?: boolean | null; userId?: Text } | null;
}

/** What is known of a traveller's documents; the codes are the user service's. */
export enum TravelDocumentType {
  C = 'C',
  I = 'I',
  /** The known traveller number. */
  K = 'K',
  /** The passport. */
  P = 'P',
  V = 'V',
}

/** Why the card's loyalty account was not linked. */
export enum MergeLoyaltyAccountCode {
  /** It failed for no reason that the traveller could mend. */
  U0 = 'U0',
  /** The card is in another name. */
  U36 = 'U36',
  /** The accounts are linked already. */
  U40 = 'U40',
  /** The card holder was born on another day. */
  U41 = 'U41',
}

export enum CommunicationPreferenceStatus {
  DISABLED = 'DISABLED',
  ENABLED = 'ENABLED',
  /** Opted in, but the phone has not confirmed it yet: counts as opted in. */
  PENDING = 'PENDING',
}

/** Which messages a traveller gets. */
export interface CommunicationPreferences {
  emailMarketing?: boolean | null;
  emailOperations?: boolean | null;
  smsMarketing?: CommunicationPreferenceStatus | null;
  smsOperations?: CommunicationPreferenceStatus | null;
  pushMarketing?: boolean | null;
}

/** Which messages a traveller wants from now on; what is absent stays. */
export type CommunicationWishes = Partial<Record<'smsOperations' | 'smsMarketing' | 'emailMarketing' | 'emailOperations', boolean>>;

/** A traveller's own profile, and the shape of every saved companion. */
export interface Profile {
  id: string;
  userId?: Text;
  active?: boolean | null;
  addresses?: ProfileAddress[] | null;
  ageRange?: Text;
  birthdate?: Text;
  conversionId?: Text;
  emails?: ProfileEmail[] | null;
  favoriteDestinations?: Text;
  firstName?: Text;
  gender?: Text;
  lastName?: Text;
  loyaltyNumber?: Text;
  middleName?: Text;
  addOns?: Text;
  phoneNumbers?: ProfilePhoneNumber[] | null;
  /** When given, the traveller is addressed by it. */
  preferredFirstName?: Text;
  /** The home airport's station code. */
  preferredOrigin?: Text;
  reasonForTravel?: Text;
  seat?: Text;
  socialMedia?: SocialMedia[] | null;
  transportation?: Text;
  travelDocuments?: ProfileTravelDocument[] | null;
  travelFor?: Text;
  travelTo?: Text;
}

export interface ProfileAddress {
  id?: Text;
  address?: Text;
  line1?: Text;
  line2?: Text;
  addressType?: Text;
  city?: Text;
  state?: Text;
  zip?: Text;
}

export interface ProfileEmail {
  id?: Text;
  address?: Text;
  /** "P" for the account's personal address. */
  emailType?: Text;
}

export interface ProfilePhoneNumber {
  id?: Text;
  number?: Text;
  phoneType?: Text;
  countryCode?: Text;
  /** Goes with a number that is given while the account is set up. */
  registering?: boolean;
}

export interface SocialMedia {
  id?: Text;
  username?: Text;
  socialMediaPlatform?: { id?: Text; name?: Text } | null;
}

export interface ProfileTravelDocument {
  id?: Text;
  number?: Text;
  /** A `TravelDocumentType`. */
  documentTypeCode?: Text;
}

/** The claims that the identity provider makes of whoever signed in. */
export interface IdentityProfile {
  sub?: string;
  email?: string;
  name?: string;
  [claim: string]: unknown;
}

/** The reservation system's record of the signed-in traveller. */
export interface Person {
  personKey: string;
  customerNumber?: Text;
  storedPayments?: StoredPayment[] | null;
}

export interface StoredPayment {
  storedPaymentKey: string;
  /** Twelve "X" and the last four digits. */
  accountNumber?: Text;
  /** The name on the card, mostly as a JSON text of `first`, `middle` and `last`. */
  accountName?: Text;
  /** The last day of a month. */
  expiration?: Text;
  paymentMethodCode?: Text;
  paymentMethodType?: Text;
  default?: boolean | null;
}

export enum AddressTypeCode {
  Contact = 'C',
}

/** An address that the reservation system keeps for a person; the app offers it as a billing address. */
export interface PersonAddress {
  personAddressKey?: string;
  lineOne?: Text;
  lineTwo?: Text;
  lineThree?: Text;
  countryCode?: Text;
  provinceState?: Text;
  city?: Text;
  postalCode?: Text;
  addressTypeCode?: Text;
  default?: boolean | null;
}

/** Programmes beside Tavry Rewards that a member may be in. */
export enum LoyaltySubprogram {
  /** Holds the airline's credit card. */
  TavroBarclaysCard = 'VQX',
}

export interface LoyaltyTierRecord {
  level: LoyaltyTier;
  /** Empty when the level could not be read. */
  levelEndDate: string;
}

/** How far a member has come this year; -1 stands for what could not be read. */
export interface LoyaltyEarn {
  qualifyingPoints: number;
  year: number | string;
  nextLevelThreshold: number;
}

/** The session token of the reservation system. */
export interface TokenRecord {
  token: string;
  /** As the server gives it. */
  expires: string;
}
