import type { NewStoredPayment } from '../../core/account/person-service';
import type { Person, StoredPayment } from '../../core/model/account';
import { getExpirationDate } from '../../core/model/forms/card-expiry';
import { CARD_NAME_PATTERN, displayCardName } from '../../core/model/forms/card-name';
import { CardType, getCreditCardType } from '../../core/model/forms/card-types';
import { digitsOf } from '../../core/model/forms/field-rule';
import { typedName } from '../../core/model/forms/typed-name';
import { dateOf } from '../../core/model/time/calendar-day';
import { PaymentMethodType } from '../../core/model/wire-enums';

export interface CardFields {
  name: string;
  cardNumber: string;
  /** MM/YY */
  expirationDate: string;
  default: boolean;
}

/** Converts a typed card into the stored format. */
export function cardOf({ name, cardNumber, expirationDate, default: isDefault }: CardFields): NewStoredPayment {
  const type = getCreditCardType(cardNumber);
  const { first, middle, last } = CARD_NAME_PATTERN.exec(typedName(name))?.groups ?? {};
  return {
    default: isDefault,
    paymentMethodType: PaymentMethodType.ExternalAccount,
    paymentMethodCode: type === CardType.Other ? '' : type,
    accountName: JSON.stringify({ first, middle, last }),
    accountNumber: digitsOf(cardNumber),
    expiration: getExpirationDate(expirationDate),
  };
}

/** Whether the list has this card, with the same editable details. Only the last digits of stored cards are known. */
export const isListed = (card: NewStoredPayment, cards: readonly StoredPayment[]) =>
  cards.some(
    (each) =>
      digitsOf(card.accountNumber).endsWith(digitsOf(each.accountNumber)) &&
      card.expiration === dateOf(each.expiration) &&
      displayCardName(card.accountName) === displayCardName(each.accountName) &&
      !!card.default === !!each.default,
  );

/** The request that edits a stored card, in the reservation system's own format. It can't change the number or the kind of card. */
export function changeInPlace(card: StoredPayment, fields: CardFields) {
  const { accountNumber, ...change } = cardOf(fields);
  const json = JSON.stringify({ ...change, paymentMethodCode: card.paymentMethodCode, paymentMethodType: 0 });
  return { personStoredPaymentKey: card.storedPaymentKey, request: { json } };
}

/** The number for the field, with stars in place of the unknown digits. */
export const maskedNumber = ({ accountNumber }: StoredPayment) =>
  (accountNumber ?? '').replace(/^(X{4})(X{4})(X{4})(?=\d{4}$)/, '$1 $2 $3 ').replaceAll('X', '*');

/** Converts a stored card's expiration date into the typed format, MM/YY. */
export const typedMonth = (expiration: string | null | undefined) => (expiration ?? '').replace(/^\d\d(\d\d)-(\d\d).*$/, '$2/$1');

/** Only the last digits of a stored card are known, and the field contains no others until the traveller types a new number. */
export const hasNewNumber = (card: StoredPayment, { cardNumber }: CardFields) => digitsOf(cardNumber) !== digitsOf(card.accountNumber);

/**
 * Whether the card that was just added is a separate entry, so that the old one has to be removed. If the number was already stored, the
 * airline renews that entry under its old key, and it may be this very card.
 */
export function isReplaced(card: StoredPayment, { cardNumber }: CardFields, before: Person, after: Person) {
  const known = new Set([card, ...(before.storedPayments ?? [])].map(({ storedPaymentKey }) => storedPaymentKey));
  const endsLike = ({ accountNumber }: StoredPayment) => digitsOf(cardNumber).endsWith(digitsOf(accountNumber));
  const hasNewKey = !!after.storedPayments?.some((each) => !known.has(each.storedPaymentKey) && endsLike(each));
  return hasNewKey || !endsLike(card);
}
