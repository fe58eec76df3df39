import type { PersonName } from '../model/booking/booking';
import type { SeatMapUnit } from './seat-map';

/** A guest's seat on one flight, held or chosen. */
export interface SeatSelection {
  passengerKey: string;
  name?: PersonName | null;
  segmentKey: string;
  /** The position of the flight among all flights of the booking. */
  seatMapIndex: number;
  /** Of a seat that was paid for. */
  flightReference?: string | null;
  seatmapReference: string;
  departureStation: string;
  arrivalStation: string;
  /** The guest's own copy, with `price` and `seatClass`; the map's units carry no marks. */
  unit: SeatMapUnit;
}

/** A press on a seat, for the guest who is choosing. */
export type SeatTap = Omit<SeatSelection, 'segmentKey' | 'seatMapIndex' | 'flightReference'>;

/** The service that a guest needs for a dearer seat on one seat map. */
export interface SeatSsrOffer {
  passengerKey: string;
  ssrKey: string;
  ssrCode: string;
  /** Spelled otherwise than in a selection, and meaning the same. */
  seatMapReference: string;
}

/** Whether the guest sits there already. Two flights with the same aircraft may name their seats alike. */
export const isSameSeat = (a: SeatSelection, b: SeatSelection) =>
  a.unit.unitKey === b.unit.unitKey && a.segmentKey === b.segmentKey && a.passengerKey === b.passengerKey;

/** Whether both lists hold the same seats for the same guests, in the same order. */
export const noSeatChange = (before: readonly SeatSelection[], now: readonly SeatSelection[]) =>
  before.length === now.length &&
  before.every(({ unit, seatmapReference, passengerKey }, i) => {
    const other = now[i]!;
    return unit.unitKey === other.unit.unitKey && seatmapReference === other.seatmapReference && passengerKey === other.passengerKey;
  });
