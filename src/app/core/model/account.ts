import type { LoyaltyTier } from './booking/booking-codes';

type Text = string | null;

/**
 * Whether the app knows a part of the account. The store's cells can't tell: a member without a card and one whose card could not be read
 * look the same there. After a failed read, the cell keeps its last value.
 */
export type Knowledge = 'unasked' | 'known' | 'failed';

export type AccountKnowledge = Readonly<Record<'person' | 'cardMembership' | 'points' | 'credits' | 'level', Knowledge>>;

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
  /** The user's key in the reservation system, which finds the person. */
  pssId?: Text;
  personalInfoVerified?: boolean | null;
  /** The consent of a minor's parent or guardian. */
  guardianConsent?: { consent?: boolean | null; userId?: Text } | null;
}

/** The kinds of travel documents, by the user service's codes. */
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
  /** It failed for a reason that the traveller can't fix. */
  U0 = 'U0',
  /** The card is in another name. */
  U36 = 'U36',
  /** The accounts are linked already. */
  U40 = 'U40',
  /** The card holder has another date of birth. */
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

/** A traveller's new choices of messages. Those that are missing stay unchanged. */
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
  /** If set, the app addresses the traveller by this name. */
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
  /** Set for a number that is entered during registration. */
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

/** The identity provider's claims about the signed-in traveller. */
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

/** Programmes that a member may belong to in addition to Tavry Rewards. */
export enum LoyaltySubprogram {
  /** Holds the airline's credit card. */
  TavroBarclaysCard = 'VQX',
}

export interface LoyaltyTierRecord {
  level: LoyaltyTier;
  /** Empty when the level could not be read. */
  levelEndDate: string;
}

/** A member's progress this year; -1 for a value that could not be read. */
export interface LoyaltyEarn {
  qualifyingPoints: number;
  year: number | string;
  nextLevelThreshold: number;
}

/** The session token of the reservation system. */
export interface TokenRecord {
  token: string;
  /** As the server sends it. */
  expires: string;
}
