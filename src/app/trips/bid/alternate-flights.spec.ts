import { aLeg, aSegment } from '../../../testing/bookings';
import { distanceFromCurrentFlight, lineBreakdown } from './alternate-flight-display';
import type { AlternateJourney } from './alternate-flights';
import { alternateFlightsByDate, alternateJourneys } from './alternate-flights';

const journey = (journeyKey: string, departure: string, segments = [aSegment({ legs: [aLeg({ designator: { departure } })] })]) =>
  ({ journeyKey, designator: { origin: 'DEN', destination: 'TPA', departure, arrival: departure }, segments }) as AlternateJourney;

const keysOf = (journeys: AlternateJourney[]) => journeys.map(({ journeyKey }) => journeyKey);

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it('offers flights that haven’t left yet, except the current one', () => {
    // Denver is six hours behind UTC.
    const found = [journey('own', '2024-05-01T12:00:00'), journey('gone', '2024-05-01T09:59:00'), journey('later', '2024-05-01T10:01:00')];
    const trips = [
      { journeysAvailableByMarket: { 'DEN|TPA': found, 'DEN|MCO': [journey('elsewhere', '2024-05-01T12:00:00')] } },
      { journeysAvailableByMarket: {} },
      { journeysAvailableByMarket: { 'DEN|TPA': [journey('tomorrow', '2024-05-02T08:00:00')] } },
    ];
    const now = Date.parse('2024-05-01T16:00:00Z');
    expect(keysOf(alternateJourneys([{ trips }], ['own', undefined], now))).toEqual(['later', 'tomorrow']);
    expect([null, [], [{}]].map((results) => alternateJourneys(results, [], now))).toEqual([[], [], []]);
  });

  it.each([
    ['2024-05-02T09:00:00', '23 hours after current flight'],
    ['2024-05-02T12:00:00', '1 day after current flight'],
    ['2024-05-01T10:45:00', '45 minutes after current flight'],
    ['2024-05-01T08:00:00Z', '2 hours before current flight'],
    ['2024-05-01T10:00:00', 'Same time as current flight'],
  ])('shows how far away a departure at %s is', (departure, told) => {
    expect(distanceFromCurrentFlight(departure, '2024-05-01T10:00:00')).toBe(told);
  });
});

it('groups flights on other days by day, and flights on the same day by departure', () => {
  const departures = ['05-02T08:00', '05-01T18:00', '05-02T07:00', '05-01T12:00', '05-01T18:00', '04-30T22:00'];
  const groups = alternateFlightsByDate(
    departures.map((departure, i) => journey(String(i), `2024-${departure}:00`)),
    '2024-05-01T10:00:00',
  );
  expect(groups.map(([, journeys]) => keysOf(journeys))).toEqual([['5'], ['3'], ['1', '4'], ['0', '2']]);
});

it('shows every stop, with the connection time when guests change planes', () => {
  const leg = (origin: string, destination: string, departureTimeUtc: string, arrivalTimeUtc: string) =>
    aLeg({ designator: { origin, destination }, legInfo: { departureTimeUtc, arrivalTimeUtc } });
  const through = [leg('DEN', 'AUS', '2024-05-01T10:00', '2024-05-01T12:00'), leg('AUS', 'ATL', '2024-05-01T13:00', '2024-05-01T15:00')];
  const onward = [leg('ATL', 'TPA', '2024-05-01T16:20', '2024-05-01T17:30')];
  const segments = [through, onward].map((legs, i) => aSegment({ segmentKey: String(i), legs }));
  const stops = lineBreakdown(journey('a', '2024-05-01T04:00:00', segments));
  expect(stops.map(({ primary, secondary }) => `${primary} ${secondary}`.trim())).toEqual(['DEN', 'ZuvedIdov AUS', 'ATL 1h 20m', 'TPA']);
});
