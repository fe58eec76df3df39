import type { PersonName } from '../model/booking/booking';
import type { SeatMapUnit } from './seat-map';

/** A guest's seat on one flight, held or chosen. */
export interface SeatSelection {
  passengerKey: string;
  name?: PersonName | null;
  segmentKey: string;
  /** The flight's position among all flights of the booking. */
  seatMapIndex: number;
  /** Set for a seat that was paid for. */
  flightReference?: string | null;
  seatmapReference: string;
  departureStation: string;
  arrivalStation: string;
  /** The guest's own copy with `price` and `seatClass`, which the units of the map don't have. */
  unit: SeatMapUnit;
}

/** A tap on a seat, for the guest who is choosing. */
export type SeatTap = Omit<SeatSelection, 'segmentKey' | 'seatMapIndex' | 'flightReference'>;

/** The service that a guest needs for a more expensive seat on one seat map. */
export interface SeatSsrOffer {
  passengerKey: string;
  ssrKey: string;
  ssrCode: string;
  /** The same as `seatmapReference` in a selection, despite the spelling. */
  seatMapReference: string;
}

/** Whether both are the same guest's seat on the same flight. Two flights with the same aircraft may use the same seat keys. */
export const isSameSeat = (a: SeatSelection, b: SeatSelection) =>
  a.unit.unitKey === b.unit.unitKey && a.segmentKey === b.segmentKey && a.passengerKey === b.passengerKey;

/** Whether both lists contain the same seats for the same guests, in the same order. */
export const noSeatChange = (before: readonly SeatSelection[], now: readonly SeatSelection[]) =>
  before.length === now.length &&
  before.every(({ unit, seatmapReference, passengerKey }, i) => {
    const other = now[i]!;
    return unit.unitKey === other.unit.unitKey && seatmapReference === other.seatmapReference && passengerKey === other.passengerKey;
  });
