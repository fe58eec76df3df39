import type { LoyaltyTier } from './booking-codes';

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
}

export interface SocialMedia {
  id?: Text;
  username?: Text;
  socialMediaPlatform?: { id?: Text; name?: Text } | null;
}

export interface ProfileTravelDocument {
  id?: Text;
  number?: Text;
  /** "K" for the known traveller number. */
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
  storedPayments?: StoredPayment[] | null;
  [field: string]: unknown;
}

export interface StoredPayment {
  storedPaymentKey: string;
  /** Twelve "X" and the last four digits. */
  accountNumber?: Text;
  accountName?: Text;
  /** The last day of a month. */
  expiration?: Text;
  paymentMethodCode?: Text;
  default?: boolean | null;
  [field: string]: unknown;
}

export interface LoyaltyTierRecord {
  level: LoyaltyTier;
  levelEndDate: string;
}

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
