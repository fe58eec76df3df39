/** The issuer's decision on an application. */
export enum PostbackDecision {
  Approved = 'A',
  Cancelled = 'C',
  Duplicate = 'D',
  Error = 'E',
  MultiCard = 'M',
  Pending = 'P',
}

export enum OfferStrategy {
  FULL_APP = 'FULL_APP',
  /** Asks the issuer first whether it would grant the card. */
  IPS = 'IPS',
}

export enum PrescreenAcceptanceCode {
  ACCEPT = 'ACCEPT',
  APPLY_LATER = 'APPLY_LATER',
  DECLINE = 'DECLINE',
  OFFER_EMAILED = 'OFFER_EMAILED',
  OFFER_NOT_DELIVERED = 'OFFER_NOT_DELIVERED',
}

export enum PrescreenDecisionStatus {
  APPROVED = 'APPROVED',
  COMPLETED = 'COMPLETED',
}

/** What the offer says. The value is the name of an entry in the CMS. */
export enum CheckoutPlacementState {
  APPLY = 'APPLY',
  PREAPPROVED_APPLY = 'PREAPPROVED_APPLY',
  PENDING = 'PENDING',
  APPROVED = 'APPROVED',
  /** For members who already have the card. */
  EARN = 'EARN',
}

export enum BarclaysStorageKey {
  CHECKOUT_OFFER = 'CHECKOUT_OFFER',
}

type Text = string | null;
interface Answer {
  errorCode?: Text;
  errorMessage?: Text;
}

export interface OfferSettings {
  channel: string;
  offerStrategy: string;
  subChannel?: string;
}

export interface Offer extends Answer {
  offerId?: Text;
}

export interface PrescreenOffer {
  offerId?: Text;
  prescreenId?: Text;
  decisionStatus?: Text;
}

export interface MemberAddress {
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  zip: string;
}

export interface MemberInfo {
  firstName: string;
  lastName: string;
  phoneNumber: string;
  emailAddress: string;
  address?: MemberAddress;
}

export interface PostInAttributes {
  memberNumber: string;
  prescreenId: string;
  returnUrl: string;
  securedDetails: MemberInfo;
  sessionState: string;
}

/** The data that the gateway has signed and encrypted for the issuer. */
export type PostInResult = Partial<Record<'session' | 'keyId' | 'signKeyId' | 'securedDetails' | 'sessionDetails' | 'signature', Text>>;

/** The parameters for opening the issuer's application page. */
export interface PostInParams extends Record<keyof PostInResult, string> {
  baseUrl: string;
  offerId: string;
  memberNumber: string;
  sessionState: string;
  prescreenId: string;
  referrerId?: string;
  reqAmt: string;
  retUrl: string;
}

export interface PostbackStatus extends Answer {
  status?: Text;
  details?: ({ decision?: Text; message?: Text } & Answer) | null;
}

export interface OnboardApplicationInput {
  deviceId: string;
  tripId: string;
  flightNumber: number;
  origin: string;
  destination: string;
}
