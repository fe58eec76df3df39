import type { Aircraft } from './aircraft';
import { chance } from './seed';
import type { Leg } from './timetable';
import { planeOf } from './timetable';

export type SeatClass = 'first' | 'legroom' | 'standard';

/** A seat and its position in the drawing of the cabin. */
export interface Seat {
  designator: string;
  class: SeatClass;
  x: number;
  y: number;
  isWindow: boolean;
  isAisle: boolean;
  isExitRow: boolean;
  isOverWing: boolean;
}

/** A row number, which is shown in the aisle. */
export interface RowLabel {
  text: string;
  x: number;
  y: number;
}

export interface Cabin {
  seats: readonly Seat[];
  labels: readonly RowLabel[];
}

// A seat is two columns wide, and the aisle is between the second and third letters.
const firstClass = { letters: 'ACDF', columns: [1, 4, 8, 11], aisle: 6 };
const economy = { columns: [1, 3, 7, 9, 11], aisle: 5 };

function drawCabin(aircraft: Aircraft): Cabin {
  const seats: Seat[] = [];
  const labels: RowLabel[] = [];
  const classes = [
    ['first', aircraft.firstClassRows],
    ['legroom', aircraft.legroomRows],
    ['standard', aircraft.standardRows],
  ] as const;
  let row = 0;
  let y = 0;
  for (const [seatClass, rows] of classes) {
    if (!rows) continue;
    y += 1; // The name of the class is above its first row.
    const { letters, columns, aisle } = seatClass === 'first' ? firstClass : { letters: aircraft.letters, ...economy };
    for (let i = 0; i < rows; i++) {
      row += 1;
      y += 1;
      labels.push({ text: String(row), x: aisle, y });
      [...letters].slice(0, row === aircraft.halfRow ? 2 : undefined).forEach((letter, column) =>
        seats.push({
          designator: `${row}${letter}`,
          class: seatClass,
          x: columns[column]!,
          y,
          isWindow: column === 0 || column === letters.length - 1,
          isAisle: column === 1 || column === 2,
          isExitRow: aircraft.exitRows.includes(row),
          isOverWing: row >= aircraft.wingRows[0] && row <= aircraft.wingRows[1],
        }),
      );
    }
  }
  return { seats, labels };
}

const cabins = new Map<Aircraft, Cabin>();

export function cabinOf(aircraft: Aircraft): Cabin {
  const known = cabins.get(aircraft);
  if (known) return known;
  const cabin = drawCabin(aircraft);
  cabins.set(aircraft, cabin);
  return cabin;
}

/** Whether one of the airline's other guests, who have no booking here, has the seat. Even the fullest planes have room for a family. */
export const isTaken = (leg: Leg, designator: string) =>
  chance('seat', planeOf(leg), designator) < 0.15 + 0.6 * chance('full', planeOf(leg));

const openSeats = new Map<string, Record<SeatClass, number>>();

/** How many seats of each class are free on a leg, without the bookings made here. */
export function openSeatsOn(leg: Leg): Record<SeatClass, number> {
  const known = openSeats.get(leg.key);
  if (known) return known;
  const count = { first: 0, legroom: 0, standard: 0 };
  for (const seat of cabinOf(leg.flight.aircraft).seats) if (!isTaken(leg, seat.designator)) count[seat.class] += 1;
  if (openSeats.size > 20_000) openSeats.clear();
  openSeats.set(leg.key, count);
  return count;
}
