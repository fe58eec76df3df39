/*
 * Reads the payment's current amounts into a plain object, which doesn't follow later price
 * changes, so call walletAmounts again when a sheet needs fresh figures.
 */
import type { PaymentService } from '../purchase/payment-service';

/** The amounts that a wallet's sheet shows, in dollars. */
export interface WalletPaymentAmounts {
  baseFareAmount: number;
  addOnsAmount: number;
  taxesAndFeesAmount: number;
  totalDue: number;
}

export const walletAmounts = (payment: PaymentService): WalletPaymentAmounts => ({
  baseFareAmount: payment.baseFareAmount(),
  addOnsAmount: payment.bookingAncillariesAmount().price,
  taxesAndFeesAmount: payment.taxesAndFeesTotal(),
  totalDue: payment.totalDue(),
});
