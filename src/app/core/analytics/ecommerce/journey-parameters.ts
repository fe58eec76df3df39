/*
 * Derives the descriptive fields of analytics items from a journey: stations, times, stops,
 * aircraft and flight numbers. The small functions each compute one value, `flightFields` combines
 * them, and `journeyFields` adds the direction, which can only be known from the whole booking.
 * The input types ask for just the parts that are read, so flights on offer fit as well as booked
 * ones.
 */
import { ANALYTICS_TIME_FORMAT } from '../../config/date-formats';
import { getFlightDurationFromJourney } from '../../flight-status/flight-durations';
import type { Booking, Journey, LegInfo, Segment } from '../../model/booking/booking';
import type { TimedLeg } from '../../model/flights/journey-times';
import { formatDateTime } from '../../model/time/station-time';
import type { EcommerceItem } from './ecommerce-item';

type Timed = Pick<Segment, 'designator'>;

type FlownLeg = TimedLeg & { legInfo?: Pick<LegInfo, 'equipmentType'> | null };

/** The parts of a journey that analytics needs, booked or on offer. */
interface Flights extends Timed {
  segments: readonly (Pick<Segment, 'identifier' | 'segmentKey'> & { legs: readonly FlownLeg[] })[];
}

export const analyticsTime = (time: string | null | undefined) => formatDateTime(time, ANALYTICS_TIME_FORMAT);

/** "zuvedidov" is a stop without a change of planes. */
export function getStopType({ segments }: Flights) {
  // More than one segment counts as a layover, even if one of the segments also has several legs.
  if (segments.length > 1) return 'layover';
  return segments.some(({ legs }) => legs.length > 1) ? 'zuvedidov' : 'direct';
}

/**
 * Only a booking with exactly one journey is "one-way". Otherwise the first journey is outbound
 * and every other index is inbound.
 */
export function getJourneyDirection(journeyCount: number, index: number) {
  if (journeyCount === 1) return 'one-way';
  return index === 0 ? 'outbound' : 'inbound';
}

/**
 * Segments first, then legs over all segments: a journey with one segment of two legs and another
 * of one leg gives "2-3".
 */
export const getSegmentLegCount = ({ segments }: Flights) => `${segments.length}-${segments.flatMap(({ legs }) => legs).length}`;

/**
 * One entry for each leg with a known aircraft type, in flying order. Legs without one are
 * skipped, and repeated types stay.
 */
export const getEquipmentTypes = ({ segments }: Flights) =>
  segments.flatMap(({ legs }) => legs.flatMap(({ legInfo }) => legInfo?.equipmentType ?? []));

/**
 * Missing parts become empty text, so "undefined" never gets into the number.
 */
export const getFlightNumber = ({ identifier }: Pick<Segment, 'identifier'>) =>
  `${identifier?.carrierCode ?? ''}${identifier?.identifier ?? ''}`;

export const getFlightNumbers = ({ segments }: Flights) => segments.map(getFlightNumber);

/**
 * Positions count from 1, so the second of three guests is "2 of 3". A key that isn't in the
 * booking gives "0 of 3", because `findIndex` returns -1.
 */
export const formatPassengerPosition = (passengerKey: string, { passengers }: Booking) =>
  `${passengers.findIndex(({ value }) => value.passengerKey === passengerKey) + 1} of ${passengers.length}`;

export const stationsOf = ({ designator }: Timed): EcommerceItem => ({ item_name: designator.origin, item_brand: designator.destination });

export const timesOf = ({ designator }: Timed): EcommerceItem => ({
  item_category3: analyticsTime(designator.departure),
  item_category4: analyticsTime(designator.arrival),
});

/** The fields with which most items describe their journey. */
export const flightFields = (journey: Flights): EcommerceItem => ({
  ...stationsOf(journey),
  item_category: getStopType(journey),
  ...timesOf(journey),
  item_category5: getSegmentLegCount(journey),
  affiliation: getEquipmentTypes(journey).join(', ') || undefined,
  journey_duration: getFlightDurationFromJourney(journey, true),
});

/** Like `flightFields`, with the journey's direction in its booking. */
export const journeyFields = (journey: Journey, { journeys }: Booking): EcommerceItem => ({
  ...flightFields(journey),
  item_category2: getJourneyDirection(
    journeys.length,
    journeys.findIndex(({ journeyKey }) => journeyKey === journey.journeyKey),
  ),
});
