import type { DiscountData } from '../../core/booking/promo-code-service';
import type { Booking } from '../../core/model/booking/booking';
import type { FeeCategory } from '../../core/model/money/promotion';

type Amount = number | null;

/** What is bought with the trip, and the promotion that lowers the price. */
export interface TripPurchases {
  booking: Booking;
  hotel?: TripTotalHotel | null;
  car?: TripTotalCar | null;
  /** Null unless trip protection is being bought. */
  insuranceAmount?: Amount;
  promoCode?: string | null;
  promoDiscounts?: DiscountData | null;
}

export interface TripTotalHotel {
  propertyName: string;
  numberOfNights: number;
  /** With taxes and fees. */
  totalInclusivePrice: number;
  totalExclusivePrice: number;
  totalTaxesAndFees: number;
  /** Paid at the hotel, in addition to the price. */
  dueAtProperty?: Amount;
}

export interface TripTotalCar {
  description: string;
  /** Formatted for display. */
  beginDate: string;
  endDate: string;
  total: number;
  /** Paid at the rental desk, in addition to the total. */
  dueAtDesk: number;
  fees: readonly TripTotalChargeLine[];
}

export interface TripTotalChargeLine {
  label: string;
  amount: number;
}

/** The promotion's discount on one kind of purchase. */
export interface TripTotalPromo {
  promoLabel: string;
  /** Above 0. */
  discountAmount: number;
  originalTotal: number;
}

export type AddOnCategory = 'hotel' | 'car' | 'insurance' | Exclude<FeeCategory, 'bundles'>;

/** The promotion's lines for extras, if it lowered their price. */
export type AddOnPromos = Partial<Record<AddOnCategory, TripTotalPromo>>;

/** The add-ons whose price is all there is to show. */
export type PlainAddOnCategory = Exclude<AddOnCategory, 'hotel' | 'car' | 'bags' | 'seats' | 'pet'>;

interface AddOn<Category extends AddOnCategory, Details = undefined> {
  category: Category;
  label: string;
  amount: number;
  details?: Details;
}

/** One extra of the trip, or all extras of one kind. */
export type TripTotalAddOn =
  | AddOn<'hotel', TripTotalHotelDetails>
  | AddOn<'car', TripTotalCarDetails>
  | AddOn<'bags' | 'seats' | 'pet', readonly TripTotalRouteDetail[]>
  | AddOn<PlainAddOnCategory>;

export interface TripTotalHotelDetails {
  name: string;
  nights: number;
  nightsAmount: number;
  taxesAndFees: number;
  /** Includes what is paid at the hotel. */
  hotelTotal: number;
  dueAtProperty: Amount;
}

export interface TripTotalCarDetails {
  description: string;
  dateRange: string;
  /** Includes what is paid at the rental desk, as the fees do. */
  carTotal: number;
  dueAtDesk: number;
  baseAmount: number;
  fees: readonly TripTotalChargeLine[];
}

/** What was bought for one journey or flight. */
export interface TripTotalRouteDetail {
  description: string;
  amount: number;
  /** What the fare's bundle includes of it. */
  bundleTooltip: string | null;
}
