import type { User } from '../../core/model/account';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { isBookingInternational } from '../../core/model/booking/booking-predicates';
import type { TravelCommerceOrder } from '../../core/model/booking/purchase';
import { airlineNow } from '../../core/model/time/airline-now';
import { localTimeToUtc } from '../../core/model/time/local-time-to-utc';
import { HOUR } from '../../core/model/time/time-lengths';
import { getInsuredAmount } from './insured-amounts';
import type { InsuredTraveler } from './insured-travelers';
import { getInsuredIndividuals } from './insured-travelers';
import type { InsuranceAddress } from './us-state-address';

/** The data that a quote depends on. */
export interface InsuranceRequestData {
  booking: Booking;
  tcOrder: TravelCommerceOrder | null;
  /** The amount paid with points and flight credits, in dollars. */
  appliedPoints: number;
  /** Null outside the states where the insurer sells. */
  address: InsuranceAddress | null;
  /** The address that the policy is sent to. */
  email: string | null;
  user: User | null;
}

interface InsuredJourney {
  origin: string;
  destination: string;
  arrivalTime: string;
  departureTime: string;
}

export interface QuoteAttributes {
  insuredAmount: number;
  insuredIndividuals: InsuredTraveler[];
  outboundJourney: InsuredJourney | null;
  returnJourney: InsuredJourney | null;
}

const HOURS_BEFORE_DEPARTURE = 25;

const journeyOf = (journey: Journey | undefined): InsuredJourney | null => {
  if (!journey) return null;
  const { origin, destination, arrival, departure } = journey.designator;
  return { origin, destination, arrivalTime: arrival, departureTime: departure };
};

export function createBaseRequest(data: InsuranceRequestData): QuoteAttributes {
  const { booking, tcOrder, appliedPoints } = data;
  const insuredAmount = getInsuredAmount(booking, tcOrder, appliedPoints);
  return {
    insuredAmount,
    insuredIndividuals: getInsuredIndividuals(booking, { ...data, insuredAmount }),
    outboundJourney: journeyOf(booking.journeys[0]),
    returnJourney: journeyOf(booking.journeys[1]),
  };
}

/** Whether the insurer covers the trip: it must be domestic, paid for in money, and not about to leave. */
export function isInsurable({ booking, address }: InsuranceRequestData, insuredAmount: number, now = airlineNow()) {
  const leg = booking.journeys[0]?.segments[0]?.legs[0];
  const departure = Date.parse(localTimeToUtc(leg?.designator.departure, leg?.legInfo?.departureTimeVariant));
  return !!address && insuredAmount > 0 && !isBookingInternational(booking) && departure - HOURS_BEFORE_DEPARTURE * HOUR > now;
}
