import type { BillingAddress } from '../booking/purchase';
import type { ApplePayCardType, GooglePayCardType } from '../forms/card-types';

/** What a phone's or browser's wallet gave for one payment. The token is good for that payment alone, and is kept nowhere. */
export interface WalletPaymentInfo {
  token: string;
  paymentMethodCode: ApplePayCardType | GooglePayCardType;
  /** The card's name in the wallet, such as "Visa 1111". */
  card?: string;
  name: { first: string; last: string };
  address: BillingAddress;
  email?: string;
}
