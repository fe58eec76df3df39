import { addAmounts } from '../model/money/amounts';
import type { SeatClass } from './seat-class';
import type { UnitAvailability, UnitType } from './unit-codes';

type Text = string | null;

/** What was a dictionary on the wire, in the order in which its keys came. */
export type KeyedList<Key, Value> = { key: Key; value: Value }[];

/** The seats of one leg. */
export interface SeatMap {
  /** As the booking's leg names it. */
  seatmapReference: string;
  departureStation: string;
  arrivalStation: string;
  decks: KeyedList<number, { compartments: KeyedList<string, { units: SeatMapUnit[] }> }>;
  /** Only the gateway tells the aircraft. */
  equipmentType?: Text;
  equipmentTypeSuffix?: Text;
}

/** A cell of the map: a seat, a lavatory, the number of a row and so on. */
export interface SeatMapUnit {
  /** Under which the seat is booked. */
  unitKey: string;
  allowedSsrs?: string[] | null;
  angle?: number | null;
  assignable?: boolean | null;
  availability?: UnitAvailability;
  /** Row and letter. */
  designator?: Text;
  properties: UnitProperty[];
  /** The fee group that tells its price. */
  group: number;
  text?: Text;
  type?: UnitType;
  width?: number | null;
  /** Column and row in the drawing. */
  x: number;
  y: number;
  zone?: number | null;

  // Set while seats are being chosen
  seatClass?: SeatClass | '';
  /** For the guest who is choosing. */
  price?: number;
  selected?: boolean;
}

export interface UnitProperty {
  /** Such as "BUSINESS", "PREMIUM", "AISLE", "WINDOW", "EXITROW" and "WING". */
  code: string;
  value: string;
}

/** A seat map with what its seats cost each guest. */
export interface SeatMapWithFees {
  seatMap: SeatMap;
  /** By passenger key. */
  fees: KeyedList<string, PassengerSeatFees>;
}

export interface PassengerSeatFees {
  passengerKey: string;
  groups: KeyedList<number, SeatFeeGroup>;
}

export interface SeatFeeGroup {
  group: number;
  fees: { serviceCharges: { amount: number }[] }[];
}

export const unitsOfSeatMap = ({ decks }: SeatMap): SeatMapUnit[] =>
  decks.flatMap(({ value }) => value.compartments.flatMap((compartment) => compartment.value.units));

export const getUnitFromSeatMap = ({ seatMap }: Pick<SeatMapWithFees, 'seatMap'>, unitKey: string) =>
  unitsOfSeatMap(seatMap).find((unit) => unit.unitKey === unitKey) ?? null;

export const getGroupFromSeatMap = ({ fees }: Pick<SeatMapWithFees, 'fees'>, passengerKey: string, group: number) =>
  fees.find(({ value }) => value.passengerKey === passengerKey)?.value.groups.find(({ value }) => value.group === group)?.value;

export const sumSeatMapGroupFees = ({ fees }: Pick<SeatFeeGroup, 'fees'>) =>
  addAmounts(...fees.flatMap(({ serviceCharges }) => serviceCharges.map(({ amount }) => amount)));

/** What a seat of the group costs the guest; without a fee it is free. */
export function getPassengerGroupFee(seatMap: Pick<SeatMapWithFees, 'fees'>, passengerKey: string, group: number) {
  const fees = getGroupFromSeatMap(seatMap, passengerKey, group);
  return fees ? sumSeatMapGroupFees(fees) : 0;
}
