import { addAmounts } from '../model/money/amounts';
import type { SeatClass } from './seat-class';
import type { UnitAvailability, UnitType } from './unit-codes';

type Text = string | null;

/** A dictionary from the wire as a list, in the order of its keys. */
export type KeyedList<Key, Value> = { key: Key; value: Value }[];

/** The seats of one leg. */
export interface SeatMap {
  /** Matches the reference on the booking's leg. */
  seatmapReference: string;
  departureStation: string;
  arrivalStation: string;
  decks: KeyedList<number, { compartments: KeyedList<string, { units: SeatMapUnit[] }> }>;
  /** Only the gateway sends the aircraft. */
  equipmentType?: Text;
  equipmentTypeSuffix?: Text;
}

/** A cell of the map, such as a seat, a lavatory or a row number. */
export interface SeatMapUnit {
  /** The key for booking the seat. */
  unitKey: string;
  allowedSsrs?: string[] | null;
  angle?: number | null;
  assignable?: boolean | null;
  availability?: UnitAvailability;
  /** Row and letter. */
  designator?: Text;
  properties: UnitProperty[];
  /** The fee group that determines the seat's price. */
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
  /** The price for the guest who is choosing. */
  price?: number;
  selected?: boolean;
}

export interface UnitProperty {
  /** For example "BUSINESS", "PREMIUM", "AISLE", "WINDOW", "EXITROW" or "WING". */
  code: string;
  value: string;
}

/** A seat map with the prices for each guest. */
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

/** The price of a seat in the group for the guest. Free if there is no fee. */
export function getPassengerGroupFee(seatMap: Pick<SeatMapWithFees, 'fees'>, passengerKey: string, group: number) {
  const fees = getGroupFromSeatMap(seatMap, passengerKey, group);
  return fees ? sumSeatMapGroupFees(fees) : 0;
}
