import { roundAmount } from '../../core/model/money/amounts';

/** What was typed as a number of points, without a fraction. The whole text must be a number; otherwise, and below one point, it is none. */
export function readPoints(text: string): number | null {
  const points = /^[\d.e+-]+$/i.test(text.trim()) ? Math.floor(Number(text)) : NaN;
  return points >= 1 ? points : null;
}

/** The dollars that the text begins with, to the cent. Less than nothing is none. */
export function readDollars(text: string): number | null {
  const dollars = parseFloat(text.trim());
  return dollars >= 0 ? roundAmount(dollars) : null;
}
