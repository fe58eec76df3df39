import type { UpliftOrderInfo } from './uplift-order';

/** How far the traveller has got with a plan, in the provider's own terms. */
export enum UpliftOfferState {
  OFFER_AVAILABLE = 'OFFER_AVAILABLE',
  TOKEN_AVAILABLE = 'TOKEN_AVAILABLE',
  TOKEN_RETRIEVED = 'TOKEN_RETRIEVED',
  OFFER_UNAVAILABLE = 'OFFER_UNAVAILABLE',
  SERVICE_UNAVAILABLE = 'SERVICE_UNAVAILABLE',
}

/** The card that the provider issues for one purchase. */
export interface UpliftToken {
  name_on_card: string;
  card_number: string;
  /** Starts at 1. */
  expiration_month: number;
  expiration_year: number;
  card_ccv: string;
  contact: UpliftContact;
}

export interface UpliftContact {
  street_address?: string;
  street_address2?: string;
  city?: string;
  region?: string;
  postal_code?: string;
  country?: string;
}

export interface UpliftChange {
  status: UpliftOfferState;
  token?: UpliftToken;
}

/** The provider's payments object, which its script adds to the page. */
export interface UpliftPayments {
  init(settings: {
    apiKey: string;
    locale: string;
    currency: string;
    checkout: boolean;
    channel: string;
    container?: string;
    onChange?: (change: UpliftChange) => void;
  }): void;
  load(order: UpliftOrderInfo): void;
  select(): void;
  deselect(reason: string): void;
  getToken(): void;
  confirm(recordLocator: string): void;
  error(message: string, kind: string): void;
}

export const upliftPayments = () => (window as { Uplift?: { Payments?: UpliftPayments } }).Uplift?.Payments;
