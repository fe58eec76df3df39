import { SeatMapKeyCode } from './seat-map-key-code';

const { ARROW_DOWN, ARROW_LEFT, ARROW_RIGHT, ARROW_UP } = SeatMapKeyCode;

/** A seat's position, and whether the keyboard can reach it. */
export interface SeatPlace {
  x: number;
  y: number;
  canFocus: boolean;
}

const ARROWS: readonly string[] = [ARROW_DOWN, ARROW_LEFT, ARROW_RIGHT, ARROW_UP];
export const isArrow = (key: string): key is SeatMapKeyCode => ARROWS.includes(key);

/** All the others, starting after the current one. In reverse order when moving back. */
function othersFrom<T>(all: readonly T[], isHere: (each: T) => boolean, isForward: boolean) {
  const ordered = isForward ? all : [...all].reverse();
  const here = ordered.findIndex(isHere);
  return [...ordered.slice(here + 1), ...ordered.slice(0, Math.max(0, here))];
}

/**
 * The seat that an arrow key leads to: the next free one in the same row or column, wrapping around at the end. The seats must be sorted by
 * row. Every row with a free seat can be reached, even if none of its free seats is in the same column as one in the current row.
 */
export function findNextSeat(key: SeatMapKeyCode, from: Pick<SeatPlace, 'x' | 'y'>, seats: readonly SeatPlace[]): SeatPlace | undefined {
  const isForward = key === ARROW_DOWN || key === ARROW_RIGHT;
  const seatsIn = (y: number) => seats.filter((seat) => seat.y === y);
  if (key === ARROW_LEFT || key === ARROW_RIGHT)
    return othersFrom(seatsIn(from.y), ({ x }) => x === from.x, isForward).find(({ canFocus }) => canFocus);

  const rows = [...new Set(seats.map(({ y }) => y))];
  // First-class seats are offset from the others by half a seat.
  const inColumn = (row: readonly SeatPlace[], x: number) => row.find((seat) => Math.abs(seat.x - x) <= 1 && seat.canFocus);
  const here = seatsIn(from.y).filter(({ canFocus }) => canFocus);
  for (const y of othersFrom(rows, (each) => each === from.y, isForward)) {
    const row = seatsIn(y);
    const next = inColumn(row, from.x);
    if (next) return next;
    if (!here.some(({ x }) => inColumn(row, x))) {
      const [nearest] = row.filter(({ canFocus }) => canFocus).sort((a, b) => Math.abs(a.x - from.x) - Math.abs(b.x - from.x));
      if (nearest) return nearest;
    }
  }
  return undefined;
}
