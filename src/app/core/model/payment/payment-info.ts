import type { BillingAddress } from '../booking/purchase';
import type { PaymentType } from './payment-type';

/** The card that the traveller pays with. It goes into the request that charges it, and nowhere else. */
export interface PaymentInfo {
  /** The holder's name as JSON, or as stored with the card. */
  accountName?: string;
  /** Digits alone; masked for a stored card. */
  accountNumber?: string;
  address?: BillingAddress | null;
  cvv?: string;
  /** The last day of the month in which the card expires; empty if it never does. */
  expirationDate?: string;
  name?: { first?: string; middle?: string; last?: string };
  /** The type of card. */
  paymentMethodCode?: string;
  /** Only for a card stored with the traveller's account. */
  storedPaymentKey?: string;
  selectedPaymentMethod?: PaymentType;
}
