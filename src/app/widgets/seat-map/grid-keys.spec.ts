/*
 * Checks where the arrow keys lead in a small cabin whose first row is offset from the others.
 * Seats are named by designator, and a callback decides which of them are free.
 */
import { aSeatMap } from '../../../testing/seat-maps';
import { findNextSeat } from './grid-keys';
import { layOutGrid } from './grid-layout';
import { SeatMapKeyCode } from './seat-map-key-code';

const { ARROW_DOWN: down, ARROW_LEFT: left, ARROW_RIGHT: right, ARROW_UP: up } = SeatMapKeyCode;

// Row 1 is first class; the others have five seats.
const { seats } = layOutGrid(
  aSeatMap({
    rows: [
      { count: 1, columns: [1, 4, 8, 11], marks: ['BUSINESS'] },
      { count: 5, columns: [1, 3, 7, 9, 11] },
    ],
  }).seatMap,
);
const cabin = (isFree: (designator: string) => boolean) =>
  seats.map(({ x, y, designator }) => ({ x, y, designator: designator!, canFocus: isFree(designator!) }));
type Places = ReturnType<typeof cabin>;

/**
 * Finds the result by identity, which works because findNextSeat returns one of the objects it was
 * given.
 */
function press(key: SeatMapKeyCode, from: string, places: Places) {
  const next = findNextSeat(
    key,
    places.find(({ designator }) => designator === from)!,
    places,
  );
  return places.find((place) => place === next)?.designator;
}

// Going up from 2E at column 9 leads to 1D at column 8, as a difference of one still counts as the
// same column.
it.each([
  [right, '2A', '2C'],
  [right, '2C', '2E'],
  [right, '2F', '2A'],
  [left, '1A', '1F'],
  [down, '2A', '4A'],
  [down, '6F', '1F'],
  [up, '1C', '6C'],
  [down, '1C', '2C'],
  [up, '2E', '1D'],
])('%s moves from %s to %s', (key, from, to) => {
  // Covers occupied seats, wrapping around at the ends, and columns that aren't in line.
  const places = cabin((designator) => designator !== '2D' && designator !== '3A');
  expect(press(key, from, places)).toBe(to);
});

it.each([['1A 3C 5F'], ['2A 2F 4C 6A 6F'], ['1D 2A 3F 3A 4E 5C'], ['4D']])('reaches each of the last free seats: %s', (free) => {
  const places = cabin((designator) => free.split(' ').includes(designator));
  const reached = new Set([free.split(' ')[0]!]);
  // A Set also visits entries added during the loop, so this follows the arrows from the first
  // free seat until nothing new turns up. A key without a target adds the same seat again, which
  // changes nothing.
  for (const seat of reached) for (const key of [up, down, left, right]) reached.add(press(key, seat, places) ?? seat);
  expect([...reached].sort()).toEqual(free.split(' ').sort());
});
