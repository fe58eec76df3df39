import type { PaymentInfo } from '../../core/model/payment/payment-info';
import type { WalletPaymentInfo } from '../../core/model/payment/wallet-payment-info';

/** With what a payment is made. One at a time, so that a used wallet token never stays behind a card. */
export type PaymentMeans =
  /** Typed, stored, or the card of the pay-monthly provider. */
  | { by: 'card'; info: PaymentInfo; save: boolean }
  | { by: 'applePay' | 'googlePay'; info: WalletPaymentInfo }
  /** Points and credits cover everything, or money comes back. */
  | { by: 'nothing' }
  /** A travel agent pays later. */
  | { by: 'later' };
