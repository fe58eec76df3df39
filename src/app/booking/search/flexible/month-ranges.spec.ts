import { getInitialLoadWindow, getMonthRangesToLoad } from './month-ranges';

it.each([
  ['this month', '2030-04-20', '2030-04-20', '2030-04-10', '2030-07-31'],
  ['a later month', '2030-06-10', '2030-06-20', '2030-06-01', '2030-09-30'],
  ['two months', '2030-10-30', '2030-11-05', '2030-10-01', '2031-02-28'],
  ['an invalid return date', '2030-06-10', 'soon', '2030-06-01', '2030-09-30'],
  ['an invalid departure date', 'soon', '2030-06-20', '2030-04-10', '2030-07-31'],
])('starts with the month of departure and ends three months after the return for %s', (_, begin, end, first, last) => {
  expect(getInitialLoadWindow(begin, end, '2030-04-10')).toEqual([first, last]);
});

it.each([
  [
    'the current month starting today',
    '2030-02-01',
    '2030-05-31',
    [
      ['2030-04-10', '2030-04-30'],
      ['2030-05-01', '2030-05-31'],
    ],
  ],
  [
    'only missing months',
    '2030-05-20',
    '2030-07-02',
    [
      ['2030-05-01', '2030-05-31'],
      ['2030-07-01', '2030-07-31'],
    ],
  ],
  ['nothing for a loaded month', '2030-06-01', '2030-06-30', []],
  ['nothing for months in the past', '2030-01-01', '2030-03-31', []],
])('requests %s', (_, begin, end, ranges) => {
  expect(getMonthRangesToLoad(begin, end, new Set(['2030-06']), '2030-04-10')).toEqual(ranges);
});
