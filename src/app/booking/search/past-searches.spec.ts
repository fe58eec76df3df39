import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { addPastSearch, isSameSearch, toPastSearchEntries } from './past-searches';

const aSearch = (changes: Partial<AvailabilityRequest> = {}): AvailabilityRequest => ({
  origin: 'BOS',
  destination: 'SAN',
  beginDate: '2027-06-11',
  endDate: '2027-06-17',
  passengers: { types: [{ type: 'ADT', count: 2 }] },
  ...changes,
});
const guests = (...types: [string, number][]) => ({ passengers: { types: types.map(([type, count]) => ({ type, count })) } });

const today = () => '2027-06-01';

it.each<[string, Partial<AvailabilityRequest>, string, string | null]>([
  ['a departure today', { beginDate: '2027-06-01' }, '2027-06-01', '2027-06-17'],
  ['both days in the past', { beginDate: '2027-05-03', endDate: '2027-05-08' }, '2027-06-15', '2027-06-22'],
  ['a return on the new departure day', { beginDate: '2027-05-31', endDate: '2027-06-15' }, '2027-06-15', '2027-06-22'],
  ['a return that still fits', { beginDate: '2027-05-31', endDate: '2027-06-16' }, '2027-06-15', '2027-06-16'],
  ['one way', { beginDate: '2027-05-31', endDate: null }, '2027-06-15', null],
  ['no date at all', { beginDate: '', endDate: null }, '2027-06-15', null],
])('updates the dates of a past search: %s', (_, search, beginDate, endDate) => {
  const [entry] = toPastSearchEntries([aSearch({ ...search, infantCount: 1 })], today);
  expect(entry).toMatchObject({ search: { beginDate, endDate }, passengerTotal: 3 });
});

it.each<[boolean, Partial<AvailabilityRequest>, Partial<AvailabilityRequest>]>([
  [true, guests(['ADC', 1], ['CHD', 1]), { ...guests(['CHD', 1], ['ADC', 1]), infantCount: 0 }],
  [true, { endDate: null }, { endDate: undefined }],
  [false, {}, { endDate: null }],
  [false, {}, { infantCount: 1 }],
  [false, guests(['ADT', 1], ['CHD', 2]), guests(['ADT', 2], ['CHD', 1])],
  [false, guests(['ADT', 1]), guests(['ADT', 1], ['CHD', 1])],
])('recognises whether two searches are the same: %s', (same, one, other) => {
  expect(isSameSearch(aSearch(one), aSearch(other))).toBe(same);
});

it('remembers the three latest searches without duplicates', () => {
  const [a, b, c, d] = ['DEN', 'LAS', 'MIA', 'ORD'].map((destination) => aSearch({ destination }));
  expect(addPastSearch([a!, b!, c!], d!, today)).toEqual([d, a, b]);
  expect(addPastSearch([a!, b!, c!], { ...c! }, today)).toEqual([c, a, b]);
  // A repeated search replaces the old one with its new dates.
  const stale = aSearch({ beginDate: '2027-05-03', endDate: '2027-05-08' });
  const again = aSearch({ beginDate: '2027-06-15', endDate: '2027-06-22' });
  expect(addPastSearch([a!, stale], again, today)).toEqual([again, a]);
  expect(addPastSearch([stale], a!, today)).toEqual([a, stale]);
});
