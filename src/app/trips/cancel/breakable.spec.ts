import { breakable } from './breakable';

it.each([
  ['Raleigh/Durham', 'Raleigh/|Durham'],
  ['New York City', 'New York City'],
  ['San José (SJO)', 'San José (|SJO)|'],
])('lets the line of "%s" break after its signs alone', (name, parts) => {
  expect(breakable(name).replaceAll('\u200B', '|')).toBe(parts);
});
