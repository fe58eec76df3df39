import { partsOfTotal } from './parts-of-total';

const nothing = { bags: 0, seats: 0, extras: 0 };

it.each<[string, Parameters<typeof partsOfTotal>, [string, number][]]>([
  ['the flights alone', [63, 63, nothing, 0], []],
  ['nothing', [0, 0, nothing, 0], []],
  [
    'a car that is cancelled with the flights',
    [-252.05, 63, nothing, -315.05],
    [
      ['Flights', 63],
      ['Canceled Rental Car', -315.05],
    ],
  ],
  ['a seat that was lost in an exchange', [-9, 0, { ...nothing, seats: -9 }, 0], [['Seats', -9]]],
  [
    'a total that can’t be divided by three guests',
    [100.01, 99.99, { ...nothing, bags: 0.01 }, 0],
    [
      ['Flights', 100],
      ['Bags', 0.01],
    ],
  ],
  [
    'separate taxes',
    [80, 99.5, nothing, 0],
    [
      ['Flights', 99.5],
      ['Taxes and Carrier Fees', -19.5],
    ],
  ],
])('lists the parts of %s', (_, input, expected) => {
  const parts = partsOfTotal(...input);
  expect(parts.map(({ name, amount }) => [name, amount])).toEqual(expected);
});
