import { getSeatClassProperties, SeatType } from '../../core/seats/seat-class';
import type { SeatMap, SeatMapUnit } from '../../core/seats/seat-map';
import { UnitType } from '../../core/seats/unit-codes';

/** The name and the column letters above the first row of one kind of seat. */
export interface SectionHeader {
  name: SeatType;
  y: number;
  letters: readonly { x: number; letter: string }[];
}

/** A cabin as it is drawn, in rows and columns. A seat is two columns wide. */
export interface GridLayout {
  /** Seats and row numbers in the order in which they are read. */
  units: readonly SeatMapUnit[];
  /** The last column in which a seat begins. */
  columns: number;
  seatRows: readonly number[];
  exitRows: readonly number[];
  wingRows: readonly number[];
  headers: readonly SectionHeader[];
}

const DRAWN: readonly (UnitType | undefined)[] = [UnitType.NormalSeat, UnitType.Bulkhead, UnitType.LabelRuler];
const SEATS: readonly (UnitType | undefined)[] = [UnitType.NormalSeat, UnitType.LargeSeat];
const SECTIONS = [SeatType.FirstClass, SeatType.ExtraLegroom, SeatType.Standard];

const inOrder = (numbers: readonly number[]) => [...new Set(numbers)].sort((a, b) => a - b);

function sectionOf(unit: SeatMapUnit) {
  const { business, premium } = getSeatClassProperties(unit);
  if (business) return SeatType.FirstClass;
  if (premium) return SeatType.ExtraLegroom;
  return unit.type === UnitType.NormalSeat ? SeatType.Standard : undefined;
}

/** Seats named A and C stand beside the aisle where a row has two on that side. */
function lettersFor(columns: readonly number[], isFirstClass: boolean) {
  const letters = isFirstClass || columns.length === 4 ? 'ACDF' : columns.length === 5 ? 'ACDEF' : 'ABCDEF';
  return columns.map((x, i) => ({ x, letter: letters.charAt(i) }));
}

function headersOf(units: readonly SeatMapUnit[]): SectionHeader[] {
  const columnsOf = (isFirstClass: boolean) =>
    inOrder(
      units.filter((unit) => SEATS.includes(unit.type) && !!getSeatClassProperties(unit).business === isFirstClass).map(({ x }) => x),
    );
  const [firstClass, others] = [lettersFor(columnsOf(true), true), lettersFor(columnsOf(false), false)];
  const starts: { name: SeatType; y: number }[] = [];
  for (const unit of units) {
    const name = sectionOf(unit);
    if (name && name !== starts.at(-1)?.name) starts.push({ name, y: unit.y - 1 });
  }
  return SECTIONS.flatMap((section) => starts.filter(({ name }) => name === section)).map((start) => ({
    ...start,
    letters: start.name === SeatType.FirstClass ? firstClass : others,
  }));
}

/** Lays out the first compartment of the first deck: the airline flies no others. */
export function layOutGrid({ decks }: Pick<SeatMap, 'decks'>): GridLayout {
  const units = [...(decks[0]?.value.compartments[0]?.value.units ?? [])].sort((a, b) => a.y - b.y || a.x - b.x);
  const seats = units.filter(({ type }) => type === UnitType.NormalSeat);
  const rowsWith = (property: string) =>
    inOrder(units.filter(({ properties }) => properties.some(({ code }) => code === property)).map(({ y }) => y));
  return {
    units: units.filter(({ type }) => DRAWN.includes(type)),
    columns: Math.max(0, ...seats.map(({ x }) => x)),
    seatRows: inOrder(seats.map(({ y }) => y)),
    exitRows: rowsWith('EXITROW'),
    wingRows: rowsWith('WING'),
    headers: headersOf(units),
  };
}
