import type { LoyaltyTier } from '../../core/model/booking/booking-codes';
import type { PaymentBreakdownData } from '../purchase/breakdown-data';
import type { BuddyDiscountLevel } from './buddy-discount-level';
import type { AddOnPromos, TripPurchases, TripTotalAddOn, TripTotalChargeLine, TripTotalPromo } from './trip-total';

/** What the trip total is built from. */
export interface TripTotalInput extends PaymentBreakdownData, TripPurchases {
  displayBundlesAsPoints: boolean;
  /** The level of the signed-in member. */
  loyaltyTier?: LoyaltyTier | null;
  tavroPointsEarned?: TripTotalPointsEarned | null;
}

/** The price of the trip, broken down into the flights and everything that is bought with them. */
export interface TripTotalData {
  totalDueNow: number;
  /** What was charged earlier, and what credits and points pay for. The total includes it, the amount due doesn't. */
  settled?: readonly TripTotalChargeLine[];
  flights: TripTotalFlights;
  addOns: readonly TripTotalAddOn[];
  addOnsSubtotal: number;
  /** The kinds of add-ons in one line. */
  addOnsSummaryText?: string;
  addOnPromos: AddOnPromos;
  buddyDiscount?: TripTotalBuddyDiscount;
  flightPromo?: TripTotalPromo;
  bundlePromo?: TripTotalPromo;
  /** A promotion on the whole purchase, for callers that have one to show. */
  genericPromo?: TripTotalPromo;
  /** In points. */
  cardholderDiscount?: { discountAmount: number; originalTotal: number };
  tavroPointsApplied?: TripTotalPointsLine;
  /** Fares and bundles are priced in points. */
  useTavroPointsCurrency: boolean;
  tavroPointsEarned?: TripTotalPointsEarned | null;
}

export interface TripTotalFlights {
  flights: readonly TripTotalFlightLine[];
  taxes: readonly TripTotalChargeLine[];
  infantTaxes: readonly TripTotalChargeLine[];
  taxesTotal: number;
  infantTaxesTotal: number;
  /** Everything except the add-ons. */
  subtotal: number;
  buddyDiscountPerFlight: number;
  flightPromoPerFlight: number;
  /** In points. */
  cardholderDiscountPerFlight: number;
  pointsTotal?: number;
}

/** One journey. Its amounts are before discounts, its total after them. */
export interface TripTotalFlightLine {
  direction: 'outbound' | 'return';
  route: string;
  fareLabel: string;
  fareAmount: number;
  farePoints?: number;
  bundleLabel?: string;
  bundleAmount?: number;
  bundlePoints?: number;
  bundlePromoAmount?: number;
  /** The promotion's discount on this flight's fares. */
  farePromoAmount?: number;
  flightTotal: number;
  tavroPointsApplied?: TripTotalPointsLine;
  /** In points. */
  cardholderDiscount?: number;
}

export interface TripTotalPointsLine {
  label: string;
  pointsAmount: number;
}

export interface TripTotalBuddyDiscount {
  discountLabel: string;
  discountAmount: number;
  level: BuddyDiscountLevel;
  tooltipText: string;
  /** The price of the flights without discounts. */
  originalTotal: number;
}

/** The points that the traveller will earn. */
export interface TripTotalPointsEarned {
  totalPoints: number;
  breakdown: readonly { label: string; points: number }[];
}
