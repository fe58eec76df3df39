import { roundAmount } from '../../core/model/money/amounts';

/** Reads the text as a whole number of points, and drops a fraction. Null if any of it isn't a number, or below one point. */
export function readPoints(text: string): number | null {
  const points = /^[\d.e+-]+$/i.test(text.trim()) ? Math.floor(Number(text)) : NaN;
  return points >= 1 ? points : null;
}

/** Reads the dollars at the beginning of the text, to the cent. Null if there are none, or a negative amount. */
export function readDollars(text: string): number | null {
  const dollars = parseFloat(text.trim().replace(/,(?=\d{3}\b)/g, ''));
  return dollars >= 0 ? roundAmount(dollars) : null;
}
