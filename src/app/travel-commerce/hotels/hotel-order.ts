import { HotelSortOrder } from '../../core/model/hotels/hotel-search';
import type { HotelProperty } from './hotel-property';

const totalOf = ({ lowestCostRoom }: HotelProperty) => lowestCostRoom?.pricing.total ?? 0;
const starsOf = ({ data }: HotelProperty) => Number(data.propertyRating?.rating ?? 0) || 0;

const comparisons: Partial<Record<HotelSortOrder, (a: HotelProperty, b: HotelProperty) => number>> = {
  // A hotel without a price comes last in both orders.
  [HotelSortOrder.PRICE_LOW_TO_HIGH]: (a, b) => (totalOf(a) || Number.MAX_VALUE) - (totalOf(b) || Number.MAX_VALUE),
  [HotelSortOrder.PRICE_HIGH_TO_LOW]: (a, b) => totalOf(b) - totalOf(a),
  [HotelSortOrder.STAR]: (a, b) => starsOf(b) - starsOf(a),
};

/** Sorts the hotels as requested. Equal ones keep the partner's ranking. */
export const sortHotels = (hotels: readonly HotelProperty[], order: HotelSortOrder): readonly HotelProperty[] => {
  const comparison = comparisons[order];
  return comparison ? [...hotels].sort(comparison) : hotels;
};
