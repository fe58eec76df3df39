import { getSeatClassProperties, SeatType } from '../../core/seats/seat-class';
import type { SeatMap, SeatMapUnit } from '../../core/seats/seat-map';
import { UnitType } from '../../core/seats/unit-codes';

/** The heading above rows with the same type of seat: the type's name, and the letters of the columns. */
export interface GridSection {
  name: SeatType;
  y: number;
  letters: readonly { x: number; letter: string }[];
}

/**
 * The rows and columns of a cabin as it is drawn. A seat is two columns wide. All lists are sorted from front to back and from left to
 * right.
 */
export interface GridLayout {
  seats: readonly SeatMapUnit[];
  rowLabels: readonly SeatMapUnit[];
  /** The last column in which a seat begins. */
  columns: number;
  exitRows: readonly number[];
  wingRows: readonly number[];
  sections: readonly GridSection[];
  /** The family section at the back of the cabin, where children sit at the best price. */
  familyRows: { first: number; last: number } | null;
}

const { Bulkhead, LabelRuler, LargeSeat, NormalSeat } = UnitType;
const FAMILY_ROWS = 5;

const inOrder = (numbers: readonly number[]) => [...new Set(numbers)].sort((a, b) => a - b);

function sectionOf(unit: SeatMapUnit) {
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return SeatType.FirstClass;
  if (premium) return SeatType.ExtraLegroom;
  return unit.type === NormalSeat ? SeatType.Standard : undefined;
}

/** If there are only two seats beside the aisle, there is no B, so that the letters for window and aisle are the same on every aircraft. */
function lettersFor(columns: readonly number[], isFirstClass: boolean) {
  const letters = isFirstClass || columns.length === 4 ? 'ACDF' : columns.length === 5 ? 'ACDEF' : 'ABCDEF';
  return columns.map((x, i) => ({ x, letter: letters.charAt(i) }));
}

function findSections(units: readonly SeatMapUnit[]): GridSection[] {
  const seats = units.filter(({ type }) => type === NormalSeat || type === LargeSeat);
  const isFirstClass = (unit: SeatMapUnit) => unit.type === NormalSeat && sectionOf(unit) === SeatType.FirstClass;
  const firstClassLetters = lettersFor(inOrder(seats.filter(isFirstClass).map(({ x }) => x)), true);
  const letters = lettersFor(inOrder(seats.filter((unit) => !isFirstClass(unit)).map(({ x }) => x)), false);
  const sections: GridSection[] = [];
  for (const unit of units) {
    const name = sectionOf(unit);
    if (!name || name === sections.at(-1)?.name) continue;
    sections.push({ name, y: unit.y - 1, letters: name === SeatType.FirstClass ? firstClassLetters : letters });
  }
  return sections;
}

/** Uses only the first compartment of the first deck, because the airline's aircraft have no others. */
export function layOutGrid({ decks }: Pick<SeatMap, 'decks'>): GridLayout {
  const units = [...(decks[0]?.value.compartments[0]?.value.units ?? [])].sort((a, b) => a.y - b.y || a.x - b.x);
  const normalSeats = units.filter(({ type }) => type === NormalSeat);
  const seatRows = inOrder(normalSeats.map(({ y }) => y));
  const rowsWith = (mark: string) =>
    inOrder(units.filter(({ properties }) => properties.some(({ code }) => code === mark)).map(({ y }) => y));
  return {
    seats: units.filter(({ type }) => type === NormalSeat || type === Bulkhead),
    // Leaves out the letters of the columns, which are shown under the name of each section.
    rowLabels: units.filter(({ type, text }) => type === LabelRuler && !!text && !/^[A-G]$/.test(text)),
    columns: Math.max(0, ...normalSeats.map(({ x }) => x)),
    exitRows: rowsWith('EXITROW'),
    wingRows: rowsWith('WING'),
    sections: findSections(units),
    familyRows: seatRows.length ? { first: seatRows.at(-FAMILY_ROWS) ?? seatRows[0]!, last: seatRows.at(-1)! } : null,
  };
}
