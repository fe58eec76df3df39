import type { Booking } from '../booking/booking';
import { countInfants } from '../booking/booking-predicates';
import type { FareCompressionType, LoyaltyFilter } from '../booking/request-codes';
import { BundleControlFilter, SsrCollectionsMode, TaxesAndFeesMode } from '../booking/request-codes';
import { dateOf } from '../time/calendar-day';

/** The number of guests of each type. */
export interface PaxTypeCriteria {
  types: { count: number; type: string; discountCode?: string }[];
  residentCountry?: string;
}

/** A search for flights. Dates are "YYYY-MM-DD". */
export interface AvailabilityRequest {
  origin: string;
  destination: string;
  beginDate: string;
  /** Null for a one-way trip. */
  endDate: string | null;
  /** Whether to include the other airports of the city. */
  searchOriginMacs?: boolean;
  searchDestinationMacs?: boolean;
  /** Lap infants, who aren't counted as passengers. */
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

/** The settings of every search for flights to buy. */
export const SEARCH_SETTINGS = {
  numberOfFaresPerJourney: 3,
  filters: { bundleControlFilter: BundleControlFilter.ReturnBundleOffers, maxConnections: 9 },
  ssrCollectionsMode: SsrCollectionsMode.Leg,
  taxesAndFees: TaxesAndFeesMode.TaxesAndFees,
} satisfies Partial<AvailabilityRequest>;

/** The same search with its prices in money, in points or in both. */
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

/** The search that would find the booking's flights again. */
export function getAvailabilityRequestFromBooking(booking: Booking): AvailabilityRequest {
  const [out, back] = booking.journeys.map(({ designator }) => ({
    ...designator,
    day: dateOf(designator.departure),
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
