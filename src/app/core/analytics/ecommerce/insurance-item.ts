/*
 * Describes travel insurance as one analytics item, priced at the whole premium and tied to the
 * first journey's stations.
 */
import type { Booking } from '../../model/booking/booking';
import type { EcommerceItem } from './ecommerce-item';
import { stationsOf } from './journey-parameters';

export const buildInsuranceItem = ({ journeys }: Booking, premium: number): EcommerceItem => ({
  ...(journeys[0] && stationsOf(journeys[0])),
  item_id: 'travel insurance',
  item_category: 'insurance',
  price: premium,
  quantity: 1,
  affiliation: 'AIG',
});
