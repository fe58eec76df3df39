import { aBooking } from '../../../testing/bookings';
import { nationalityWrites } from './nationality-writes';

const info = { nationality: 'KR', residentCountry: 'US' };
const other = { nationality: 'US', residentCountry: 'US' };
const family = aBooking({
  guests: [
    { passengerKey: 'P1', info: other, infant: {} },
    { passengerKey: 'P2', info, infant: other },
    { passengerKey: '', info: other },
    { passengerKey: 'P3' },
  ],
});

it('leaves out guests whose passport says otherwise, but not the guest whose page it is', () => {
  const travelDocuments = [{ documentTypeCode: 'P', nationality: 'CN' }];
  const guests = [
    { passengerKey: 'P1', travelDocuments },
    { passengerKey: 'P2', travelDocuments, infant: {} },
  ];
  const writes = nationalityWrites(aBooking({ guests }), { paxKey: 'P1' }, info, true);
  expect(writes).toEqual([
    { passengerKey: 'P1', isInfant: false, info },
    { passengerKey: 'P2', isInfant: true, info },
  ]);
});

it.each([
  ['everybody whose details differ, in order', { paxKey: 'P1' }, true, ['P1', 'P1 infant', 'P2 infant', 'P3']],
  ['the guest alone', { paxKey: 'P1', infant: 'false' }, false, ['P1']],
  ['the infant alone', { paxKey: 'P1', infant: 'true' }, false, ['P1 infant']],
  ['nobody when nothing has changed', { paxKey: 'P2' }, false, []],
])('saves the choice for %s', (_, query, allGuests, expected) => {
  const writes = nationalityWrites(family, query, info, allGuests);
  expect(writes.map(({ passengerKey, isInfant }) => passengerKey + (isInfant ? ' infant' : ''))).toEqual(expected);
  expect(writes.every((write) => write.info === info)).toBe(true);
});
