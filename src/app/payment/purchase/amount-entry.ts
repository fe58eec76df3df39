import { roundAmount } from '../../core/model/money/amounts';

const withoutThousandsCommas = (text: string) => text.trim().replace(/,(?=\d{3}\b)/g, '');

/** Reads the text as a whole number of points, and drops a fraction. Null if any of it isn't a number, or below one point. */
export function readPoints(text: string): number | null {
  const number = withoutThousandsCommas(text);
  const points = /^[\d.e+-]+$/i.test(number) ? Math.floor(Number(number)) : NaN;
  return points >= 1 ? points : null;
}

/** Reads the dollars at the beginning of the text, to the cent. Null if there are none, or a negative amount. */
export function readDollars(text: string): number | null {
  const dollars = parseFloat(withoutThousandsCommas(text).replace(/^\$/, ''));
  return dollars >= 0 ? roundAmount(dollars) : null;
}
