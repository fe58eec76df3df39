import { localTimeToUtc } from './local-time-to-utc';

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['west of Greenwich', '2024-05-01T10:00:00', -240, '2024-05-01T14:00:00.000Z'],
    ['east of Greenwich', '2024-05-01T10:00:00', 60, '2024-05-01T09:00:00.000Z'],
    ['at an unknown offset', '2024-05-01T10:00:00', undefined, '2024-05-01T10:00:00.000Z'],
    ['on the last evening of a year', '2024-12-31T21:30:00', -300, '2025-01-01T02:30:00.000Z'],
    ["at an hour that New York's clocks skip", '2024-03-10T02:30:00', -420, '2024-03-10T09:30:00.000Z'],
    ['with a wrong time zone', '2024-05-01T10:00:00.000Z', -240, '2024-05-01T14:00:00.000Z'],
  ])('converts a time %s to UTC', (_, localTime, timeVariant, utc) => {
    expect(localTimeToUtc(localTime, timeVariant)).toBe(utc);
  });
});

it('returns an empty text if a leg has no time', () => {
  expect([undefined, null, '', 'TBD'].map((time) => localTimeToUtc(time, -240))).toEqual(['', '', '', '']);
});
