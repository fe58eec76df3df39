import { selectFlight } from './flight-selection';

const ALL = 'If you have a NoFlex Fare, you need to cancel your whole flight';
const ONE = 'At least one flight must be selected.';

/** "n" is a No Flex fare, "x" a flight that can no longer be cancelled, and "*" marks a selected flight. */
const flights = (text: string) =>
  text.split(' ').map((each) => ({ isNoFlex: each.includes('n'), isAdjustable: !each.includes('x'), isSelected: each.includes('*') }));

it.each<[string, pressed: number, string]>([
  ['f* f', 1, 'f* f*'],
  ['f* f*', 0, 'f f*'],
  ['f* f', 0, ONE],
  ['n* n*', 0, ALL],
  ['n* f*', 1, ALL],
  ['n f*', 0, 'n* f*'],
  ['n* f', 0, 'n f'],
  ['n f', 0, 'n* f*'],
  ['fx n', 1, 'fx n*'],
  ['fx f*', 0, 'fx f*'],
])('%s, pressed on %i: %s', (before, pressed, after) => {
  expect(selectFlight(flights(before), pressed)).toEqual([ALL, ONE].includes(after) ? after : flights(after));
});
