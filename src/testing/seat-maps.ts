import type { SeatMapUnit, SeatMapWithFees } from '../app/core/seats/seat-map';
import { UnitAvailability, UnitType } from '../app/core/seats/unit-codes';

/** Rows of seats with the same price and the same properties. */
interface Rows {
  count: number;
  columns: readonly number[];
  price?: number;
  marks?: readonly string[];
}

interface CabinPlan {
  rows: readonly Rows[];
  exitRow?: number;
  /** The first and the last row next to the wings. */
  wings?: readonly [number, number];
  /** The availability of single seats, by designator; the others are open. */
  availability?: Readonly<Partial<Record<string, UnitAvailability>>>;
  passengerKeys?: readonly string[];
}

const lettersOf = ({ columns, marks }: Rows) => (columns.length === 4 || marks?.includes('BUSINESS') ? 'ACDF' : 'ACDEF');

/** A seat map as the airline sends it, with room for a heading above each part of the cabin. */
export function aSeatMap({ rows, exitRow, wings = [0, 0], availability = {}, passengerKeys = ['guest 0'] }: CabinPlan): SeatMapWithFees {
  const units: SeatMapUnit[] = [];
  let number = 0;
  rows.forEach((part, group) => {
    for (let i = 0; i < part.count; i++) {
      const row = ++number;
      const y = row + group + 1;
      const marks = [
        ...(part.marks ?? []),
        ...(row === exitRow ? ['EXITROW'] : []),
        ...(row >= wings[0] && row <= wings[1] ? ['WING'] : []),
      ];
      const letters = lettersOf(part);
      part.columns.forEach((x, column) => {
        const designator = `${row}${letters.charAt(column)}`;
        const place = column === 0 || column === part.columns.length - 1 ? ['WINDOW'] : column < 3 ? ['AISLE'] : [];
        units.push({
          unitKey: `unit ${designator}`,
          designator,
          availability: availability[designator] ?? UnitAvailability.Open,
          type: UnitType.NormalSeat,
          properties: [...marks, ...place].map((code) => ({ code, value: 'True' })),
          group,
          x,
          y,
        });
      });
      const aisle = Math.round((part.columns[1]! + part.columns[2]!) / 2);
      const label = { type: UnitType.LabelRuler, availability: UnitAvailability.Unknown, text: String(row), x: aisle, y };
      units.push({ ...label, unitKey: `row ${row}`, properties: [], group: -1 });
    }
  });
  const groups = rows.map(({ price = 0 }, group) => ({ key: group, value: { group, fees: [{ serviceCharges: [{ amount: price }] }] } }));
  return {
    seatMap: {
      seatmapReference: 'map',
      departureStation: 'BOS',
      arrivalStation: 'SAN',
      decks: [{ key: 1, value: { compartments: [{ key: 'Y', value: { units } }] } }],
    },
    fees: passengerKeys.map((passengerKey) => ({ key: passengerKey, value: { passengerKey, groups } })),
  };
}
