import type { CarAvailabilityItem } from '../api/car-availability';
import { TravelCommerceAction } from '../api/order-codes';
import { getSavingsPrice, getSelectedCarIndexFromTcAvailability, isCarSameAsPreviouslyCommitted, parseCarAvailability } from './car-offers';

const car = (providerCode: string, code: string): CarAvailabilityItem => ({
  key: `${providerCode} ${code}`,
  providerCode,
  itemId: `${providerCode}|${code}`,
  descriptionShort: `${code} of ${providerCode}`,
  locationList: [{ usageDate: '2025-03-02T10:00:00' }, { usageDate: '2025-03-05T10:00:00' }],
});

const offersOf = (...itemList: CarAvailabilityItem[]) => parseCarAvailability({ responseListList: [{ itemList }] });

it('puts both companies’ cars of a category side by side, Budget first', () => {
  const offers = offersOf(car('ZI', 'ECAR'), car('ZI', 'MVAR'), car('ZD', 'ECAR'), car('ZD', 'IVAR'), car('XX', 'LCAR'));
  expect(offers.map(({ key, budgetAvailability, avisAvailability }) => [key, budgetAvailability?.key, avisAvailability?.key])).toEqual([
    ['ZD ECAR', 'ZD ECAR', 'ZI ECAR'],
    ['ZD IVAR', 'ZD IVAR', 'ZI MVAR'],
    ['Luxury', undefined, undefined],
  ]);
  expect(offersOf(car('ZI', 'ECAR'))[0]).toMatchObject({ key: 'ZI ECAR', category: 'ZI|ECAR', descriptionShort: 'ECAR of ZI' });
  expect(getSelectedCarIndexFromTcAvailability({ providerCode: 'ZI', itemId: 'ZI|MVAR' }, offers)).toBe(1);
  expect(getSelectedCarIndexFromTcAvailability({ providerCode: 'ZI', itemId: 'ZI|SCAR' }, offers)).toBe(-1);
});

it.each([
  [TravelCommerceAction.None, {}, true],
  [TravelCommerceAction.Modify, {}, true],
  [TravelCommerceAction.Create, {}, false],
  [TravelCommerceAction.Cancel, {}, false],
  [TravelCommerceAction.None, { orderItemStatusCode: 'CAN' }, false],
  [TravelCommerceAction.None, { orderItemLocationList: [{ usageDate: '2025-03-03T10:00:00' }] }, false],
])('counts a car with action %i and %o as paid: %s', (orderItemCommitAction, more, isPaid) => {
  const { itemId, providerCode, locationList: orderItemLocationList } = car('ZD', 'ECAR');
  const item = { itemId, providerCode, orderItemLocationList, orderItemCommitAction, ...more };
  expect(isCarSameAsPreviouslyCommitted(car('ZD', 'ECAR'), { orderItemList: [item] })).toBe(isPaid);
});

it.each([
  [120, 150, 30],
  [150, 120, 0],
  [0, 150, 0],
  [89.9, 100, 10.1],
])('shows that %d instead of %d saves %d', (offered, compared, saved) => {
  expect(getSavingsPrice(offered, compared)).toBe(saved);
});
