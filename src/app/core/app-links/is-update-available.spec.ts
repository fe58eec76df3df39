/*
 * Checks that versions are compared by number, part by part.
 */
import { isUpdateAvailable } from './is-update-available';

// In "2.x.1", "x" becomes NaN and is skipped like a 0, so the patch decides: 1 - 0 = 1.
it.each([
  ['2.4.0', '2.3.9', true],
  ['2.9.5', '2.10.0', false],
  ['3.0.0', '2.10.9', true],
  ['2.4.1', '2.4.0', true],
  ['2.4.0', '2.4.0', false],
  ['2.x.1', '2.9.0', true],
  ['', '2.4.0', false],
  ['2.4.0', '', false],
])('with %s as the minimum, %s needs an update: %s', (minVersion, current, expected) => {
  expect(isUpdateAvailable(minVersion, current)).toBe(expected);
});
