/*
 * Turns the selected hotel into an analytics item, in one form for the cart and one for a
 * purchase. Both start from the same common fields and add a price and the room's amenities. The
 * cart form writes amenities in lower case with underscores, while the purchase form keeps their
 * spelling and returns a list, which is empty without a hotel.
 */
import { ANALYTICS_DATE_FORMAT } from '../../config/date-formats';
import type { Booking } from '../../model/booking/booking';
import { formatDateTime } from '../../model/time/station-time';
import type { EcommerceItem } from './ecommerce-item';
import { stationsOf } from './journey-parameters';
import type { SelectedHotel } from './selected-extras';

type Pricing = NonNullable<SelectedHotel['selectedRoom']>['pricing'];

/**
 * The share by which `total` lies below `discountedTotal`, as text. A total of 80 against 100
 * gives "20.00%"; without a positive `discountedTotal` the result is "0%", which also avoids a
 * division by zero.
 */
function discountShare(pricing: Pricing) {
  const [total, full] = [pricing?.total ?? 0, pricing?.discountedTotal ?? 0];
  return full > 0 ? `${((100 * (full - total)) / full).toFixed(2)}%` : '0%';
}

/**
 * The stations are those of the booking's first journey; a booking without journeys simply lacks
 * them.
 */
const commonFields = ({ journeys }: Booking, { selectedRoom: room, ...hotel }: SelectedHotel): EcommerceItem => ({
  ...(journeys[0] && stationsOf(journeys[0])),
  item_id: 'hotel',
  item_variant: hotel.propertyName ?? undefined,
  item_category: room?.data?.room_name ?? undefined,
  item_category2: room?.refundTag?.text ?? undefined,
  item_category3: formatDateTime(hotel.checkInDate, ANALYTICS_DATE_FORMAT),
  item_category4: formatDateTime(hotel.checkOutDate, ANALYTICS_DATE_FORMAT),
  item_category5: discountShare(room?.pricing),
  quantity: 1,
});

/** The item for a hotel that goes into the cart. */
export const buildHotelItem = (booking: Booking, hotel: SelectedHotel): EcommerceItem => ({
  ...commonFields(booking, hotel),
  price: hotel.selectedRoom?.pricing?.total ?? hotel.selectedRoom?.pricing?.discountedTotal ?? 0,
  affiliation: hotel.selectedRoom?.basicAmenities?.map((amenity) => amenity.toLowerCase().replace(/\s+/g, '_')).join(', '),
});

/** The item for a hotel that was bought. */
export const getHotelItem = (booking: Booking, hotel: SelectedHotel | undefined): EcommerceItem[] =>
  hotel
    ? [
        {
          ...commonFields(booking, hotel),
          price: hotel.selectedRoom?.pricing?.total || hotel.selectedRoom?.pricing?.discountedTotal || 0,
          affiliation: hotel.selectedRoom?.basicAmenities?.join(', '),
        },
      ]
    : [];
