/*
 * Checks the base fare under different discounts and the notes on paying with points and credits.
 * These are plain functions, so no test bed is needed.
 */
import { baseFareFigures } from './base-fare';
import { creditsNote, pointsNote } from './limit-notes';

// With both discounts, 200.1 - 50.05 - 20 leaves 130.05. In the last row the promotion of 20 has
// no part on the fare, so even the buddy discount of 50 stays out of the figures.
it.each([
  ['no discount', [0, 0, 0], { current: 200.1 }],
  ['a promotion on the fare', [0, 30.2, 20.1], { before: 200.1, current: 180 }],
  ['a buddy discount', [50.05, 0, 0], { before: 200.1, current: 150.05 }],
  ['both', [50.05, 20, 20], { before: 200.1, current: 130.05 }],
  ['a promotion on extras alone, and a buddy discount', [50, 20, 0], { current: 200.1 }],
] as const)('shows the base fare with %s', (_, [buddyFare, promoTotal, promoBaseFare], figures) => {
  expect(baseFareFigures(200.1, { buddyFare, promoTotal, promoBaseFare })).toEqual(figures);
});

it("explains what points and credits can and can't pay for", () => {
  const both = { hotel: true, insurance: true };
  const neither = { hotel: false, insurance: false };
  expect(pointsNote(12_500, both)).toBe(
    'TavroPoints cannot be used to purchase hotel or insurance. A maximum of 12,500 can be applied to this booking.',
  );
  // With one purchase excluded, the "or" disappears.
  expect(creditsNote(1045.6, { ...both, hotel: false })).toBe(
    'Flight Credits cannot be used to purchase insurance. A maximum of $1,045.60 can be applied to this booking.',
  );
  expect(pointsNote(0, neither)).toBe('A maximum of 0 can be applied to this booking.');
});
