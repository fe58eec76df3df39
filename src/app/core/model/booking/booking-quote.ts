/*
 * Describes the answer to a request for a price: `breakdown` has the totals of the trip and of
 * each journey, `journeys` has the fares by segment, and `journeyKey` links the two.
 */
import type { PassengerFare } from './booking';

/** The price of a trip before it is sold. */
export interface BookingQuote {
  errorCode?: string | null;
  errorMessage?: string | null;
  /**
   * May be missing or null, so check it before reading prices.
   */
  quote?: {
    breakdown: {
      journeyTotals: { journeyKey: string; totalAmount: number; totalDiscount: number; totalPoints: number; totalTax: number }[];
      totalAmount: number;
      totalPoints: number;
    };
    journeys: { journeyKey: string; segments: { segmentKey: string; fares: QuotedFare[] }[] }[];
  } | null;
}

export interface QuotedFare {
  fareKey?: string | null;
  productClass?: string | null;
  passengerFares: QuotedPassengerFare[];
}

export interface QuotedPassengerFare extends PassengerFare {
  discountedFare?: number | null;
  fareAmount?: number | null;
  fareDiscountCode?: string | null;
  loyaltyPoints?: number | null;
  multiplier?: number | null;
  passengerDiscountCode?: string | null;
  publishedFare?: number | null;
  revenueFare?: number | null;
}
