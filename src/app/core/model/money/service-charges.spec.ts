import { rentalCarCategory } from '../car-category';
import type { FareLabelMode } from '../flights/fare-type-label';
import { getFareTypeLabel } from '../flights/fare-type-label';
import { addAmounts, roundAmount, subtractAmounts } from './amounts';
import { RewardMultipliers } from './reward-multipliers';
import { sumGrossServiceCharges, sumServiceCharges } from './service-charges';

it.each([
  [addAmounts(0.1, 0.2), 0.3],
  [addAmounts(0.125, 0.125), 0.26],
  [addAmounts(), 0],
  [roundAmount(-0.125), -0.12],
  [roundAmount(-0.001), 0],
  [subtractAmounts(10, 0.015, 0.004), 9.98],
])('counts money in whole cents (%#)', (amount, expected) => {
  expect(amount).toBe(expected);
});

it.each([
  ['prices', [{ amount: 10.25 }, { amount: 0.5, type: 'Tax' }], 10.75, 10.75],
  ['thousandths, unrounded', [{ amount: 0.0005 }, { amount: 0.0005 }], 0.001, 0.001],
  ['a discount, whatever its sign', [{ amount: 10 }, { amount: 3, type: 'Discount' }, { amount: -2, type: 'PromotionDiscount' }], 5, 10],
  ['an override of a fee', [{ amount: 5, detail: 'Fee OR' }], -5, 0],
  ['a negative override of a fee', [{ amount: -5, detail: 'Fee OR' }], -5, 0],
  ['the tax on a bundle', [{ amount: 7, code: 'USB' }], 0, 0],
  ['points', [{ amount: 1000, type: 'FarePoints' }], 0, 0],
  ['nothing', undefined, 0, 0],
])('sums %s', (_, charges, sum, gross) => {
  expect([sumServiceCharges(charges), sumGrossServiceCharges(charges)]).toEqual([sum, gross]);
});

it('includes points only when their value in money is requested', () => {
  const charges = [{ amount: 1000, type: 'FarePoints' }];
  expect([
    sumServiceCharges(charges, true, null, true),
    sumServiceCharges(charges, true, 0.02, true),
    sumServiceCharges(charges, true),
  ]).toEqual([10, 20, 0]);
});

it('has the highest multiplier for the best bundle, and none for an upgrade', () => {
  expect(['EZU', 'BZ', 'AZU', 'SEAT', 'CB1', 'OFR', 'BZUG'].map((code) => RewardMultipliers[code])).toEqual([2, 4, 6, 4, 4, 4, undefined]);
});

it.each<[string, FareLabelMode | undefined, string | null]>([
  ['AZUG', undefined, 'Qirest'],
  ['EZU', 'other' as FareLabelMode, 'Qira'],
  ['BZ', 'farePrefixBundleSuffix', 'Fare, Qirer Bundle'],
  ['EZ', 'nameOnly', 'Flex'],
  ['EZ', 'bundleSuffix', 'Flex Fare'],
  ['GZU', 'bundleSuffix', null],
  ['GFLX', 'nameOnly', null],
  ['FG', 'className', 'federal government'],
  ['NO', 'className', ''],
  ['NO', 'baseOrFlex', 'No Flex Fare'],
  ['XX', 'baseOrFlex', 'Base Fare'],
  ['OTA_QIRA', 'farePrefixBundleSuffix', 'Fare'],
])('calls the fare %s in the mode %s "%s"', (code, mode, label) => {
  expect(getFareTypeLabel(code, mode)).toBe(label);
});

it.each([
  ['BUDGET-1 | ECAR', 'Economy'],
  ['a|IVAR|b', 'Minivan'],
  ['a|toString', 'Unknown'],
  ['ECAR', 'Unknown'],
  ['', null],
])('finds the category of the car %j', (itemId, category) => {
  expect(rentalCarCategory(itemId)).toBe(category);
});
