import { chance } from './seed';

/** A type of cabin: how many rows of each class it has, the seats in a row, and its exits over the wing. */
export interface Aircraft {
  type: string;
  /** Distinguishes variants of one type. */
  suffix: string | null;
  firstClassRows: number;
  legroomRows: number;
  standardRows: number;
  /** Seat letters outside first class. The aisle is between the second and third letters. */
  letters: string;
  /** A row that has seats only on the left of the aisle. */
  halfRow?: number;
  exitRows: readonly number[];
  wingRows: readonly [number, number];
}

const a220 = { type: '223', letters: 'ACDEF', exitRows: [12], wingRows: [9, 17] } as const;

export const A220: Aircraft = { ...a220, suffix: null, firstClassRows: 3, legroomRows: 9, standardRows: 16 };
/** Without first class and without wifi. */
const A220_ALL_ECONOMY: Aircraft = { ...a220, suffix: '140', firstClassRows: 0, legroomRows: 9, standardRows: 19 };
const E190: Aircraft = {
  type: 'E90',
  suffix: null,
  firstClassRows: 0,
  legroomRows: 12,
  standardRows: 15,
  letters: 'ACDF',
  exitRows: [12],
  wingRows: [9, 16],
};
const E195: Aircraft = { ...E190, type: 'E95', legroomRows: 6, halfRow: 6, standardRows: 24, exitRows: [14], wingRows: [11, 18] };

/** Short flights use the small aircraft. One in six of the large ones has no first class. */
export function aircraftFor(miles: number, flightNumber: string): Aircraft {
  if (miles < 500) return E190;
  if (miles < 900 && chance('type', flightNumber) < 0.6) return E195;
  return chance('frame', flightNumber) < 1 / 6 ? A220_ALL_ECONOMY : A220;
}
