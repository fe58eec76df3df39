import { getLatestFeeAmount } from '../../core/analytics/ecommerce/latest-fee';
import { isSegmentWithin24Hours } from '../../core/flight-status/check-in-eligibility';
import type { Booking, Journey, Passenger, Segment } from '../../core/model/booking/booking';
import { Flows } from '../../core/model/booking/booking-codes';
import { futureSegmentFilter } from '../../core/model/booking/booking-filters';
import type { Place } from '../../core/model/booking/changed-places';
import { changedPlaces } from '../../core/model/booking/changed-places';
import { FeeCode } from '../../core/model/booking/fee-codes';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { getUnitSeatClass } from '../../core/seats/seat-class';
import type { SeatMapUnit, SeatMapWithFees } from '../../core/seats/seat-map';
import { getPassengerGroupFee, getUnitFromSeatMap } from '../../core/seats/seat-map';
import type { SeatSelection } from '../../core/seats/seat-selection';

/** One flight of the booking, and which changes to its seats are allowed. */
export interface FlightSeats {
  segment: Segment;
  /** Null if the airline has no seat map for this flight. */
  seatMap: SeatMapWithFees | null;
  /** Whether the page shows the flight. */
  canView: boolean;
  canEdit: boolean;
  /** False within 24 hours of departure, when seats can only be added or upgraded. */
  canRemove: boolean;
  /** One for each guest, in the booking's order. */
  bundleCodes: readonly string[];
}

/** The details of a trip that determine which seats can be changed. */
export interface SeatedTrip {
  flow: Flows;
  /** Whether none of the seats are paid for yet. */
  isUnpaid: boolean;
  booking: Booking;
  /** The committed booking; null for a new one. */
  originalBooking: Booking | null;
  /** The status of each journey; null for a new booking. */
  statuses: readonly KnownStatus[] | null;
  /** The journey named in the address. */
  journeyKey?: string;
}

function isViewable({ flow, originalBooking, journeyKey }: SeatedTrip, journey: Journey) {
  if (flow === Flows.ModifyBooking || flow === Flows.CheckIn) return journey.journeyKey === journeyKey;
  // Shows only the new flights of a flight change.
  if (flow === Flows.AdjustJourney) return !originalBooking?.journeys.some((each) => each.journeyKey === journey.journeyKey);
  return true;
}

/** Looks up the seat map by the flight's first leg, even if the plane stops on the way. */
export const findSeatMap = (seatMaps: readonly SeatMapWithFees[], { legs }: Segment) =>
  seatMaps.find(({ seatMap }) => seatMap.seatmapReference === legs[0]?.seatmapReference) ?? null;

/** All flights of the trip in chronological order. */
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

/** The flight and the guest with which a visit begins. */
export interface FirstSeat {
  seatMapIndex: number;
  passengerKey?: string;
}

/**
 * Begins on the flight or the journey in the address, preferably with a seat that has changed, or else with a missing one, because a press
 * would move or replace any other. Of several changed seats, the one that was pressed last comes first. The guest in the address stays there
 * while the traveller chooses seats for others, so a changed seat counts more.
 */
export function firstSeatOf(
  trip: SeatedTrip,
  flights: readonly FlightSeats[],
  { segmentKey, passengerKey }: Partial<Pick<Place, 'segmentKey' | 'passengerKey'>> = {},
  lastPressed: <T extends Place>(places: readonly T[]) => T | undefined = () => undefined,
): FirstSeat {
  const { booking, originalBooking, isUnpaid } = trip;
  const named = booking.journeys.find(({ journeyKey }) => journeyKey === trip.journeyKey)?.segments ?? [];
  const isOpen = ({ canView, canEdit }: FlightSeats) => canView && canEdit;
  const wishes = [
    (flight: FlightSeats) => isOpen(flight) && flight.segment.segmentKey === segmentKey,
    (flight: FlightSeats) => isOpen(flight) && named.some((each) => each.segmentKey === flight.segment.segmentKey),
    isOpen,
    ({ canView }: FlightSeats) => canView,
  ];
  const positions = wishes.map((fits) => flights.flatMap((flight, i) => (fits(flight) ? [i] : []))).find(({ length }) => length) ?? [0];
  const changed = changedPlaces('seats', booking, originalBooking, isUnpaid)
    .map((place) => ({ ...place, seatMapIndex: flights.findIndex(({ segment }) => segment.segmentKey === place.segmentKey) }))
    .filter(({ seatMapIndex }) => positions.includes(seatMapIndex));
  const missing = positions.flatMap((seatMapIndex) =>
    guestsWithoutSeat(flights[seatMapIndex]).map((guest) => ({ seatMapIndex, passengerKey: guest })),
  );
  const isNamed = (seat: FirstSeat) => seat.passengerKey === passengerKey;
  const first = lastPressed(changed) ?? changed.find(isNamed) ?? changed[0] ?? (passengerKey ? missing.find(isNamed) : missing[0]);
  return { seatMapIndex: first?.seatMapIndex ?? positions[0]!, passengerKey: first?.passengerKey ?? passengerKey };
}

/** Nobody is missing a seat on a flight without a seat map. */
const guestsWithoutSeat = (flight: FlightSeats | undefined) =>
  (flight?.seatMap ? flight.segment.passengerSegment : [])
    .filter(({ value }) => !value.seats?.length)
    .map(({ value }) => value.passengerKey);

type SeatedGuest = Pick<Passenger, 'passengerKey' | 'name'>;

/** The seat with this guest's price. It is a copy, so another guest's price can't change it later. */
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
 * The seats that a booking has on these flights, at the prices that it charges: a seat that the airline has moved to a new flight may cost
 * more there today. Leaves out seats that aren't on the map or whose flight is gone.
 */
export function findUnitsAndSetSelectedSeats(
  { journeys, passengers }: Booking,
  flights: readonly FlightSeats[],
  guests: readonly SeatedGuest[],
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
        const price = getLatestFeeAmount(passengers, flightReference, passengerKey, FeeCode.Seat);
        return [{ ...held, flightReference, unit: { ...held.unit, price } }];
      }),
    );
  });
}
