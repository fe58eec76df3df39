import { airlineNow } from '../../core/model/time/airline-now';
import type { FlightPosition } from './flight-position';
import type { LngLat } from './great-circle';
import type { LabelSides } from './label-sides';

// The map takes its markers as elements and moves them itself, so they are created by hand. Their styles are in flight-map.css.

function box(name: string, ...content: (string | Node)[]) {
  const element = document.createElement('div');
  element.className = name;
  element.append(...content);
  return element;
}

/** A station's dot with its code. */
export function stationMark(code: string, sides: LabelSides) {
  const label = box('flight-map-label', code);
  for (const side of sides) label.style[side] = '5px';
  return box('flight-map-station', label);
}

const MILES_PER_KNOT = 1.15078;

/** The plane's altitude and speed, and the age of the report. */
export function planeTexts({ alt, gspeed, recordedAt = '' }: FlightPosition, now = airlineNow()) {
  const minutes = Math.trunc(Math.abs(now - Date.parse(recordedAt)) / 60_000);
  return [`${alt}FT`, `${Math.floor(gspeed * MILES_PER_KNOT)}MPH`, 'last updated:', `${minutes} minute${minutes === 1 ? '' : 's'} ago`];
}

/** The plane's marker, which points in the direction of flight. Its label is on the side towards the middle of the map. */
export function planeMark(position: FlightPosition, [middleLongitude, middleLatitude]: LngLat, isDetailed: boolean) {
  const plane = box('flight-map-plane-icon');
  // The drawing points to the right, which is east.
  plane.style.rotate = `${(270 + position.track) % 360}deg`;
  const mark = box('flight-map-plane', plane);
  if (!isDetailed) return mark;
  const label = box('flight-map-label', ...planeTexts(position).map((text) => box('whitespace-nowrap', text)));
  label.style[position.lat < middleLatitude ? 'bottom' : 'top'] = '100%';
  label.style[position.lon < middleLongitude ? 'left' : 'right'] = '0';
  mark.append(label);
  return mark;
}
