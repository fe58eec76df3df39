/*
 * Checks how address parameters become a search request: a complete set is taken over, bad values
 * give way to defaults or limits, and a missing place throws. The clock is frozen before each
 * test, because default dates count from today.
 */
import { buildWithParams } from './build-with-params';

const route = { origin: 'bos', destination: 'den' };

beforeEach(() => {
  vi.stubEnv('TZ', 'America/New_York');
  // At this moment it is already 6 March in UTC, so the expected default of 2030-03-05 holds only
  // if today is read in local time. Only Date is faked; timers stay real.
  vi.useFakeTimers({ now: new Date('2030-03-05T23:30:00-05:00'), toFake: ['Date'] });
});

it('reads a complete search', () => {
  const types = [{ type: 'ADT', count: 2 }];
  const params = { beginDate: '2030-04-01', endDate: '2030-04-08', infantCount: '1', passengers: JSON.stringify({ types }) };
  expect(buildWithParams({ ...route, ...params, searchOriginMacs: 'true', sourceOrganization: 'AGENCY' })).toMatchObject({
    origin: 'BOS',
    destination: 'DEN',
    beginDate: '2030-04-01',
    endDate: '2030-04-08',
    infantCount: 1,
    passengers: { types },
    searchOriginMacs: true,
    codes: { sourceOrganization: 'AGENCY' },
  });
});

// The impossible 30 February gives 2030-03-12, which is the frozen today plus seven days, not
// beginDate plus seven.
it.each([
  [{ beginDate: '<b>soon</b>' }, { beginDate: '2030-03-05', endDate: null }],
  [
    { beginDate: '2030-04-01', endDate: '2030-02-30' },
    { beginDate: '2030-04-01', endDate: '2030-03-12' },
  ],
  [
    { infantCount: 'many', searchOriginMacs: 'TRUE' },
    { infantCount: 0, searchOriginMacs: false },
  ],
  [{ passengers: '{"types":' }, { passengers: { types: [{ type: 'ADT', count: 1 }] } }],
  [
    { passengers: '{"types":[{"type":"CHD","count":"2"},{"type":"DOG","count":1}]}' },
    { passengers: { types: [{ type: 'CHD', count: 2 }] } },
  ],
  [
    { infantCount: '11', passengers: '{"types":[{"type":"ADT","count":12}]}' },
    { infantCount: 9, passengers: { types: [{ type: 'ADT', count: 9 }] } },
  ],
])('accepts only valid values from %o', (params, search) => {
  expect(buildWithParams({ ...route, ...params })).toMatchObject(search);
});

it('requires an origin and a destination', () => {
  expect(() => buildWithParams({ origin: 'BOS' })).toThrow('Origin and destination are required parameters');
});
