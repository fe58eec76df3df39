/*
 * Builds the ecommerce items for seats, bags and pets from a booking and, for bags and pets, the
 * offers that carry their prices. Each builder finds the journey concerned, spreads its common
 * fields first and then sets the item's own, so the later ones win. A seat must belong to the
 * booking, while bags and pets without a matching journey or offer still give an item with fewer
 * details. The functions only read their arguments.
 */
import { getFlightDurationFromSegment } from '../../flight-status/flight-durations';
import type { Booking } from '../../model/booking/booking';
import { SsrCode } from '../../model/booking/ssr-codes';
import type { SsrAvailability } from '../../requests/ssr-availability';
import { SeatClass } from '../../seats/seat-class';
import type { SeatSelection } from '../../seats/seat-selection';
import type { EcommerceItem } from '../ecommerce/ecommerce-item';
import { formatPassengerPosition, journeyFields, stationsOf, timesOf } from '../ecommerce/journey-parameters';

/** A bag that a guest takes on a journey. */
export interface ChosenBag {
  journeyKey: string;
  passengerKey: string;
  ssrCode: string;
}

/**
 * An undefined key is allowed, so a pet without an offer simply has no journey.
 */
const journeyOf = ({ journeys }: Booking, key: string | undefined) => journeys.find(({ journeyKey }) => journeyKey === key);

/**
 * Partial, because every class not listed here is reported as "standard" by the function below.
 */
const seatClassNames: Partial<Record<string, string>> = { [SeatClass.PREMIUM]: 'extra legroom', [SeatClass.BUSINESS]: 'velmar' };

export const getSeatClassName = (seatClass: string | null | undefined) => seatClassNames[seatClass ?? ''] ?? 'standard';

/**
 * Every code other than the carry-on's counts as a checked bag, so this must be given bag codes
 * only.
 */
export const getBagVariant = (ssrCode: string) => (ssrCode === (SsrCode.CarryOn as string) ? 'carry-on' : 'checked-bag');

export function buildSeatItem(booking: Booking, { segmentKey, unit }: SeatSelection): EcommerceItem {
  // The assertion relies on the seat's segment being in this booking; with a foreign key the next
  // line would throw.
  const journey = booking.journeys.find(({ segments }) => segments.some((segment) => segment.segmentKey === segmentKey))!;
  const segment = journey.segments.find((each) => each.segmentKey === segmentKey)!;
  // The order matters: the segment's stations and times replace those of the journey, so a seat on
  // DEN to ORD is reported with these stations even if the journey continues. The position within
  // the journey is kept.
  return {
    ...journeyFields(journey, booking),
    ...stationsOf(segment),
    ...timesOf(segment),
    journey_duration: getFlightDurationFromSegment(segment, true),
    item_id: 'seat',
    item_variant: getSeatClassName(unit.seatClass),
    price: unit.price,
    quantity: 1,
    location_id: unit.designator ?? undefined,
  };
}

export function buildBagItem(
  booking: Booking,
  { journeyKey, passengerKey, ssrCode }: ChosenBag,
  { journeySsrs }: SsrAvailability,
): EcommerceItem {
  const journey = journeyOf(booking, journeyKey);
  // Narrows the offers by journey first, since the same bag code can be offered on several
  // journeys. The guest is matched below, and without an offer the price is undefined.
  const offer = journeySsrs.find((each) => each.journeyKey === journeyKey)?.ssrs.find((ssr) => ssr.ssrCode === ssrCode);
  return {
    ...(journey && journeyFields(journey, booking)),
    item_id: 'bag',
    item_variant: getBagVariant(ssrCode),
    price: offer?.passengersAvailability.find(({ value }) => value.passengerKey === passengerKey)?.value.price,
    quantity: 1,
    location_id: formatPassengerPosition(passengerKey, booking),
  };
}

export function buildPetCItem(booking: Booking, { ssrKey }: { ssrKey: string }, { journeySsrs }: SsrAvailability): EcommerceItem {
  // Flattens the offers of all journeys into one list and keeps each journey's key, because a pet
  // arrives with nothing but its `ssrKey` and the journey has to be found from that.
  const offers = journeySsrs.flatMap(({ journeyKey, ssrs }) =>
    ssrs.flatMap(({ passengersAvailability }) => passengersAvailability.map(({ key, value }) => ({ journeyKey, key, ...value }))),
  );
  // If several offers share the key, the last one decides both price and journey.
  const offer = offers.findLast((each) => each.ssrKey === ssrKey);
  const journey = journeyOf(booking, offer?.journeyKey);
  // The guest is looked up on the journey's first segment only, so the bundle reported is the one
  // held there.
  const guest = journey?.segments[0]?.passengerSegment.find(({ value }) => value.passengerKey === offer?.key);
  return {
    ...(journey && journeyFields(journey, booking)),
    item_id: 'pet',
    // The bundle's code, although other items have the bundle's name here.
    item_variant: guest?.value.bundleCode ?? undefined,
    price: offer?.price,
    quantity: 1,
  };
}
