/*
 * Runs both parsers over typed text, with null for text that gives no amount.
 */
import { readDollars, readPoints } from './amount-entry';

it.each([
  ['1500', 1500],
  [' 1500.9 ', 1500],
  ['1e3', 1000],
  ['5,000', 5000],
  ['1,250,000', 1250000],
  ...['', '0.5', '-3', '12,50', 'abc', '0x10'].map((text): [string, null] => [text, null]),
])('reads "%s" as %s points', (text, points) => {
  expect(readPoints(text)).toBe(points);
});

// The comma in "12,50" precedes two digits and stays, so `parseFloat` stops there, while
// `readPoints` rejects the text.
it.each([
  ['12.5abc', 12.5],
  ['1,000', 1000],
  ['1,250.50', 1250.5],
  ['12,50', 12],
  ['0', 0],
  ['45.678', 45.68],
  ['$50', 50],
  ['$ 1,250.50', 1250.5],
  ...['', '-5', '$-5', '$'].map((text): [string, null] => [text, null]),
])('reads "%s" as %s dollars', (text, dollars) => {
  expect(readDollars(text)).toBe(dollars);
});
