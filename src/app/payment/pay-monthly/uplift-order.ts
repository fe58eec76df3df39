/*
 * Builds the order for the provider from a booking, an amount and an optional premium, as a pure
 * function of its input. The billing address takes two steps: it is first completed from the
 * profile in the application's own shape, which the caller can also store, and converted to the
 * provider's fields only when the order is built. Without checkout facts, the order carries
 * neither address nor points.
 */
import type { Profile } from '../../core/model/account';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { findRegion } from '../../core/model/forms/address-regions';
import { dateOf } from '../../core/model/time/calendar-day';
import type { UpliftContact } from './uplift-provider';

export interface UpliftPointsInfo {
  pointsName: string;
  pointsUsed: number;
  pointsRemaining: number;
  /** In cents, before points and credits. */
  originalOrderAmount: number;
}

/** The order that the provider is asked to finance, with its own field names. */
export interface UpliftOrderInfo {
  travelers: { id: number; first_name: string; last_name: string; date_of_birth: string }[];
  air_reservations: object[];
  add_ons: never[];
  /** In cents. */
  order_amount: number;
  billing_contact?: UpliftContact;
  points?: UpliftPointsInfo[];
}

/**
 * Mind the units: the amount is in cents but the premium in dollars, and only the premium is
 * multiplied by 100.
 */
export interface OrderFacts {
  booking: Booking;
  /** In cents. */
  amount: number;
  /** In dollars; undefined without trip protection. */
  premium: number | undefined;
  /** The traveller's address and points, which are only sent at the checkout. */
  checkout?: { contact: BillingAddress; points: UpliftPointsInfo };
}

/**
 * Turns the day of a departure or arrival into digits, such as 20240501 for 1 May 2024.
 */
const dayDigits = (moment: string | null | undefined) => dateOf(moment ?? '').replace(/-/g, '');

/**
 * Returns a list of one or none, so that flatMap can drop a passenger. The id is the position
 * among all passengers, which leaves gaps where some are dropped.
 */
function travelerOf({ passengerTypeCode, name, info }: Passenger, id: number) {
  // Reads the date from the text itself, so no time zone can shift the day: 1990-04-02T00:00:00
  // becomes 04/02/1990. Without a match, year is undefined and the passenger is left out.
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})/.exec(info?.dateOfBirth ?? '') ?? [];
  if (passengerTypeCode === 'INFT' || !year || !name?.first || !name.last) return [];
  return [{ id, first_name: name.first, last_name: name.last, date_of_birth: `${month}/${day}/${year}` }];
}

export function buildOrderInfo({ booking, amount, premium, checkout }: OrderFacts): UpliftOrderInfo {
  const { journeys } = booking;
  // A booking without journeys gets empty airports instead of failing here.
  const { origin = '', destination = '' } = journeys[0]?.designator ?? {};
  return {
    travelers: booking.passengers.flatMap((passenger, id) => (passenger?.value ? travelerOf(passenger.value, id) : [])),
    air_reservations: [
      {
        airline_name: 'Tavro Airways',
        origin,
        destination,
        trip_type: journeys.length === 1 ? 'oneway' : 'roundtrip',
        itinerary: journeys
          .flatMap(({ segments }) => segments)
          .map(({ designator, fares, identifier }) => ({
            departure_apc: designator.origin,
            departure_time: dayDigits(designator.departure),
            arrival_apc: designator.destination,
            arrival_time: dayDigits(designator.arrival),
            fare_class: fares?.[0]?.productClass ?? '',
            carrier_code: identifier?.carrierCode ?? 'Q3',
          })),
        insurance: premium ? [{ id: '0', types: ['travel'], price: Math.round(premium * 100) }] : [],
      },
    ],
    add_ons: [],
    order_amount: Math.round(amount),
    ...(checkout && { billing_contact: toContact(checkout.contact), points: [checkout.points] }),
  };
}

/** The billing address: the one given for this purchase, completed from the traveller's profile. It always includes a state. */
export function billingContactOf(given: BillingAddress, profile?: Profile | null): BillingAddress {
  // Looks for type B first and then C, whatever their order in the profile, and takes the first
  // one that exists.
  const own = ['B', 'C'].map((type) => profile?.addresses?.find(({ addressType }) => addressType === type)).find(Boolean);
  const countryCode = given.countryCode || 'US';
  // Each field is completed separately, so a typed city can stand beside a street from the
  // profile. The second address line is the exception and comes only from the given address. A
  // state that isn't found in the country falls back to CA.
  return {
    countryCode,
    line1: given.line1 || own?.line1 || '',
    line2: given.line2 || '',
    city: given.city || own?.city || '',
    state: (findRegion(given.state || own?.state, countryCode)?.abbreviation ?? 'CA').toUpperCase(),
    zip: given.zip?.trim() || own?.zip || '',
  };
}

function toContact({ countryCode, line1, city, state, zip }: BillingAddress): UpliftContact {
  const fields = { postal_code: zip, street_address: line1, city, region: state, country: countryCode };
  // Leaves out null and empty values, so the provider gets no blank fields.
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value));
}
