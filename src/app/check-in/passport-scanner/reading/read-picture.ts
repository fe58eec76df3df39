import { findGrid } from './find-grid';
import { findLines } from './find-lines';
import type { Pixels } from './ink';
import { inkOf } from './ink';
import type { Reading } from './machine-readable-lines';
import { lowerSigns, passportOf, upperSigns } from './machine-readable-lines';
import { readSigns } from './read-signs';

/** The result of reading one picture. */
export type Sight = Reading | { is: 'nothing' };

/** Looks for the two machine-readable lines of a passport's data page, and reads them. */
export function readPicture(picture: Pixels): Sight {
  const ink = inkOf(picture);
  const lines = findLines(ink);
  const grids = lines?.map((line) => findGrid(ink, line));
  if (!lines || !grids?.[0] || !grids[1]) return { is: holdsPrint(ink.values) ? 'print' : 'nothing' };
  return passportOf(readSigns(ink, lines[0], grids[0], upperSigns), readSigns(ink, lines[1], grids[1], lowerSigns));
}

/** Whether there is something printed in front of the camera. */
function holdsPrint(values: Float32Array) {
  let dark = 0;
  for (let i = 0; i < values.length; i += 5) if (values[i]! > 0.25) dark++;
  return dark > values.length / 5 / 100;
}
