import type { Plane } from './ink';
import { softened } from './ink';

/** A line of print: the height of its middle at the picture's centre, its slope, and how tall it is. */
export interface PrintLine {
  middle: number;
  slope: number;
  height: number;
}

/** The places where a dark stroke begins, from left to right. */
interface Edges {
  readonly x: Int16Array;
  readonly y: Int16Array;
  readonly width: number;
  readonly height: number;
}

const STEEPEST = 0.16;
const SECTIONS = 32;
/** The lines are in the lower part of the picture. On a page held at an angle, the print above them may have another slope. */
const FOOT = 0.5;

/** Finds the two machine-readable lines at the foot of a data page, the only print that spans most of its width. */
export function findLines(ink: Plane): [PrintLine, PrintLine] | undefined {
  const edges = edgesOf(softened(ink));
  const slope = steepestChange(edges, 0, STEEPEST, 0.01);
  const fine = steepestChange(edges, slope, 0.008, 0.002);
  const runs = fullRows(edges, fine);
  let best: [PrintLine, PrintLine] | undefined;
  let weight = 0;
  for (const [i, upper] of runs.entries()) {
    for (const lower of runs.slice(i + 1)) {
      const [height, apart] = [(upper.height + lower.height) / 2, lower.middle - upper.middle];
      const isPair = apart > 1.7 * height && apart < 4 * height && Math.abs(upper.height - lower.height) < 0.45 * height;
      if (!isPair || upper.weight + lower.weight <= weight) continue;
      weight = upper.weight + lower.weight;
      best = [levelled(edges, upper, fine), levelled(edges, lower, fine)];
    }
  }
  return best;
}

function edgesOf({ width, height, values }: Plane): Edges {
  const dark = darkLimit(values);
  const [x, y]: [number[], number[]] = [[], []];
  for (let row = Math.floor(height * FOOT); row < height; row++) {
    for (let column = 2; column < width; column++) {
      const at = row * width + column;
      if (values[at]! >= dark && values[at - 1]! < dark) {
        x.push(column);
        y.push(row);
      }
    }
  }
  return { x: Int16Array.from(x), y: Int16Array.from(y), width, height };
}

/** Half as dark as the picture's darkest points. */
function darkLimit(values: Float32Array) {
  const counts = new Uint32Array(101);
  for (let i = 0; i < values.length; i += 7) counts[Math.min(100, Math.floor(values[i]! * 100))]!++;
  let [level, above] = [100, 0];
  while (level > 0 && above < values.length / 7 / 80) above += counts[level--]!;
  return Math.min(0.3, Math.max(0.05, level / 200));
}

function rowsAlong({ x, y, width, height }: Edges, slope: number, from = 0, to = height) {
  const rows = new Float32Array(height);
  for (let i = 0; i < x.length; i++) {
    const row = Math.round(y[i]! - slope * (x[i]! - width / 2));
    if (row >= from && row < to) rows[row]!++;
  }
  return rows;
}

/** The slope that best separates rows with print from rows without. */
function steepestChange(edges: Edges, around: number, reach: number, step: number, from?: number, to?: number) {
  let [best, most] = [around, 0];
  for (let slope = around - reach; slope <= around + reach + step / 2; slope += step) {
    const rows = rowsAlong(edges, slope, from, to);
    let change = 0;
    for (let i = 2; i < rows.length; i++) change += (rows[i]! - rows[i - 2]!) ** 2;
    if (change > most) [best, most] = [slope, change];
  }
  return best;
}

/** Runs of rows with print across much of the width. */
function fullRows(edges: Edges, slope: number) {
  const { x, y, width, height } = edges;
  const seen = new Uint8Array(height * SECTIONS);
  for (let i = 0; i < x.length; i++) {
    const row = Math.round(y[i]! - slope * (x[i]! - width / 2));
    if (row >= 0 && row < height) seen[row * SECTIONS + Math.floor((x[i]! / width) * SECTIONS)] = 1;
  }
  const full = Array.from({ length: height }, (_, row) => seen.subarray(row * SECTIONS, (row + 1) * SECTIONS).reduce((a, b) => a + b, 0));
  const runs: (PrintLine & { weight: number })[] = [];
  const limit = SECTIONS * 0.45;
  for (let row = 0; row < height; row++) {
    const begin = row;
    let weight = 0;
    // A single faint row doesn't end a line.
    while (row < height && (full[row]! >= limit || (full[row + 1] ?? 0) >= limit)) weight += full[row++]!;
    const run = row - begin;
    if (run >= 8 && run <= 60) runs.push({ middle: (begin + row - 1) / 2, slope, height: run, weight });
  }
  return runs;
}

/** The lines of a page held at an angle aren't quite parallel, so each has a slope of its own. */
function levelled(edges: Edges, { middle, height }: PrintLine, slope: number): PrintLine {
  const [from, to] = [Math.floor(middle - height), Math.ceil(middle + height)];
  const own = steepestChange(edges, steepestChange(edges, slope, 0.03, 0.005, from, to), 0.004, 0.001, from, to);
  const rows = rowsAlong(edges, own, from, to);
  const most = Math.max(...rows);
  const inside = [...rows.keys()].filter((row) => rows[row]! > most * 0.35);
  const [top, bottom] = [inside[0]!, inside.at(-1)!];
  return { middle: (top + bottom) / 2, slope: own, height: bottom - top + 1 };
}
