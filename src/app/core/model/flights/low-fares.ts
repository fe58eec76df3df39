type Text = string | null;

/** The lowest price of one day, for calendars. */
export interface LowFareEstimate {
  date: string;
  /** In dollars. */
  price?: number | null;
  pointsPrice?: number | null;
  taxesAndFees?: number | null;
  /** How many fares are left. */
  available?: number | null;
  noFlights?: boolean | null;
  soldOut?: boolean | null;
  referenceFareKeys?: string[] | null;
}

interface LowFareAmounts {
  fareAmount: number;
  /** Missing if no fare can be bought with points. */
  farePointAmount?: number | null;
  taxesAndFeesAmount: number;
}

export interface LowFareGuest extends LowFareAmounts {
  discountCode?: Text;
  type: string;
}

/** One flight at one of the day's lowest fares. */
export interface LowFare {
  arrivalTime: string;
  departureTime: string;
  availableCount?: number | null;
  bookingClasses?: string[] | null;
  legs: {
    arrivalTime: string;
    departureTime: string;
    origin: string;
    destination: string;
    carrierCode?: Text;
    flightNumber?: Text;
    equipmentType?: Text;
    operatingCarrier?: Text;
  }[];
  /** By passenger type. */
  passengers: Partial<Record<'ADC' | 'ADT' | 'CHD', LowFareGuest | null>>;
  productClass?: Text;
  referenceFareKey?: Text;
}

/** The lowest fares of one day on one route. */
export interface LowFareDateMarket {
  departureDate: string;
  origin: string;
  destination: string;
  lowestFareAmount?: LowFareAmounts | null;
  lowFares?: LowFare[] | null;
}

export interface LowFares {
  currencyCode?: Text;
  includedTaxesAndFees?: boolean | null;
  lowFareDateMarkets?: LowFareDateMarket[] | null;
}

/**
 * The points that holders of the airline's credit card pay for a fare: 10% less than its regular price, which low fares always show.
 * Multiplies first, so that nine tenths of 12,345 are exactly a half, which is rounded up.
 */
export const cardholderPoints = (regular: number) => Math.round((regular * 9) / 10);
