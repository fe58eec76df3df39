import { getLatestFeeAmount } from '../../core/analytics/ecommerce/latest-fee';
import { isSegmentWithin24Hours } from '../../core/flight-status/check-in-eligibility';
import type { Booking, Journey, Passenger, Segment } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { futureSegmentFilter } from '../../core/model/booking/booking-filters';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { getUnitSeatClass } from '../../core/seats/seat-class';
import type { SeatMapUnit, SeatMapWithFees } from '../../core/seats/seat-map';
import { getPassengerGroupFee, getUnitFromSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';

/** One flight of the booking, and what may be done with its seats. */
export interface FlightSeats {
  segment: Segment;
  /** Null when the airline has none for this flight. */
  seatMap: SeatMapWithFees | null;
  /** Whether the flight takes part in this visit. */
  canView: boolean;
  canEdit: boolean;
  /** Not within a day of the departure: then seats may only be added or bettered. */
  canRemove: boolean;
  /** Of each guest, in the booking's order. */
  bundleCodes: readonly string[];
}

/** The trip as far as it decides which seats may change. */
export interface SeatedTrip {
  flow: Flows;
  booking: Booking;
  /** As the airline has it for good; null for a new booking. */
  originalBooking: Booking | null;
  /** How each journey stands; none for a new booking. */
  statuses: readonly KnownStatus[] | null;
  /** The journey that the address names. */
  journeyKey?: string;
}

function isViewable({ flow, originalBooking, journeyKey }: SeatedTrip, journey: Journey) {
  if (flow === Flows.ModifyBooking || flow === Flows.CheckIn) return journey.journeyKey === journeyKey;
  // Flights that were there before are not being changed.
  if (flow === Flows.AdjustJourney) return !originalBooking?.journeys.some((each) => each.journeyKey === journey.journeyKey);
  return true;
}

/** A flight's map is the one of its first leg, wherever the plane stops on the way. */
export const findSeatMap = (seatMaps: readonly SeatMapWithFees[], { legs }: Segment) =>
  seatMaps.find(({ seatMap }) => seatMap.seatmapReference === legs[0]?.seatmapReference) ?? null;

/** All flights of the trip, in travel order. */
export function buildFlights(trip: SeatedTrip, seatMaps: readonly SeatMapWithFees[]): FlightSeats[] {
  return trip.booking.journeys.flatMap((journey, i) => {
    const status = trip.statuses?.[i];
    const canView = isViewable(trip, journey);
    const canEditJourney = !trip.statuses || getEditJourneyInfo(journey, status).canEdit;
    const guestsAboard = journey.segments[0]?.passengerSegment ?? [];
    const bundleCodes = trip.booking.passengers.map(
      (guest) => guestsAboard.find(({ value }) => value.passengerKey === guest.value.passengerKey)?.value.bundleCode ?? '',
    );
    return journey.segments.map((segment) => ({
      segment,
      seatMap: findSeatMap(seatMaps, segment),
      canView,
      canEdit: canEditJourney || futureSegmentFilter(segment, status, true),
      canRemove: !trip.statuses || !isSegmentWithin24Hours(segment, status),
      bundleCodes,
    }));
  });
}

type SeatedGuest = Pick<Passenger, 'passengerKey' | 'name'>;

/** The seat as this guest's own: what another guest pays for it later doesn't reach it. */
export function selectionOf(
  flights: readonly FlightSeats[],
  seatMapIndex: number,
  { passengerKey, name }: SeatedGuest,
  unit: SeatMapUnit,
): SeatSelection {
  const { segment, seatMap } = flights[seatMapIndex]!;
  const { seatmapReference, departureStation, arrivalStation } = seatMap!.seatMap;
  const price = getPassengerGroupFee(seatMap!, passengerKey, unit.group);
  return {
    passengerKey,
    name,
    segmentKey: segment.segmentKey,
    seatMapIndex,
    seatmapReference,
    departureStation,
    arrivalStation,
    unit: { ...structuredClone(unit), seatClass: getUnitSeatClass(unit), price },
  };
}

/**
 * The seats that a booking holds on these flights, at today's prices; of the booking that was paid for, at the prices paid. A seat that
 * the map doesn't know is left out, and so is one on a flight that is gone.
 */
export function findUnitsAndSetSelectedSeats(
  { journeys, passengers }: Booking,
  flights: readonly FlightSeats[],
  guests: readonly SeatedGuest[],
  isPurchased = false,
): SeatSelection[] {
  const segments = journeys.flatMap((journey) => journey.segments);
  return segments.flatMap(({ segmentKey, flightReference, passengerSegment }) => {
    const index = flights.findIndex(({ segment }) => segment.segmentKey === segmentKey);
    const seatMap = flights[index]?.seatMap;
    if (!seatMap) return [];
    return passengerSegment.flatMap(({ value: { passengerKey, seats } }) =>
      (seats ?? []).flatMap(({ unitKey }) => {
        const unit = getUnitFromSeatMap(seatMap, unitKey);
        if (!unit) return [];
        const guest = guests.find((each) => each.passengerKey === passengerKey) ?? { passengerKey };
        const held = selectionOf(flights, index, guest, unit);
        if (!isPurchased) return [held];
        const price = getLatestFeeAmount(passengers, flightReference, passengerKey, FeeCode.Seat);
        return [{ ...held, flightReference, unit: { ...held.unit, price } }];
      }),
    );
  });
}
