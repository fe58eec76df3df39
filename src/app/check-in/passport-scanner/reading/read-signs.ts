import type { Grid } from './find-grid';
import { positionOf, SIGNS } from './find-grid';
import type { PrintLine } from './find-lines';
import type { Plane } from './ink';
import { valueAt } from './ink';
import { drawings, SIGN_HEIGHT, SIGN_WIDTH } from './ocr-b';

/** How well a printed character matches each candidate, best first; 1 is a perfect match. */
export type Likeness = readonly (readonly [sign: string, alike: number])[];

const POINTS = SIGN_WIDTH * SIGN_HEIGHT;
/** How far a character may be from its place. */
const PLAY = 1;
/** How far a whole line may be from the rows that were found. */
const LINE_PLAY = 3;
const PATCH_WIDTH = SIGN_WIDTH + 2 * PLAY;
const PATCH_HEIGHT = SIGN_HEIGHT + 2 * (PLAY + LINE_PLAY);

const patterns = Object.entries(drawings).map(([sign, drawing]) => ({ sign, points: evened(Float32Array.from(drawing, Number)) }));

/** Reads the characters of one line. Compares each place only with the characters allowed there. */
export function readSigns(ink: Plane, line: PrintLine, grid: Grid, allowed: (place: number) => string): Likeness[] {
  const patches = Array.from({ length: SIGNS }, (_, place) => patchAt(ink, line, grid, place));
  const choices = patches.map((_, place) => patterns.filter(({ sign }) => allowed(place).includes(sign)));
  const total = (down: number) =>
    patches.reduce((sum, patch, place) => sum + bestOf(choices[place]!, [windowOf(patch, PLAY, PLAY + LINE_PLAY + down)])[0]![1], 0);
  const shifts = Array.from({ length: 2 * LINE_PLAY + 1 }, (_, i) => i - LINE_PLAY);
  const down = shifts.reduce((best, each) => (total(each) > total(best) ? each : best), 0);
  return patches.map((patch, place) => {
    const windows: Float32Array[] = [];
    for (let x = 0; x <= 2 * PLAY; x++) for (let y = 0; y <= 2 * PLAY; y++) windows.push(windowOf(patch, x, y + LINE_PLAY + down));
    return bestOf(choices[place]!, windows);
  });
}

function patchAt(ink: Plane, { middle, slope }: PrintLine, grid: Grid, place: number) {
  const [left, right] = [positionOf(grid, place), positionOf(grid, place + 1)];
  const point = (right - left) / SIGN_WIDTH;
  const patch = new Float32Array(PATCH_WIDTH * PATCH_HEIGHT);
  for (let row = 0; row < PATCH_HEIGHT; row++) {
    for (let column = 0; column < PATCH_WIDTH; column++) {
      const x = left + (column - PLAY + 0.5) * point;
      const up = (row - (PATCH_HEIGHT - 1) / 2) * point;
      patch[row * PATCH_WIDTH + column] = valueAt(ink, x - slope * up, middle + slope * (x - ink.width / 2) + up);
    }
  }
  return patch;
}

function windowOf(patch: Float32Array, left: number, top: number) {
  const points = new Float32Array(POINTS);
  for (let row = 0; row < SIGN_HEIGHT; row++) {
    const begin = (row + top) * PATCH_WIDTH + left;
    points.set(patch.subarray(begin, begin + SIGN_WIDTH), row * SIGN_WIDTH);
  }
  return evened(points);
}

/** Scales to mean 0 and length 1, so that neither the strength nor the background of the print matters. */
function evened(points: Float32Array) {
  const mean = points.reduce((sum, each) => sum + each, 0) / points.length;
  const length = Math.sqrt(points.reduce((sum, each) => sum + (each - mean) ** 2, 0)) || 1;
  return points.map((each) => (each - mean) / length);
}

function bestOf(choices: typeof patterns, windows: readonly Float32Array[]): Likeness {
  const alike = ({ points }: (typeof patterns)[number]) => {
    let most = 0;
    for (const window of windows) {
      let sum = 0;
      for (let i = 0; i < POINTS; i++) sum += points[i]! * window[i]!;
      if (sum > most) most = sum;
    }
    return most;
  };
  return choices.map((pattern) => [pattern.sign, alike(pattern)] as const).sort(([, a], [, b]) => b - a);
}
