/*
 * Maps a card to the payment details that are sent, either from freshly typed values or from a
 * stored card plus its security code. Both functions give the same shape and validate nothing
 * themselves; only a stored card adds its key.
 */
import type { StoredPayment } from '../../core/model/account';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { getExpirationDate } from '../../core/model/forms/card-expiry';
import { readCardName } from '../../core/model/forms/card-name';
import { digitsOf } from '../../core/model/forms/field-rule';
import { typedName } from '../../core/model/forms/typed-name';
import type { PaymentInfo } from '../../core/model/payment/payment-info';
import { PaymentType } from '../../core/model/payment/payment-type';

/** The values of the card form. */
export interface TypedCard {
  accountName: string;
  accountNumber: string;
  cvv: string;
  /**
   * Month and two-digit year: '08/27' is sent as 2027-08-31.
   */
  expiration: string;
  paymentMethodCode: string;
}

/** The payment details of a newly typed card. */
export function typedCardInfo(card: TypedCard, address: BillingAddress): PaymentInfo {
  // The typed text passes through typedName before it is split. The middle name survives only in
  // the name field: 'Ann Marie Lee' gives an accountName with just first 'Ann' and last 'Lee'.
  const name = readCardName(typedName(card.accountName));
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

/** The payment details of a stored card. The traveller types only its security code. */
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
