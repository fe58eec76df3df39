import type { PrintLine } from './find-lines';
import type { Plane } from './ink';
import { valueAt } from './ink';

/** The number of characters in each of the two lines. */
export const SIGNS = 44;

/** Where the characters of a line are. They are equally wide, but on a page held at an angle the nearer ones look larger. */
export interface Grid {
  left: number;
  right: number;
  /** How far the middle of the line is from the midpoint of its ends. */
  bend: number;
}

/** The position `index` characters from the left edge of the grid. */
export function positionOf({ left, right, bend }: Grid, index: number) {
  const way = index / SIGNS;
  return left + way * (right - left) + 4 * bend * way * (1 - way);
}

/** Finds the grid with the emptiest gaps, with print in every cell and none outside the first and last one. */
export function findGrid(ink: Plane, line: PrintLine): Grid | undefined {
  const columns = columnsOf(ink, line);
  const extent = extentOf(columns, line.height);
  if (!extent) return undefined;
  const [left, right] = extent;
  const play = (right - left) / SIGNS;
  const coarse = best(columns, { left, right, bend: 0 }, play, 2, 18, 3);
  return best(columns, coarse, 2, 0.5, 2, 1);
}

function best(columns: Float32Array, around: Grid, play: number, step: number, bends: number, bendStep: number) {
  let [found, most] = [around, -Infinity];
  for (let left = around.left - play; left <= around.left + play; left += step) {
    for (let right = around.right - play; right <= around.right + play; right += step) {
      for (let bend = around.bend - bends; bend <= around.bend + bends; bend += bendStep) {
        const grid = { left, right, bend };
        const worth = worthOf(grid, columns);
        if (worth > most) [found, most] = [grid, worth];
      }
    }
  }
  return found;
}

/** The ink in each column along the line, where 0 is blank paper and 1 a strong stroke. */
function columnsOf(ink: Plane, { middle, slope, height }: PrintLine) {
  const columns = new Float32Array(ink.width);
  const half = Math.round(height * 0.45);
  for (let x = 0; x < ink.width; x++) {
    const centre = middle + slope * (x - ink.width / 2);
    for (let y = -half; y <= half; y++) columns[x]! += valueAt(ink, x - slope * y, centre + y);
  }
  const sorted = columns.toSorted();
  const [ground, strong] = [sorted[Math.floor(ink.width * 0.1)]!, sorted[Math.floor(ink.width * 0.9)]!];
  return columns.map((value) => Math.min(1.5, Math.max(0, (value - ground) / (strong - ground || 1))));
}

/** The longest stretch of print without a gap as wide as a character. */
function extentOf(columns: Float32Array, height: number): [number, number] | undefined {
  let longest: [number, number] | undefined;
  let begin = -1;
  let last = -Infinity;
  for (let x = 0; x <= columns.length; x++) {
    if (x < columns.length && columns[x]! > 0.25) {
      if (begin < 0) begin = x;
      last = x;
    } else if (begin >= 0 && (x - last > height || x === columns.length)) {
      if (!longest || last - begin > longest[1] - longest[0]) longest = [begin, last + 1];
      begin = -1;
    }
  }
  return longest && longest[1] - longest[0] > SIGNS * 0.6 * height ? longest : undefined;
}

function worthOf(grid: Grid, columns: Float32Array) {
  const at = (index: number) => columns[Math.round(positionOf(grid, index))] ?? 0;
  let worth = -at(-0.5) - at(-1) - at(SIGNS + 0.5) - at(SIGNS + 1);
  for (let i = 0; i <= SIGNS; i++) {
    worth -= at(i);
    if (i < SIGNS) worth += 0.5 * Math.min(1, at(i + 0.3) + at(i + 0.5) + at(i + 0.7));
  }
  return worth;
}
