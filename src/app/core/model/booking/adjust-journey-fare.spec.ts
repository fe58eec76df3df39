import { calculateAdjustJourneyFare, isWithinExchangeWindow } from './adjust-journey-fare';

it.each([
  // waived, paid and new fare, paid and new bundle, floored: differences of fare, bundle and price
  [false, 100.1, 130.4, 20, 25, false, [30.3, 5, 35.3]],
  [false, 110, 100, 20, 25, false, [-10, 5, -5]],
  [false, 110, 100, 20, 25, true, [0, 5, 0]],
  [false, 100, 130, 25, 20, true, [30, 0, 25]],
  [true, 100, 130, 20, 25, false, [0, 0, 0]],
] as const)(
  'waived %s, fare %d to %d, bundle %d to %d, floored %s: differs by %j',
  (waived, fare, newFare, bundle, newBundle, floor, differences) => {
    expect(Object.values(calculateAdjustJourneyFare(waived, fare, newFare, bundle, newBundle, floor))).toEqual(differences);
  },
);

it.each([
  ['2024-04-26T00:00:00', true],
  ['2024-04-25T23:59:00', false],
  ['2024-05-24T23:59:00', true],
  ['2024-05-25T00:00:00', false],
  [undefined, false],
])('allows a flight on May 10 at 08:00 to be exchanged for one at %s: %s', (chosen, within) => {
  expect(isWithinExchangeWindow('2024-05-10T08:00:00', chosen, true)).toBe(within);
  expect(isWithinExchangeWindow('2024-05-10T08:00:00', chosen, false)).toBe(false);
});
