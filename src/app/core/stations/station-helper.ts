import { US_STATES, US_TERRITORIES } from '../model/forms/us-regions';
import type { City, PrimaryResources, Resource, Station } from '../model/resources';

// Helpers for choosing stations from the reference data.

/** The stations that are sold, each with the name of its city. The names are written into the given stations. */
export const getStationsWithCityNames = (resources?: PrimaryResources | null) => resources && withCityNames(resources.stations, resources);

/** Like `getStationsWithCityNames`, but includes the stations that are not sold. */
export const getAllStationsWithCityNames = (resources?: PrimaryResources | null) =>
  resources && withCityNames(resources.allStations, resources);

function withCityNames(stations: Resource<Station>, { cities }: PrimaryResources) {
  const byCode = new Map<string | null | undefined, City>([...cities.values].reverse().map((city) => [city.cityCode, city]));
  for (const { locationDetails } of stations.values) locationDetails.cityName = byCode.get(locationDetails.cityCode)?.shortName;
  return stations;
}

/** The stations with one of the IATA or ICAO codes, in the order of the source. */
export function getStationsByStationCodes(source: readonly Station[] | PrimaryResources | null | undefined, codes: readonly string[]) {
  const stations = source && 'stations' in source ? source.stations.values : (source ?? []);
  return stations.filter(({ stationCode, icaoCode }) => codes.includes(stationCode) || (!!icaoCode && codes.includes(icaoCode)));
}

/** The stations that can be reached from the origin. */
export const getDestinationsForOrigin = (origin: string, { markets, stations }: PrimaryResources) =>
  stationsOf(
    markets.values.filter((market) => market.origin === origin).map(({ destination }) => destination),
    stations,
  );

/** The stations from which the destination can be reached. */
export const getOriginsForDestination = (destination: string, { markets, stations }: PrimaryResources) =>
  stationsOf(
    markets.values.filter((market) => market.destination === destination).map(({ origin }) => origin),
    stations,
  );

const stationsOf = (codes: string[], { values }: Resource<Station>) =>
  codes.map((code) => values.find(({ stationCode }) => stationCode === code)).filter((station) => station !== undefined);

/** Removes common differences in spelling: capitals, accents, dots and commas. */
const plain = (text?: string | null) =>
  (text ?? '')
    .normalize('NFD')
    .replace(/[\p{M}.,]/gu, '')
    .trim()
    .toLowerCase();

/** Whether the station's code, city or state contains the typed text. States of the United States also match by name. */
export function filterStations(typed: string | null | undefined, { stationCode, locationDetails }: Station) {
  const [text, city, state] = [typed, locationDetails.cityName, locationDetails.provinceStateCode].map(plain) as [string, string, string];
  const stateName = plain(US_STATES[state] ?? US_TERRITORIES[state]);
  // Some travellers type the state after the city.
  return [plain(stationCode), `${city} ${state}`, `${city} ${stateName}`].some((each) => each.includes(text));
}

/** Sorts in place: cities that begin with the typed text, then codes that do, then the others, each by city. */
export function sortStations(stations: Station[], typed?: string | null) {
  const text = plain(typed);
  const key = ({ stationCode, locationDetails: { cityName = '' } }: Station) => {
    const begins = (each: string) => plain(each).startsWith(text);
    return `${begins(cityName) ? 'aaa' : begins(stationCode) ? 'mmm' : 'zzz'}${cityName}`;
  };
  return stations.sort((a, b) => key(a).localeCompare(key(b)));
}
