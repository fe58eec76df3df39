import { aBooking } from '../../../testing/bookings';
import { getPageGuests } from '../bags/page-guests';
import { buildGuestSelectItems } from './guest-labels';

const named = (first: string) => ({ name: { first, last: 'Kline' } });

it.each([
  [
    'the number of their place if they have no name yet',
    [{}, {}, { passengerTypeCode: 'CHD' }],
    ['Adult Guest 1', 'Adult Guest 2', 'Child Guest 3'],
  ],
  ['a number if an earlier guest has the same name', [named('Ada'), named('Ada'), named('Ben')], ['Ada Kline', 'Ada Kline 2', 'Ben Kline']],
])('gives guests %s', (_, guests, labels) => expect(buildGuestSelectItems(getPageGuests(aBooking({ guests }), null))).toEqual(labels));
