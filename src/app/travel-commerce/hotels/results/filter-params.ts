import { HotelAmenityCode } from '../../../core/model/hotels/hotel-amenities';
import type { HotelSearchParams } from '../search-params';

/** The filters of a search. */
export type HotelFilterParams = Required<Pick<HotelSearchParams, 'property' | 'amenities' | 'starRatings'>> &
  Pick<HotelSearchParams, 'minimumGuestRating' | 'minimumTotalPrice' | 'maximumTotalPrice'>;

/** The values of the filters' fields. */
export interface HotelFilterValue {
  location: string;
  minPrice: number | null;
  maxPrice: number | null;
  rating: string;
  amenities: Record<string, boolean>;
  starRatings: Record<string, boolean>;
}

/** The amenities to filter by, in their order on screen. */
export const AMENITIES_TO_SHOW = [
  HotelAmenityCode.SwimmingPool,
  HotelAmenityCode.FreeAirportTransfer,
  HotelAmenityCode.Kitchen,
  HotelAmenityCode.Gym,
  HotelAmenityCode.SpaServices,
  HotelAmenityCode.RestaurantInHotel,
  HotelAmenityCode.FreeWifi,
  HotelAmenityCode.Crib,
] as const;

const guestRatings: Readonly<Partial<Record<string, number>>> = { excellent: 9, 'very-good': 8, good: 7 };

export function createHotelFilterParams(value: HotelFilterValue): HotelFilterParams {
  const { location, minPrice, maxPrice, rating, amenities, starRatings } = value;
  const minimumGuestRating = guestRatings[rating];
  return {
    property: location || 'all',
    amenities: AMENITIES_TO_SHOW.filter((code) => amenities[code]),
    starRatings: [1, 2, 3, 4, 5].filter((count) => starRatings[count]),
    ...(minPrice && { minimumTotalPrice: minPrice }),
    ...(maxPrice && { maximumTotalPrice: maxPrice }),
    ...(minimumGuestRating && { minimumGuestRating }),
  };
}

/** Counts each amenity, and every other kind of filter once. */
export function countAppliedFilters(params: Partial<HotelFilterParams>) {
  const { property, amenities, starRatings, minimumGuestRating, minimumTotalPrice, maximumTotalPrice } = params;
  const others = [starRatings?.length, minimumGuestRating, minimumTotalPrice || maximumTotalPrice, property && property !== 'all'];
  return (amenities?.length ?? 0) + others.filter(Boolean).length;
}

/** The filters of a search, to use in the next one. */
export function filtersOf(params: HotelSearchParams | undefined): Partial<HotelFilterParams> {
  const { property, amenities, starRatings, minimumGuestRating, minimumTotalPrice, maximumTotalPrice } = params ?? {};
  return { property, amenities, starRatings, minimumGuestRating, minimumTotalPrice, maximumTotalPrice };
}
