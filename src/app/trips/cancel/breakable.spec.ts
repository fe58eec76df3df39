/*
 * Checks breakable with names that have a slash, parentheses, an accent or only plain spaces.
 */
import { breakable } from './breakable';

it.each([
  ['Raleigh/Durham', 'Raleigh/|Durham'],
  ['New York City', 'New York City'],
  ['San José (SJO)', 'San José (|SJO)|'],
])('allows a line break in "%s" only after special characters', (name, parts) => {
  expect(breakable(name).replaceAll('\u200B', '|')).toBe(parts);
});
