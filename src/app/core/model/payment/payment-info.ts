import type { BillingAddress } from '../booking/purchase';
import type { PaymentType } from './payment-type';

/** The card that pays, as the traveller gave it. It goes into the request that charges it, and nowhere else. */
export interface PaymentInfo {
  /** The holder's name as JSON, or as the stored card has it. */
  accountName?: string;
  /** Digits alone; masked for a stored card. */
  accountNumber?: string;
  address?: BillingAddress | null;
  cvv?: string;
  /** The last day of the month in which the card ends; empty when it never does. */
  expirationDate?: string;
  name?: { first?: string; middle?: string; last?: string };
  /** The kind of card. */
  paymentMethodCode?: string;
  /** Only of a card stored with the traveller's account. */
  storedPaymentKey?: string;
  selectedPaymentMethod?: PaymentType;
}
