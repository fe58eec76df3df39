import type { SeatMapUnit } from './seat-map';

/** A guest's seat on one seat map, held or chosen. */
export interface SeatSelection {
  passengerKey: string;
  segmentKey: string;
  seatmapReference: string;
  departureStation: string;
  arrivalStation: string;
  unit: SeatMapUnit;
}

/** The service that a guest needs for a dearer seat on one seat map. */
export interface SeatSsrOffer {
  passengerKey: string;
  ssrKey: string;
  ssrCode: string;
  /** Spelled otherwise than in a selection, and meaning the same. */
  seatMapReference: string;
}

/** Whether both lists hold the same seats for the same guests, in the same order. */
export const noSeatChange = (before: readonly SeatSelection[], now: readonly SeatSelection[]) =>
  before.length === now.length &&
  before.every(({ unit, seatmapReference, passengerKey }, i) => {
    const other = now[i]!;
    return unit.unitKey === other.unit.unitKey && seatmapReference === other.seatmapReference && passengerKey === other.passengerKey;
  });
