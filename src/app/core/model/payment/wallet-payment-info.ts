import type { BillingAddress } from '../booking/purchase';
import type { ApplePayCardType, GooglePayCardType } from '../forms/card-types';

/** The data that a phone's or browser's wallet returns for one payment. The token is valid only for that payment, and is never stored. */
export interface WalletPaymentInfo {
  token: string;
  paymentMethodCode: ApplePayCardType | GooglePayCardType;
  /** The card's name in the wallet, such as "Visa 1111". */
  card?: string;
  name: { first: string; last: string };
  address: BillingAddress;
  email?: string;
}
