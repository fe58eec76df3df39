import { aBooking } from '../../../testing/bookings';
import { getPageGuests } from '../bags/page-guests';
import { buildGuestSelectItems, buildShortNames } from './guest-labels';

const named = (first: string) => ({ name: { first, last: 'Kline' } });

it.each([
  [
    'the number of their place if they have no name yet',
    [{}, {}, { passengerTypeCode: 'CHD' }],
    ['Adult Guest 1', 'Adult Guest 2', 'Child Guest 3'],
  ],
  ['a number if an earlier guest has the same name', [named('Ada'), named('Ada'), named('Ben')], ['Ada Kline', 'Ada Kline 2', 'Ben Kline']],
])('gives guests %s', (_, guests, labels) => expect(buildGuestSelectItems(getPageGuests(aBooking({ guests }), null))).toEqual(labels));

it.each([
  ['their first names', [named('Ada'), named('Ben')], ['Ada', 'Ben']],
  ['their labels if they share a first name', [named('Ada'), named('Ada')], ['Ada Kline', 'Ada Kline 2']],
  ['their labels if they have no name yet', [{}, { passengerTypeCode: 'CHD' }], ['Adult Guest 1', 'Child Guest 2']],
])('refers to guests by %s', (_, guests, names) => expect(buildShortNames(getPageGuests(aBooking({ guests }), null))).toEqual(names));
