import { readGatewaySeatMap } from './gateway-seat-maps';
import { getUnitSeatClass, getUnitSeatSpot, getUnitSeatType } from './seat-class';
import type { SeatMapUnit } from './seat-map';
import { getPassengerGroupFee, getUnitFromSeatMap } from './seat-map';
import { UNIT_AVAILABILITY_BY_NUMBER, UNIT_TYPE_BY_NUMBER, UnitType } from './unit-codes';

const aUnit = (codes: string[], type = UnitType.NormalSeat): SeatMapUnit => ({
  unitKey: '1A',
  properties: codes.map((code) => ({ code, value: 'True' })),
  group: 1,
  type,
  x: 1,
  y: 1,
});

it("maps the gateway's numbers to names by their position", () => {
  expect(UNIT_AVAILABILITY_BY_NUMBER.join(' ')).toBe(
    'Unknown Reserved Blocked HeldForAnotherSession HeldForThisSession Open Missing CheckedIn FleetBlocked Restricted Broken ' +
      'ReservedForPnr SoftBlocked Unavailable',
  );
  expect(UNIT_TYPE_BY_NUMBER.map((type) => type ?? '-').join(' ')).toBe(
    'None NormalSeat LargeSeat Couchette Compartment Table Wall Window Door Stairs Wing - Other Bulkhead BedOneOfThree BedTwoOfThree ' +
      'BedThreeOfThree BedOneOfTwo BedTwoOfTwo Bed Exit LabelRuler GenericUnitResizableArea Lavatory ' +
      'LavatoryWithHandicappedFacilities Luggage MovableCompartmentDivider Bar Closet Galley MovieScreen Storage',
  );
});

it("turns the gateway's dictionaries into lists, and adds up a guest's price for a seat", () => {
  const unit = { ...aUnit([]), availability: 5, type: 11 };
  const seatMap = readGatewaySeatMap({
    seatMap: {
      seatmapReference: 'M1',
      departureStation: 'DEN',
      arrivalStation: 'TPA',
      equipmentType: '223',
      decks: { 1: { compartments: { Y: { units: [unit] } } } },
    },
    fees: {
      ann: {
        passengerKey: 'ann',
        groups: { 2: { group: 2, fees: [{ serviceCharges: [{ amount: 19.1 }, { amount: 1.2 }] }, { serviceCharges: [{ amount: -5 }] }] } },
      },
    },
  });
  expect(seatMap.seatMap.equipmentType).toBe('223');
  expect(seatMap.seatMap.decks[0]).toMatchObject({ key: 1, value: { compartments: [{ key: 'Y' }] } });
  expect(getUnitFromSeatMap(seatMap, '1A')).toEqual({ ...unit, availability: 'Open', type: undefined });
  expect(getPassengerGroupFee(seatMap, 'ann', 2)).toBe(15.3);
  expect(getPassengerGroupFee(seatMap, 'bo', 2)).toBe(0);
});

it.each([
  [['BUSINESS', 'PREMIUM', 'WINDOW'], 'Tavro Velmar', 'business-class', 'WINDOW', 'W'],
  [['PREMIUM', 'AISLE'], 'Extra Legroom', 'premium-economy', 'AISLE', 'A'],
  [['EXITROW'], 'Standard', 'economy', 'Middle', 'M'],
])('recognises a seat with %j as %s', (codes, type, seatClass, spot, short) => {
  const unit = aUnit(codes);
  expect([getUnitSeatType(unit), getUnitSeatClass(unit)]).toEqual([type, seatClass]);
  expect([getUnitSeatSpot(unit), getUnitSeatSpot(unit, true)]).toEqual([spot, short]);
  expect(getUnitSeatClass(aUnit(codes, UnitType.LargeSeat))).toBe('');
});
