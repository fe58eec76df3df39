/*
 * Runs `rangeSelect` through a table of single taps, each with the choice before it and the full
 * result expected after it. The dates leave out the year, which is enough because they are only
 * compared as text.
 */
import type { DateRange } from './range-select';
import { rangeSelect } from './range-select';

const departure = true;
const back = false;

// The columns are the case, the dates and the end being picked, the tapped day, then the new
// dates, the end to pick next and `isDone`.
it.each<[string, DateRange, boolean, string, DateRange, boolean, boolean]>([
  ['a first departure', [], departure, '06-08', ['06-08', null], back, false],
  ['its return', ['06-08', null], back, '06-12', ['06-08', '06-12'], back, true],
  ['a return on the same day', ['06-08', null], back, '06-08', ['06-08', '06-08'], back, true],
  ['another return', ['06-08', '06-12'], back, '06-20', ['06-08', '06-20'], back, true],
  ['a return before the departure, which has to be picked again', ['06-08', '06-12'], back, '06-06', [null, '06-06'], departure, false],
  ['another departure before the return, which stays', ['06-08', '06-12'], departure, '06-10', ['06-10', '06-12'], back, false],
  ['a departure after the return, which has to be picked again', ['06-08', '06-12'], departure, '06-14', ['06-14', null], back, false],
  ['a return when there is no departure yet', [], back, '06-12', [null, '06-12'], departure, false],
  ['a departure when only the return was picked', [null, '06-12'], departure, '06-08', ['06-08', '06-12'], back, false],
])('handles a tap on %s', (_, dates, selectingDepart, day, newDates, selectsDepartNext, isDone) => {
  // A departure tap never finishes the choice, even when the old return stays.
  expect(rangeSelect({ dates, selectingDepart }, day)).toEqual({ dates: newDates, selectingDepart: selectsDepartNext, isDone });
});
