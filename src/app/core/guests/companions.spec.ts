import { aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Profile } from '../model/account';
import { filterCompanionsByPaxType, getTransformedPassengers, withoutPassports } from './companions';
import { getConvertedPaxTypeCounts, getPassengerSearchCriteria, getPaxCounts, getPaxFromBooking } from './guest-counts';
import { isRestrictedPassengerConfiguration } from './young-travelers';

const companion = (id: string, birthdate: string, firstName = id): Profile => ({ id, birthdate, firstName, lastName: 'Kline' });
const [member, adult, child, infant] = [
  companion('member', '1980-01-01'),
  companion('adult', '2011-05-01'),
  companion('child', '2019-05-01'),
  companion('infant', '2023-05-01'),
];
const flightOn = (departure: string) => aJourney({ segments: [aSegment({ legs: [aLeg({ designator: { departure } })] })] });
const roundTrip = [flightOn('2024-04-20T10:00:00'), flightOn('2024-05-01T10:00:00')];

it('keeps only the known traveler number of a companion’s documents', () => {
  const [passport, known] = [
    { id: '1', documentTypeCode: 'P', number: 'X1234567' },
    { id: '2', documentTypeCode: 'K', number: 'TT1234567' },
  ];
  expect(withoutPassports({ ...member, travelDocuments: [passport, known] }).travelDocuments).toEqual([known]);
  expect(withoutPassports(member).travelDocuments).toBeUndefined();
});

it('matches companions to the guests of a new booking, starting with the member', () => {
  const guests = ['ADC', 'CHD', 'CHD', 'CHD', 'ADT'].map((passengerTypeCode) => ({ passengerTypeCode }));
  const booking = aBooking({ guests, journeys: roundTrip });
  const companions = [infant, adult, child, member];
  // The second companion turns 13 before the return flight, but has a child's fare.
  expect(
    getTransformedPassengers(booking, companions, 'member').map(({ name, profileId }) => [name?.first, name?.last, profileId]),
  ).toEqual([
    ['member', 'Kline', 'member'],
    ['adult', 'Kline', 'adult'],
    ['child', 'Kline', 'child'],
    ['infant', 'Kline', 'infant'],
    ['Adult', 'Guest', undefined],
  ]);
  expect(booking.passengers[0]!.value.name).toBeUndefined();
  expect(companions).toHaveLength(4);
});

it('matches a named guest only to the companion with exactly the same name', () => {
  const guests = [
    { name: { first: 'ADULT', middle: 'M', last: 'Kline' } },
    { name: { first: 'adult', last: 'Kline' } },
    { passengerTypeCode: 'CHD' },
  ];
  expect(getTransformedPassengers(aBooking({ guests, journeys: roundTrip.slice(1) }), [adult], null)).toMatchObject([
    { name: { first: 'ADULT', last: 'Kline' }, profileId: undefined },
    { profileId: 'adult' },
    { name: { first: 'Child', last: 'Guest' } },
  ]);
});

it('lists a young member first among the children, and a companion without a birthday among the adults', () => {
  const { id } = infant;
  const unknown = { ...adult, birthdate: null };
  const bands = filterCompanionsByPaxType([child, unknown, infant], '2024-05-01', id);
  expect(Object.values(bands).map((band) => band.map((each) => each.id))).toEqual([['adult'], ['infant', 'child'], []]);
});

it.each([
  [2, 1, [member, adult, companion('third', '2000-01-01')], 3, 0],
  [1, 2, [member, adult, child], 2, 1],
  [3, 0, [member, child], 2, 1],
  [1, 0, [member, adult], 2, 0],
  [2, 1, [], 2, 1],
])('recounts %d adults and %d children by their age on the day of the flight', (adults, children, companions, adultCount, childCount) => {
  const types = [
    { type: 'ADC', count: adults - 1 },
    { type: 'ADT', count: 1 },
    { type: 'CHD', count: children },
  ];
  const search = { passengers: { types }, infantCount: 1 };
  expect(getPaxCounts(search, companions, '2024-05-01')).toEqual({ adultCount, childCount, infantCount: 1 });
});

it.each([
  [3, 1, 1, 2],
  [2, 1, 0, 2],
  [1, 3, 0, 1],
  [4, 2, 2, 2],
  [2, 0, 2, 0],
])('works out which of %d adults travel with one of %d children', (adultCount, childCount, others, adultWithChildCount) => {
  const counts = { adultCount, childCount, infantCount: 1 };
  expect(getConvertedPaxTypeCounts(counts)).toEqual({ adultCount: others, adultWithChildCount, childCount, infantCount: 1 });
});

it('lists a search’s guests by type, and includes lap infants when it counts a booking’s guests', () => {
  expect(getPassengerSearchCriteria(1, 2, 0)).toEqual([
    { count: 2, type: 'ADC' },
    { count: 1, type: 'ADT' },
  ]);
  expect(getPaxFromBooking(aBooking({ guests: [{ infant: {} }, { passengerTypeCode: 'CHD' }] }))).toEqual({ ADT: 1, CHD: 1, INFT: 1 });
});

it.each([
  ['turns 18 on the day of departure', '04/20/2006', false],
  ['turned 18 the day before', '04/19/2006', true],
  ['has no birthday yet', '', false],
])('lets a child fly with a guest who %s: %s', (_, dateOfBirth, mayFly) => {
  const guests = [{}, { passengerTypeCode: 'CHD' }];
  const refusal = isRestrictedPassengerConfiguration(aBooking({ guests, journeys: roundTrip }), [{ dateOfBirth }]);
  expect(refusal?.message).toBe(mayFly ? undefined : 'Children under 13 need a traveling companion over 17 to complete the booking.');
  expect(isRestrictedPassengerConfiguration(aBooking({ guests: [{}] }), [{ dateOfBirth }])).toBeNull();
});
