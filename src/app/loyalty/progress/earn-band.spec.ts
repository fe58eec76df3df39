/*
 * Checks points at the edges and in the middle of levels, following them from the level's limits
 * through the percentage to the drawn ring and the line of the ladder.
 */
import { progressLineHeight } from '../levels/level-ladder';
import { earnBand, inThousands, progressPercentage, ringDashes } from './earn-band';

it.each([
  // points, limits, next level, fill in percent, dashes, pixels of the ladder's line
  [0, '0–15K', 'Tavry 1', 0, '0 532', 0],
  [14_999, '0–15K', 'Tavry 1', 99.99, '265.98 266', 43],
  [15_000, '15K–30K', 'Tavry 2', 0, '0 532', 69],
  [45_000, '30K–60K', 'Tavry 3', 50, '133 266', 160],
  [119_999, '60K–120K', 'Tavry Club', 100, '266 266', 250],
])('%i points are in the range %s', (points, limits, next, percentage, dashes, line) => {
  const { currentLevelMin, nextLevelMin, nextLevelName } = earnBand(points);
  const fill = progressPercentage(points, currentLevelMin, nextLevelMin);
  // Rounded to two decimals for comparison: 14,999 of 15,000 points fill 99.993 percent, and 266
  // times that is 265.98.
  const drawn = ringDashes(fill)
    .split(' ')
    .map((length) => Math.round(Number(length) * 100) / 100);
  expect(`${inThousands(currentLevelMin)}–${inThousands(nextLevelMin)}`).toBe(limits);
  expect(nextLevelName).toBe(next);
  expect(fill).toBeCloseTo(percentage, 1);
  expect(drawn.join(' ')).toBe(dashes);
  expect(progressLineHeight(points)).toBe(line);
});
