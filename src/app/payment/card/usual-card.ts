import type { StoredPayment } from '../../core/model/account';
import { isExpired } from '../../core/model/forms/card-expiry';
import { CardType } from '../../core/model/forms/card-types';

/**
 * The card to preselect: the default one, or else the airline's own if that is preferred. Either may have expired. Without them, the first
 * card that is still valid.
 */
export const usualCard = (cards: readonly StoredPayment[], prefersOwnCard: boolean): StoredPayment | null =>
  cards.find((card) => card.default) ??
  cards.find((card) => prefersOwnCard && card.paymentMethodCode === CardType.Barclays) ??
  cards.find((card) => !isExpired(card.expiration)) ??
  null;
