import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';

/** Stands for a card that is still to be typed. Its key is no text, so that no stored card can have it. */
export const ADD_NEW_CARD_OPTION = { storedPaymentKey: Symbol('ADD_NEW_CARD_OPTION') } as const;

export type PaymentOption = StoredPayment | typeof ADD_NEW_CARD_OPTION;

const isStored = (option: PaymentOption): option is StoredPayment => option !== ADD_NEW_CARD_OPTION;

export const paymentFromOption = (option: PaymentOption): StoredPayment | null => (isStored(option) ? option : null);

/** A reload of the cards makes new records of the same ones. A select asks before it has a value. */
export const comparePayments = (one: PaymentOption | null | undefined, other: PaymentOption | null | undefined) =>
  one?.storedPaymentKey === other?.storedPaymentKey;

/** The cards that may pay for this purchase. The airline's own card is a Visa, and goes wherever those do. */
export function acceptedPayments(
  cards: readonly StoredPayment[],
  accepted: readonly CardType[] | null | undefined,
): readonly StoredPayment[] {
  if (!accepted) return cards;
  const types: readonly string[] = accepted.includes(CardType.Visa) ? [...accepted, CardType.Barclays] : accepted;
  return cards.filter(({ paymentMethodCode }) => types.includes(paymentMethodCode ?? ''));
}
