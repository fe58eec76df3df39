import type { NewStoredPayment } from '../../core/account/person-service';
import type { Person, StoredPayment } from '../../core/model/account';
import { getExpirationDate } from '../../core/model/forms/card-expiry';
import { CARD_NAME_PATTERN } from '../../core/model/forms/card-name';
import { CardType, getCreditCardType } from '../../core/model/forms/card-types';
import { digitsOf } from '../../core/model/forms/field-rule';
import { PaymentMethodType } from '../../core/model/wire-enums';

export interface CardFields {
  name: string;
  cardNumber: string;
  /** MM/YY */
  expirationDate: string;
  default: boolean;
}

/** A typed card as it is stored. */
export function cardOf({ name, cardNumber, expirationDate, default: isDefault }: CardFields): NewStoredPayment {
  const type = getCreditCardType(cardNumber);
  const { first, middle, last } = CARD_NAME_PATTERN.exec(name.trim())?.groups ?? {};
  return {
    default: isDefault,
    paymentMethodType: PaymentMethodType.ExternalAccount,
    paymentMethodCode: type === CardType.Other ? '' : type,
    accountName: JSON.stringify({ first, middle, last }),
    accountNumber: digitsOf(cardNumber),
    expiration: getExpirationDate(expirationDate),
  };
}

/** A change in place, in the reservation system's own form. The number and the kind of card stay. */
export function changeInPlace(card: StoredPayment, fields: CardFields) {
  const { accountNumber, ...change } = cardOf(fields);
  const json = JSON.stringify({ ...change, paymentMethodCode: card.paymentMethodCode, paymentMethodType: 0 });
  return { personStoredPaymentKey: card.storedPaymentKey, request: { json } };
}

/** The number as the field shows it, with stars for what nobody is told. */
export const maskedNumber = ({ accountNumber }: StoredPayment) =>
  (accountNumber ?? '').replace(/^(X{4})(X{4})(X{4})(?=\d{4}$)/, '$1 $2 $3 ').replaceAll('X', '*');

/** The month until which a stored card is good, as it is typed. */
export const typedMonth = (expiration: string | null | undefined) => (expiration ?? '').replace(/^\d\d(\d\d)-(\d\d).*$/, '$2/$1');

/** Of a stored card only the last digits are known, and the field shows no others until a number is typed. */
export const hasNewNumber = (card: StoredPayment, { cardNumber }: CardFields) => digitsOf(cardNumber) !== digitsOf(card.accountNumber);

/**
 * Whether the card that was just added stands beside the old one, which has to go then. A number that was stored already is renewed under
 * its old key: that may be this very card.
 */
export function isReplaced(card: StoredPayment, { cardNumber }: CardFields, before: Person | null, after: Person) {
  const known = new Set([card, ...(before?.storedPayments ?? [])].map(({ storedPaymentKey }) => storedPaymentKey));
  const hasNewKey = !!after.storedPayments?.some(({ storedPaymentKey }) => !known.has(storedPaymentKey));
  return hasNewKey || !digitsOf(cardNumber).endsWith(digitsOf(card.accountNumber));
}
