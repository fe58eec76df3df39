/*
 * Checks how a portal record becomes the app's own flight: number, charter range, station codes,
 * progress and departure date. The cases vary one base record, 90 minutes into a flight of 120,
 * against two stations, one of them without a time zone.
 */
import type { Station } from '../../core/model/resources';
import { formatTimeToGo, readFlight } from './portal-flight';
import type { OnboardFlightInfo } from './portal-records';

const stations = [
  { stationCode: 'LAX', icaoCode: 'KLAX', locationDetails: { timeZoneCode: 'America/Los_Angeles' } },
  { stationCode: 'SJU', icaoCode: 'TJSJ', locationDetails: {} },
] as Station[];

const record = (more: Partial<OnboardFlightInfo>): OnboardFlightInfo => ({
  timestamp: '2027-06-11T20:00:00Z',
  flightDuration: 120,
  timeToGo: 30,
  flightNumber: 'Q3601',
  origin: 'KLAX',
  destination: 'TJSJ',
  flightId: 'one',
  ...more,
});

// 6000 and 6999 both count as charters, their neighbours 5999 and 7000 don't. An airline code
// alone leaves an empty number, which is no charter.
it.each([
  ['Q31234', '1234', false],
  ['1234', '1234', false],
  ['Q36000', '6000', true],
  ['6999', '6999', true],
  ['Q35999', '5999', false],
  ['Q37000', '7000', false],
  ['Q3', '', false],
])('reads the whole flight number in %s, without the airline’s own code', (flightNumber, number, isCharter) => {
  expect(readFlight(record({ flightNumber }), stations)).toMatchObject({ number, isCharter, origin: 'LAX', destination: 'SJU' });
});

it('uses the departure date for an overnight flight', () => {
  // The departure was at 06:00 UTC, which is 23:00 on the 11th in Los Angeles but 15:00 on the
  // 12th in Tokyo, so a date taken in the browser's own zone would fail.
  vi.stubEnv('TZ', 'Asia/Tokyo');
  // Half past midnight in Los Angeles, an hour and a half after departure.
  const flight = record({ timestamp: '2027-06-12T07:30:00Z', flightDuration: 300, timeToGo: 210 });
  expect(readFlight(flight, stations).day).toBe('2027-06-11');
});

it('writes the date in the same way whatever the browser’s own short form is', () => {
  vi.spyOn(Intl.DateTimeFormat.prototype as { format: object }, 'format', 'get').mockReturnValue(() => '6/11/27');
  expect(readFlight(record({}), stations).day).toBe('2027-06-11');
});

it('calculates how far the plane has flown, and keeps the codes of places that the airline doesn’t know', () => {
  expect(readFlight(record({ origin: 'EGLL' }), stations)).toMatchObject({ progress: 75, origin: 'EGLL' });
  expect(readFlight(record({ timeToGo: 150 }), stations).progress).toBe(-25);
});

// Whole days are dropped: 1500 minutes are 25 hours, which leaves 1.
it.each([
  [-5, '0m'],
  [48, '48m'],
  [95, '1h 35m'],
  [1500, '1h 0m'],
])('formats %i minutes as %s', (minutes, text) => expect(formatTimeToGo(minutes)).toBe(text));
