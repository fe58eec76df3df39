import type { StoredPayment } from '../../core/model/account';
import { isExpired } from '../../core/model/forms/card-expiry';
import { CardType } from '../../core/model/forms/card-types';

/**
 * The card to preselect: the default one, then the airline's own if that is preferred, even if they have expired; otherwise one that is
 * still valid.
 */
export const usualCard = (cards: readonly StoredPayment[], prefersOwnCard: boolean): StoredPayment | null =>
  cards.find((card) => card.default) ??
  cards.find((card) => prefersOwnCard && card.paymentMethodCode === CardType.Barclays) ??
  cards.find((card) => !isExpired(card.expiration)) ??
  null;
