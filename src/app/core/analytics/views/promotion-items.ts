import type { Booking, Journey } from '../../model/booking/booking';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { journeyFields, stationsOf } from '../ecommerce/journey-parameters';

/** A card that offers something for a trip, and its position in the list. */
export interface PromotionCard {
  promoItemId?: string;
  promoItemVariant?: string;
  promoPrice?: number;
  itemListIndex: number;
}

export const buildPromotionFlightItem = (booking: Booking, card: PromotionCard, journey: Journey): EcommerceItem => ({
  ...journeyFields(journey, booking),
  item_id: card.promoItemId,
  item_variant: card.promoItemVariant,
  price: card.promoPrice,
  quantity: 1,
  index: card.itemListIndex,
});

export const buildPromotionRentalCarItem = ({ itemListIndex }: PromotionCard, journey: Journey): EcommerceItem => ({
  ...stationsOf(journey),
  item_id: 'rental_car',
  quantity: 1,
  index: itemListIndex,
});
