/*
 * Checks searching, sorting and joining stations on a small set of made-up reference data. The
 * fixtures hold the awkward cases on purpose: a city listed twice, stations without a city and a
 * route to a station that isn't in the list. They are shared by the tests, so a test that writes
 * into them must work on a copy.
 */
import type { PrimaryResources, Station } from '../model/resources';
import {
  filterStations,
  getDestinationsForOrigin,
  getOriginsForDestination,
  getStationsByStationCodes,
  getStationsWithCityNames,
  sortStations,
} from './station-helper';

/**
 * The full name always holds "International", so that the search for that word can show that full
 * names aren't searched.
 */
const station = (stationCode: string, cityName: string, provinceStateCode: string): Station => ({
  stationCode,
  icaoCode: `K${stationCode}`,
  fullName: `${cityName} International`,
  locationDetails: { cityCode: stationCode, cityName, provinceStateCode },
});
/**
 * Not in alphabetical order, so that an expected order can only come from sorting.
 */
const all = [
  station('OKC', 'Will Rogers', 'OK'),
  station('MCO', 'Orlando', 'FL'),
  station('LAX', 'Los Angeles', 'CA'),
  station('LAS', 'Las Vegas', 'NV'),
];
const resources = {
  stations: { values: all },
  cities: {
    values: [
      { cityCode: 'LAX', shortName: 'Los Angeles' },
      { cityCode: 'LAX', shortName: 'second' },
    ],
  },
  markets: {
    values: [
      { origin: 'LAX', destination: 'MCO' },
      { origin: 'LAX', destination: 'ZZZ' },
      { origin: 'LAS', destination: 'MCO' },
    ],
  },
} as PrimaryResources;
const codes = (stations: readonly Station[]) => stations.map(({ stationCode }) => stationCode);

// For "la", LAS comes first because its city begins with the text, then LAX because its code does.
// Orlando and Oklahoma merely contain it, and follow by city. "[.*" shows that the text isn't used
// as a pattern, and no text at all matches every station.
it.each([
  ['la', ['LAS', 'LAX', 'MCO', 'OKC']],
  ['FLOR', ['MCO']],
  ['international', []],
  ['LÀS VEGÁS, N.V. ', ['LAS']],
  ['los angeles california', ['LAX']],
  ['[.*', []],
  [undefined, ['LAS', 'LAX', 'MCO', 'OKC']],
])('finds and orders stations for "%s"', (typed, found) => {
  expect(
    codes(
      sortStations(
        all.filter((each) => filterStations(typed, each)),
        typed,
      ),
    ),
  ).toEqual(found);
});

it('finds a city with an accent in its name when it is typed without one', () => {
  expect(filterStations('cancun', station('CUN', 'Cancún', ''))).toBe(true);
});

it('finds the routes in both directions between stations that are sold', () => {
  // LAX also has a route to ZZZ, which is left out because no station has that code.
  expect(codes(getDestinationsForOrigin('LAX', resources))).toEqual(['MCO']);
  expect(codes(getOriginsForDestination('MCO', resources))).toEqual(['LAX', 'LAS']);
});

it('finds stations by their IATA or ICAO code', () => {
  // KLAS is asked for first, yet MCO leads: the order is that of the stations, not of the codes.
  expect(codes(getStationsByStationCodes(resources, ['KLAS', 'MCO', 'XXX']))).toEqual(['MCO', 'LAS']);
  expect(getStationsByStationCodes(null, ['LAS'])).toEqual([]);
});

it('assigns a station to the first city with its code, if there is one', () => {
  // The city names are written into the stations, so without the clone the other tests would lose
  // theirs.
  const names = getStationsWithCityNames(structuredClone(resources))!.values.map(({ locationDetails }) => locationDetails.cityName);
  // LAX gets the first of its two cities, not "second". A station without a matching city loses
  // the name it had.
  expect(names).toEqual([undefined, undefined, 'Los Angeles', undefined]);
});
