/*
 * Derives the promotions for analytics from the cards and turns them into ecommerce items. The
 * rental car has no card here: it is appended if the caller says that one can be rented, and is
 * recognised by its id when the items are built.
 */
import type { EcommerceItem } from '../../../core/analytics/ecommerce/ecommerce-item';
import type { PromotionCard } from '../../../core/analytics/views/promotion-items';
import { buildPromotionFlightItem, buildPromotionRentalCarItem } from '../../../core/analytics/views/promotion-items';
import type { Booking, Journey } from '../../../core/model/booking/booking';
import type { OfferCard } from './offer-card';

const RENTAL_CAR = 'rental_car';

/** The promotions that are reported to analytics, in the order of the cards, with the rental car at the end. */
export function getDisplayedPromotionSet(cards: readonly OfferCard[], canRentACar: boolean): PromotionCard[] {
  const promotions: Omit<PromotionCard, 'itemListIndex'>[] = cards
    .filter(({ promoItemId }) => promoItemId)
    .map(({ promoItemId, promoItemVariant, promoPrice }) => ({ promoItemId, promoItemVariant, promoPrice }));
  if (canRentACar) promotions.push({ promoItemId: RENTAL_CAR });
  // Positions are given after the cards without an id have dropped out, so they have no gaps: a
  // bag, a next-trip card and a seat, plus the car, give 1, 2 and 3.
  return promotions.map((promotion, i) => ({ ...promotion, itemListIndex: i + 1 }));
}

export const promotionItems = (promotions: readonly PromotionCard[], booking: Booking, journey: Journey): EcommerceItem[] =>
  promotions.map((card) =>
    card.promoItemId === RENTAL_CAR ? buildPromotionRentalCarItem(card, journey) : buildPromotionFlightItem(booking, card, journey),
  );
