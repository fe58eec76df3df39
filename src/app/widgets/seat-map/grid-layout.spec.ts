/*
 * Checks the grid that layOutGrid builds from a seat map: section headings, column letters, row
 * labels, and the lines with exits, wings and family rows. The positions are grid lines, not row
 * numbers, because each heading takes up a line of its own.
 */
import { aSeatMap } from '../../../testing/seat-maps';
import { SeatType } from '../../core/seats/seat-class';
import { layOutGrid } from './grid-layout';

const firstClass = { columns: [1, 4, 8, 11], marks: ['BUSINESS'] };
const legroom = { columns: [1, 3, 7, 9, 11], marks: ['PREMIUM'] };
const standard = { columns: [1, 3, 7, 9, 11] };

it('gives each section of the cabin a heading, and finds exits, wings and family rows', () => {
  const rows = [
    { count: 2, ...firstClass },
    { count: 3, ...legroom },
    { count: 4, ...standard },
  ];
  const { sections, ...layout } = layOutGrid(aSeatMap({ rows, exitRow: 5, wings: [4, 6] }).seatMap);
  expect(sections.map(({ name, y, letters }) => [name, y, letters.map(({ x, letter }) => `${x}${letter}`).join(' ')])).toEqual([
    [SeatType.FirstClass, 1, '1A 4C 8D 11F'],
    [SeatType.ExtraLegroom, 4, '1A 3C 7D 9E 11F'],
    [SeatType.Standard, 8, '1A 3C 7D 9E 11F'],
  ]);
  expect(layout).toMatchObject({ columns: 11, exitRows: [7], wingRows: [6, 7, 9], familyRows: { first: 7, last: 12 } });
  expect(layout.rowLabels.map(({ text }) => text)).toEqual(['1', '2', '3', '4', '5', '6', '7', '8', '9']);
});

it.each([
  [[1, 3, 7, 9], 'ACDF'],
  [[1, 3, 7], 'ABC'],
  [[1, 3, 5, 9, 11, 13], 'ABCDEF'],
])('labels the columns %j with the letters %s', (columns, letters) => {
  const [section] = layOutGrid(aSeatMap({ rows: [{ count: 1, columns }] }).seatMap).sections;
  expect(section!.letters.map(({ letter }) => letter).join('')).toBe(letters);
});

it('repeats a heading if the same type of seat follows later, and sorts the rows from front to back', () => {
  const rows = [legroom, standard, legroom].map((part) => ({ count: 1, ...part }));
  const { seatMap } = aSeatMap({ rows });
  // Puts the units in the wrong order, so the expected result depends on sorting.
  seatMap.decks[0]!.value.compartments[0]!.value.units.reverse();
  const { sections, seats } = layOutGrid(seatMap);
  expect(sections.map(({ name, y }) => [name, y])).toEqual([
    [SeatType.ExtraLegroom, 1],
    [SeatType.Standard, 3],
    [SeatType.ExtraLegroom, 5],
  ]);
  // The sixth seat is 2A, which shows that a row is finished from left to right before the next
  // one starts.
  expect(seats.slice(0, 6).map(({ designator }) => designator)).toEqual(['1A', '1C', '1D', '1E', '1F', '2A']);
});

it('returns an empty layout for a cabin without seats', () => {
  expect(layOutGrid({ decks: [] })).toMatchObject({ columns: 0, seats: [], sections: [], familyRows: null });
});
