import type { KeyedList, PassengerSeatFees, SeatFeeGroup, SeatMap, SeatMapUnit, SeatMapWithFees } from './seat-map';
import { UNIT_AVAILABILITY_BY_NUMBER, UNIT_TYPE_BY_NUMBER } from './unit-codes';

type Dictionary<T> = Record<string, T>;

/** A seat map as the gateway sends it, with dictionaries instead of lists and numbers instead of names. */
export interface GatewaySeatMap {
  seatMap: Omit<SeatMap, 'decks'> & { decks: Dictionary<{ compartments: Dictionary<{ units: GatewayUnit[] }> }> };
  fees: Dictionary<Omit<PassengerSeatFees, 'groups'> & { groups: Dictionary<SeatFeeGroup> }>;
}

type GatewayUnit = Omit<SeatMapUnit, 'availability' | 'type'> & { availability: number; type: number };

const listOf = <T, Key, Value>(dictionary: Dictionary<T>, keyOf: (key: string) => Key, read: (value: T) => Value): KeyedList<Key, Value> =>
  Object.entries(dictionary).map(([key, value]) => ({ key: keyOf(key), value: read(value) }));

const readUnit = (unit: GatewayUnit): SeatMapUnit => ({
  ...unit,
  availability: UNIT_AVAILABILITY_BY_NUMBER[unit.availability],
  type: UNIT_TYPE_BY_NUMBER[unit.type],
});

/** Converts the gateway's seat map to the reservation system's form. */
export const readGatewaySeatMap = ({ seatMap, fees, ...others }: GatewaySeatMap): SeatMapWithFees => ({
  ...others,
  seatMap: {
    ...seatMap,
    decks: listOf(seatMap.decks, Number, (deck) => ({
      ...deck,
      compartments: listOf(deck.compartments, String, (compartment) => ({ ...compartment, units: compartment.units.map(readUnit) })),
    })),
  },
  fees: listOf(fees, String, (ofGuest) => ({ ...ofGuest, groups: listOf(ofGuest.groups, Number, (group) => group) })),
});
