import type { StoredPayment } from '../../core/model/account';
import { isExpired } from '../../core/model/forms/card-expiry';
import { CardType } from '../../core/model/forms/card-types';

/** The card that is chosen when the traveller hasn't said anything yet: the default one, whatever its date, else one that is good. */
export const usualCard = (cards: readonly StoredPayment[], prefersOwnCard: boolean): StoredPayment | null =>
  cards.find((card) => card.default) ??
  cards.find((card) => prefersOwnCard && card.paymentMethodCode === CardType.Barclays) ??
  cards.find((card) => !isExpired(card.expiration)) ??
  null;
