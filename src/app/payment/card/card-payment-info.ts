import type { StoredPayment } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { getExpirationDate } from '../../core/model/forms/card-expiry';
import { readCardName } from '../../core/model/forms/card-name';
import { digitsOf } from '../../core/model/forms/field-rule';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { PaymentType } from '../../core/model/payment/payment-type';

/** A card as its form holds it. */
export interface TypedCard {
  accountName: string;
  accountNumber: string;
  cvv: string;
  expiration: string;
  paymentMethodCode: string;
}

/** What pays when a new card was typed. */
export function typedCardInfo(card: TypedCard, address: BillingAddress): PaymentInfo {
  const name = readCardName(card.accountName);
  const { cvv, paymentMethodCode } = card;
  return {
    accountName: JSON.stringify({ first: name.first, last: name.last }),
    accountNumber: digitsOf(card.accountNumber),
    address,
    cvv,
    expirationDate: getExpirationDate(card.expiration),
    name,
    paymentMethodCode,
    selectedPaymentMethod: PaymentType.CreditCard,
  };
}

/** What pays when a stored card was chosen. Of it the traveller types the security code alone. */
export const storedCardInfo = (card: StoredPayment, cvv: string, address: BillingAddress): PaymentInfo => ({
  accountName: card.accountName ?? '',
  accountNumber: card.accountNumber ?? '',
  address,
  cvv,
  expirationDate: getExpirationDate(card.expiration ?? ''),
  name: readCardName(card.accountName),
  paymentMethodCode: card.paymentMethodCode ?? '',
  storedPaymentKey: card.storedPaymentKey,
  selectedPaymentMethod: PaymentType.CreditCard,
});
