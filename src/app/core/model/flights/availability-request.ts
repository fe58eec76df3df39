import type { Booking } from '../booking/booking';
import { countInfants } from '../booking/booking-predicates';
import type { FareCompressionType, LoyaltyFilter } from '../booking/request-codes';
import { BundleControlFilter, SsrCollectionsMode, TaxesAndFeesMode } from '../booking/request-codes';

/** How many guests of which type travel. */
export interface PaxTypeCriteria {
  types: { count: number; type: string; discountCode?: string }[];
  residentCountry?: string;
}

/** A search for flights. Dates are "YYYY-MM-DD". */
export interface AvailabilityRequest {
  origin: string;
  destination: string;
  beginDate: string;
  /** Without one the trip is one way. */
  endDate: string | null;
  /** Whether the other airports of the city will do. */
  searchOriginMacs?: boolean;
  searchDestinationMacs?: boolean;
  /** Lap infants, who are no guests of their own. */
  infantCount?: number;
  passengers: PaxTypeCriteria;
  numberOfFaresPerJourney?: number;
  filters?: {
    bundleControlFilter?: BundleControlFilter;
    compressionType?: FareCompressionType;
    loyalty?: LoyaltyFilter;
    maxConnections?: number;
  };
  ssrCollectionsMode?: SsrCollectionsMode;
  taxesAndFees?: TaxesAndFeesMode;
  codes?: { currency?: string | null; promotionCode?: string | null; sourceOrganization?: string | null };
  isCardholder?: boolean;
}

/** How every search for flights to buy wants to be answered. */
export const SEARCH_SETTINGS = {
  numberOfFaresPerJourney: 3,
  filters: { bundleControlFilter: BundleControlFilter.ReturnBundleOffers, maxConnections: 9 },
  ssrCollectionsMode: SsrCollectionsMode.Leg,
  taxesAndFees: TaxesAndFeesMode.TaxesAndFees,
} satisfies Partial<AvailabilityRequest>;

/** The same search with its prices in another currency. */
export const inCurrency = (request: AvailabilityRequest, loyalty: LoyaltyFilter): AvailabilityRequest => ({
  ...request,
  filters: { ...request.filters, loyalty },
});

export function getPaxTypeCriteriaFromBooking({ passengers }: Booking): PaxTypeCriteria {
  const counts = new Map<string, number>();
  for (const { value } of passengers) {
    const type = value.passengerTypeCode;
    if (type) counts.set(type, (counts.get(type) ?? 0) + 1);
  }
  return { types: [...counts].map(([type, count]) => ({ count, type })) };
}

/** Searches again for what the booking holds. */
export function getAvailabilityRequestFromBooking(booking: Booking): AvailabilityRequest {
  const [out, back] = booking.journeys.map(({ designator }) => ({
    ...designator,
    day: designator.departure.slice(0, 'YYYY-MM-DD'.length),
  }));
  return {
    origin: out!.origin,
    destination: out!.destination,
    beginDate: out!.day,
    endDate: back?.day ?? null,
    searchDestinationMacs: false,
    searchOriginMacs: false,
    infantCount: countInfants(booking.passengers),
    passengers: getPaxTypeCriteriaFromBooking(booking),
    ...SEARCH_SETTINGS,
    codes: { sourceOrganization: null },
  };
}
