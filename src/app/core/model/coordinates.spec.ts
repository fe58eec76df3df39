import { formatLatitudeToFloat, formatLongitudeToFloat } from './coordinates';

it.each([
  ['403000N', 40.5],
  ['403000S', -40.5],
  ['400000N', 40],
  ['40XX00N', 40],
  ['', 0],
])('reads the latitude "%s"', (text, degrees) => {
  expect(formatLatitudeToFloat(text)).toBe(degrees);
});

it('reads a longitude, which has a third digit of degrees', () => {
  expect(formatLongitudeToFloat('0734500W')).toBe(-73.75);
  expect(formatLongitudeToFloat('0734644W')).toBeCloseTo(-73.7789, 4);
});
