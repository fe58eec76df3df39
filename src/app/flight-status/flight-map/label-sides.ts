import type { LngLat } from './great-circle';

/** The two sides of its dot that a label is moved away from. */
export type LabelSides = readonly ['top' | 'bottom', 'left' | 'right'];

const isSouthOf = ([, latitude]: LngLat, [, other]: LngLat) => latitude < other;

/** Across the date line, east and west are swapped. */
const isWestOf = ([longitude]: LngLat, [other]: LngLat) => longitude < other !== Math.abs(longitude - other) > 180;

/** Puts a station's label where the lines to its neighbours don't run. */
export function labelSides(place: LngLat, neighbours: readonly LngLat[]): LabelSides {
  const lies = (south: boolean, west: boolean) =>
    neighbours.some((other) => isSouthOf(place, other) === south && isWestOf(place, other) === west);
  if (lies(false, false)) return ['bottom', 'left'];
  if (lies(true, false)) return ['top', 'left'];
  if (lies(true, true)) return ['top', 'right'];
  return ['bottom', 'right'];
}
