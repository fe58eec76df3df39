import type { Booking, Passenger, Segment } from '../model/booking/booking';
import { isSeatFeeCode } from '../model/booking/fee-code-groups';
import { roundAmount } from '../model/money/amounts';
import { sumServiceCharges } from '../model/money/service-charges';
import type { SeatType } from './seat-class';
import { seatTypeFromSsrs } from './seat-class';

/** A guest's seat on a flight. Without a seat, type and designator are empty. */
export interface SeatSummary {
  price: number;
  unitType: SeatType | '';
  unitDesignator: string;
}

/** By journey key, passenger key and flight reference. */
export type SeatsByJourney = Partial<Record<string, Partial<Record<string, Partial<Record<string, SeatSummary>>>>>>;

export const buildSeatsByJourney = ({ journeys, passengers }: Booking): SeatsByJourney =>
  Object.fromEntries(
    journeys.map(({ journeyKey, segments }) => [
      journeyKey,
      Object.fromEntries(passengers.map(({ value }) => [value.passengerKey, seatsOf(value, segments)])),
    ]),
  );

function seatsOf({ passengerKey, fees }: Passenger, segments: readonly Segment[]): Partial<Record<string, SeatSummary>> {
  return Object.fromEntries(
    segments.flatMap(({ flightReference, passengerSegment }) => {
      const aboard = passengerSegment.find(({ value }) => value.passengerKey === passengerKey)?.value;
      if (!aboard || !flightReference) return [];
      // A later fee replaces an earlier one.
      const fee = fees?.findLast((each) => isSeatFeeCode(each.code) && each.flightReference === flightReference);
      const price = roundAmount(sumServiceCharges(fee?.serviceCharges));
      const [seat] = aboard.seats ?? [];
      const unitType = seat ? seatTypeFromSsrs(aboard.ssrs) : ('' as const);
      return [[flightReference, { price, unitType, unitDesignator: seat?.unitDesignator ?? '' }]];
    }),
  );
}
