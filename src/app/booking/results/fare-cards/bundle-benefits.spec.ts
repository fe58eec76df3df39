import { benefitsOf } from './bundle-benefits';
import { bundleTheme } from './bundle-color-pipe';

const usual = { variant: 0, isPointsLoyalty: false, hasWifi: true };
const textsOf = (...benefits: Parameters<typeof benefitsOf>) => benefitsOf(...benefits).map(({ description }) => description);

it.each([
  ['NO', usual, ['Flight changes not permitted', '1x TavroPoints earned']],
  ['EZU', usual, ['Change or cancel anytime*', '2X TavroPoints earned', '1 Carry-on']],
  ['BZU', usual, ['Change or cancel anytime*', '5X TavroPoints earned', '1 Checked bag & carry-on', 'Extra legroom seat', 'Free WiFi']],
  [
    'BZU',
    { ...usual, isPointsLoyalty: true, hasWifi: false },
    ['Cancel anytime; no changes*', '1 Checked bag & carry-on', 'Extra legroom seat'],
  ],
  [
    'AZU',
    { ...usual, variant: 2 },
    [
      'Change or cancel anytime*',
      '2 Checked bags & carry-on',
      '5X TavroPoints earned',
      '1st-class Tavro Velmar seat',
      '1st to board, WiFi',
    ],
  ],
  ['GZU', usual, []],
])('lists the benefits of %s with %o', (bundleCode, options, texts) => {
  expect(textsOf(bundleCode, options)).toEqual(texts);
});

it.each([
  ['NO', 'no-flex'],
  ['BZUG', 'qirer'],
  ['AZUG', 'qirest'],
  ['GZU', 'qira'],
  ['', 'qira'],
])('shows %s in the colours of %s', (bundleCode, theme) => {
  expect(bundleTheme(bundleCode)).toBe(theme);
});
