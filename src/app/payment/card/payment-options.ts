import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';

/** The entry for a card that is still to be typed. Its key is a symbol, so that it can't equal that of a stored card. */
export const ADD_NEW_CARD_OPTION = { storedPaymentKey: Symbol('ADD_NEW_CARD_OPTION') } as const;

export type PaymentOption = StoredPayment | typeof ADD_NEW_CARD_OPTION;

const isStored = (option: PaymentOption): option is StoredPayment => option !== ADD_NEW_CARD_OPTION;

export const paymentFromOption = (option: PaymentOption): StoredPayment | null => (isStored(option) ? option : null);

/** Compares by key, because reloading the cards creates new objects. A select also compares before it has a value. */
export const comparePayments = (one: PaymentOption | null | undefined, other: PaymentOption | null | undefined) =>
  one?.storedPaymentKey === other?.storedPaymentKey;

/** The stored cards that this purchase accepts. The airline's own card is a Visa, and is accepted wherever Visa is. */
export function acceptedPayments(
  cards: readonly StoredPayment[],
  accepted: readonly CardType[] | null | undefined,
): readonly StoredPayment[] {
  if (!accepted) return cards;
  const types: readonly string[] = accepted.includes(CardType.Visa) ? [...accepted, CardType.Barclays] : accepted;
  return cards.filter(({ paymentMethodCode }) => types.includes(paymentMethodCode ?? ''));
}
