import type { Wallet } from '../../core/booking/paid-with';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { PaymentType } from '../../core/model/payment/payment-type';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';

/** What a payment is made with. There is only ever one, so that a used wallet token can't linger behind a card. */
export type PaymentMeans =
  /** A typed card, a stored one, or that of the pay-monthly provider. */
  | { by: 'card'; info: PaymentInfo; save: boolean }
  | { by: Wallet; info: WalletPaymentInfo }
  /** Points and credits cover everything, or the traveller gets a refund. */
  | { by: 'nothing' }
  /** A travel agent pays later. */
  | { by: 'later' };

const METHODS: Record<PaymentMeans['by'], PaymentType | undefined> = {
  card: PaymentType.CreditCard,
  applePay: PaymentType.ApplePay,
  googlePay: PaymentType.GooglePay,
  nothing: PaymentType.Rewards,
  later: undefined,
};

/** How analytics names the means of payment. The card may be that of the pay-monthly provider. */
export const methodOf = (means: PaymentMeans) => (means.by === 'card' && means.info.selectedPaymentMethod) || METHODS[means.by];
