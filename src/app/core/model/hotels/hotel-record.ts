import type { Maybe } from '../maybe';
import type { CancellationPenalty, NonRefundableRange } from './cancellation-penalties';
import type { HotelAmenity } from './hotel-amenities';

// The hotel partner's data, in the partner's own terms. Texts with markup are sanitised before they are shown.

type Text = string | null;

/** A calendar day at the hotel, "YYYY-MM-DD", without a time zone. */
export type Day = string;

export interface HotelOccupancy {
  adultCount: number;
  childrenAges: readonly number[];
}

export interface HotelImage {
  caption?: Text;
  category?: Maybe<number>;
  category_description?: Text;
  hero_image?: Maybe<boolean>;
  details?: Maybe<readonly { size?: Text; url?: Text }[]>;
}

interface Link {
  href?: Text;
}

interface Total {
  request_currency?: Maybe<{ value?: Text; currency?: Text }>;
}

/** The price of a stay for a certain number of guests. */
export interface OccupancyPricing {
  /** One entry for each night. */
  nightly?: Maybe<readonly unknown[]>;
  totals?: Maybe<Partial<Record<'inclusive' | 'exclusive' | 'inclusive_strikethrough' | 'property_fees', Maybe<Total>>>>;
}

/** Prices by number of guests. The app requests one room, and reads the first entry. */
export type PricingByOccupancy = Partial<Record<string, Maybe<OccupancyPricing>>>;

export interface HotelRate {
  refundable?: Maybe<boolean>;
  occupancy_pricing?: Maybe<PricingByOccupancy>;
  bed_groups?: Maybe<Partial<Record<string, { description?: Text; links?: Maybe<{ price_check?: Maybe<Link> }> }>>>;
  cancel_penalties?: Maybe<readonly CancellationPenalty[]>;
  nonrefundable_date_ranges?: Maybe<readonly NonRefundableRange[]>;
  promotions?: Maybe<{ deal?: Maybe<{ description?: Text }> }>;
  links?: Maybe<{ payment_options?: Maybe<Link> }>;
}

export interface HotelRoomRecord {
  room_name?: Text;
  amenities?: Maybe<readonly HotelAmenity[]>;
  images?: Maybe<readonly HotelImage[]>;
  occupancy?: Maybe<{ max_allowed?: Maybe<{ total?: Maybe<number> }> }>;
  rates?: Maybe<readonly HotelRate[]>;
}

export interface HotelRecord {
  propertyId?: Text;
  propertyName?: Text;
  propertyPhone?: Text;
  propertyAddress?: Maybe<{ line1?: Text; city?: Text; state?: Text; zip?: Text }>;
  /** Up to 5. */
  guestRating?: Maybe<{ overall?: Text; count?: Maybe<number | string> }>;
  /** Stars. */
  propertyRating?: Maybe<{ rating?: Maybe<number | string> }>;
  distanceToAirport?: Maybe<number | string>;
  images?: Maybe<readonly HotelImage[]>;
  amenities?: Maybe<readonly HotelAmenity[]>;
  roomsAvailable?: Maybe<readonly HotelRoomRecord[]>;
  descriptions?: Maybe<{ headline?: Text; amenities?: Text; dining?: Text; attractions?: Text }>;
  checkin?: Maybe<{ begin_time?: Text; end_time?: Text; instructions?: Text; special_instructions?: Text }>;
  checkout?: Maybe<{ time?: Text }>;
  policies?: Maybe<{ know_before_you_go?: Text }>;
  fees?: Maybe<{ mandatory?: Text; optional?: Text }>;
  attributes?: Maybe<Partial<Record<string, Maybe<readonly string[]>>>>;
}

/** A hotel as stored on the device, for one stay and with the chosen room. */
export interface StoredHotel {
  hotel: HotelRecord;
  checkInDate: Day;
  checkOutDate: Day;
  occupancy: HotelOccupancy;
  selectedRoom: HotelRoomRecord | null;
}

/** A part of the town that a search can be narrowed to. */
export interface HotelRegion {
  regionId: string | number;
  name: string;
}

export interface HotelAvailability {
  availability?: Maybe<readonly HotelRecord[]>;
  neighborhoods?: Maybe<readonly HotelRegion[]>;
  popularDestinations?: Maybe<readonly HotelRegion[]>;
}

/** The current price of a room. */
export interface PriceCheckAnswer {
  /** "available", "sold_out", or something else when the price has changed. */
  status?: Text;
  links?: Maybe<{ book?: Maybe<Link> }>;
  occupancy_pricing?: Maybe<PricingByOccupancy>;
}

/** The hotel booked with a trip; null when there is none. */
export type HotelBookingDetails = {
  itinerary?: Maybe<HotelItinerary>;
  propertyData?: Maybe<HotelRecord>;
} | null;

export interface HotelItinerary {
  itinerary_id?: Text;
  property_confirmation_number?: Text;
  email?: Text;
  destination_station?: Text;
  rooms?: Maybe<
    readonly {
      checkin?: Text;
      checkout?: Text;
      name?: Text;
      bed_group_name?: Text;
      given_name?: Text;
      family_name?: Text;
      occupancy?: HotelRoomRecord['occupancy'];
      rate?: Maybe<{
        cancel_penalties?: HotelRate['cancel_penalties'];
        pricing?: Maybe<{
          totals?: Maybe<Partial<Record<'inclusive' | 'exclusive', Maybe<{ billable_currency?: Maybe<{ value?: Text }> }>>>>;
        }>;
      }>;
    }[]
  >;
}
