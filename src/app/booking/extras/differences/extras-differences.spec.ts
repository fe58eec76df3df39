import type { BookedExtra } from '../../../../testing/extras';
import { aTripWith } from '../../../../testing/extras';
import type { Booking } from '../../../core/model/booking/booking';
import type { ChargeChange } from '../../../core/model/booking/booking-changes';
import type { TravelCommerceItem } from '../../../core/model/booking/purchase';
import { AddOnStatus, AddOnType } from '../../../core/model/wire-enums';
import { TravelCommerceAction } from '../../../travel-commerce/api/order-codes';
import { getExtrasDifferences } from './extras-differences';

const [ada, ben] = ['guest 0', 'guest 1'] as const;
const onBoth = (...extra: [code: string, price: number, note?: string]): BookedExtra[] =>
  [ada, ben].flatMap((guest) => ['out', 'back'].map((journey): BookedExtra => [guest, journey, ...extra]));

function compare(now: readonly BookedExtra[], before: readonly BookedExtra[] | null, { withWifi = false, bundle = 'EZU' } = {}) {
  const changes: ChargeChange[] = [];
  const trip = aTripWith(now, () => ({ bundleCode: bundle }));
  const { totalCount, addedCount, removedCount, ...details } = getExtrasDifferences(
    trip,
    before && aTripWith(before),
    changes,
    withWifi,
    null,
  );
  const told = (list: { title: string; details: string[] }[]) => list.map((each) => [each.title, ...each.details].join(': '));
  const [added, removed] = [told(details.addedAncillaryDetails), told(details.removedAncillaryDetails)];
  expect([totalCount, addedCount, removedCount]).toEqual([added.length + removed.length, added.length, removed.length]);
  return { added, removed, changes };
}

const benefit = onBoth('TQBY', 0, 'Loyalty Benefit');
const priority = 'TavroBy Priority Boarding';
const refund = 'Refund to Original Form of Payment';

it.each<[string, readonly BookedExtra[], readonly BookedExtra[] | null, string[], string[]]>([
  [
    'pets, guest by guest, in a first version',
    [
      [ada, 'out', 'PETC', 80],
      [ben, 'out', 'PETC', 80],
    ],
    null,
    ['Pet in Cabin: DEN - TPA', 'Pet in Cabin: DEN - TPA'],
    [],
  ],
  [
    'a pet on another flight',
    [[ada, 'out', 'PETC', 80]],
    [[ada, 'back', 'PETC', 80]],
    ['Pet in Cabin: DEN - TPA'],
    ['Pet in Cabin: TPA - DEN'],
  ],
  ['nothing for a pet that stays', [[ada, 'out', 'PETC', 80]], [[ada, 'out', 'PETC', 80]], [], []],
  ['priority boarding', onBoth('TQBY', 15), [], [priority], []],
  ['nothing for priority boarding as a benefit', benefit, [], [], []],
  ['nothing for a benefit that is gone', [], benefit, [], []],
  ['a refundable booking only once', onBoth('OFOP', 20), [], [refund], []],
  ['a removed refund option, as the first guest no longer has it', [[ben, 'out', 'OFOP', 20]], onBoth('OFOP', 20), [], [refund]],
  ['no wifi unless requested', onBoth('WIFI', 8), [], [], []],
])('lists %s', (_, now, before, added, removed) => {
  expect(compare(now, before)).toEqual({ added, removed, changes: [] });
});

it('lists nothing that has moved to other flights with the guests, unless it was bought again', () => {
  const extras = ['PETC', 'TQBY', 'OFOP', 'WIFI'].flatMap((code) => onBoth(code, 20));
  const before = JSON.parse(JSON.stringify(aTripWith(extras)).replace(/"(out|back)/g, '"old $1')) as Booking;
  const now = aTripWith(extras);
  expect(getExtrasDifferences(now, before, [], true, null).totalCount).toBe(0);

  // Whoever has to buy a pet's place again on the new flight may pay another price.
  const pet = now.passengers[0]!.value.fees!.find(({ ssrCode }) => ssrCode === 'PETC')!;
  pet.createdDate = '2030-01-01T10:00:00';
  expect(getExtrasDifferences(now, before, [], true, null)).toMatchObject({
    addedAncillaryDetails: [{ title: 'Pet in Cabin', details: ['DEN - TPA'] }],
    removedAncillaryDetails: [{ title: 'Pet in Cabin', details: ['DEN - TPA'] }],
  });
});

it('lists wifi for each journey when requested, but not as a benefit', () => {
  const now: BookedExtra[] = [
    [ada, 'out', 'WIFI', 8],
    [ada, 'back', 'WIFI', 0, 'Loyalty Benefit'],
  ];
  expect(compare(now, [], { withWifi: true }).added).toEqual(['WiFi: DEN - TPA']);
  expect(compare([], now, { withWifi: true }).removed).toEqual(['WiFi: DEN - TPA']);
});

it('refunds priority boarding for all guests, unless the bundle includes it on every journey', () => {
  const { removed, changes } = compare([], onBoth('TQBY', 15));
  expect(removed).toEqual([`${priority}: DEN - TPA: TPA - DEN`]);
  expect(changes).toEqual([{ action: 'remove', resource: 'ssr', code: 'TQBY', amount: 60 }]);
  expect(compare([], onBoth('TQBY', 15), { bundle: 'AZU' })).toEqual({ added: [], removed: [], changes: [] });
});

it("appends the changes to the order's cars to the caller's list, cancelled ones first", () => {
  const car = (orderItemCommitAction: TravelCommerceAction, discountedListPrice: number): TravelCommerceItem => ({
    itemTypeCode: 'CAR',
    itemId: 'Compact | CCAR',
    providerCode: 'ZI',
    discountedListPrice,
    taxTotal: 5.1,
    orderItemCommitAction,
    orderItemLocationList: [{ usageDate: '2030-03-02T14:30:00' }, { usageDate: '2030-03-05T15:30:00' }],
  });
  const { Create, Cancel, None } = TravelCommerceAction;
  const changes: ChargeChange[] = [{ action: 'add', resource: 'seat', code: 'SEAT', amount: 9 }];
  const order = {
    orderItemList: [car(Create, 100.2), car(Cancel, 80), car(None, 70), { itemTypeCode: 'HTL', orderItemCommitAction: Create }],
  };
  const differences = getExtrasDifferences(aTripWith(), aTripWith(), changes, false, order);
  expect(changes.slice(1)).toEqual([
    { action: 'remove', resource: 'ssr', code: 'CAR', amount: -85.1 },
    { action: 'add', resource: 'ssr', code: 'CAR', amount: 105.3 },
  ]);
  expect(differences).toMatchObject({ totalCount: 2, addedCount: 1, removedCount: 1 });
  expect(differences.addedAncillaryDetails[0]!.details[0]).toBe('Pick-Up: 03/02/2030 @ 2:30 PM');
});

it.each([
  ['a new booking', undefined, [{ action: 'add', resource: 'ssr', code: 'CAR', amount: 157.71 }]],
  ['a booked trip, which already had it', 'ABCDEF', []],
])('knows the price of the car in %s before its company has answered', (_, recordLocator, expected) => {
  const value = { type: AddOnType.Car, status: AddOnStatus.Active, summary: { total: 157.71 } };
  const booking = { ...aTripWith(), recordLocator, addOns: [{ key: 'car', value }] };
  const changes: ChargeChange[] = [];
  expect(getExtrasDifferences(booking, null, changes, false, null).addedCount).toBe(expected.length);
  expect(changes).toEqual(expected);
});
