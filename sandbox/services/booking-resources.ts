/*
 * Turns the tables of stations, countries and markets into the lists that the gateway answers
 * with. The full lists are built once, when the module loads, and primaryResources hands out that
 * same object on each call. stationInformation picks its stations anew for each request, in a
 * shorter form.
 */
import type { Service } from '../kernel/call';
import { countries } from '../world/countries';
import { markets } from '../world/markets';
import type { Station } from '../world/stations';
import { isStation, stationOf, stations } from '../world/stations';

const coordinates = ({ latitude, longitude }: Station) => ({ latitude, longitude });

const resource = (station: Station) => ({
  allowed: true,
  locationDetails: {
    countryCode: station.country,
    cityCode: station.cityCode,
    provinceStateCode: station.state,
    timeZoneCode: station.zone,
    coordinates: coordinates(station),
  },
  currencyCode: station.currency,
  inActive: false,
  fullName: station.name,
  stationCode: station.code,
  icaoCode: station.icao,
});

/**
 * Keyed by cityCode, so a city with several stations appears once. The station listed last
 * supplies the country, state and name, while the city keeps the place of its first station.
 */
const cities = [...new Map(stations.map((station) => [station.cityCode, station])).values()].map((station) => ({
  cityCode: station.cityCode,
  countryCode: station.country,
  inActive: false,
  provinceStateCode: station.state,
  shortName: station.city,
}));

/**
 * The rank is the position in this list, from 0 for NO to 3 for AZ, so reordering the rows changes
 * the ranks.
 */
const productClasses = [
  ['NO', 'No Flex'],
  ['EZ', 'Qira'],
  ['BZ', 'Qirer'],
  ['AZ', 'Qirest'],
].map(([productClassCode, name], rank) => ({ productClassCode, name, rank, inActive: false }));

const resources = {
  cities,
  countries: countries.map((country) => ({ ...country, inActive: false })),
  markets: markets.map((market) => ({ ...market, inActive: false })),
  stations: stations.map(resource),
  allStations: stations.map(resource),
  productClasses,
  errorCode: null,
  errorMessage: null,
};

/** The gateway's lists of stations, routes and countries. */
export const bookingResources: Service = {
  path: 'gateway/booking',
  operations: {
    primaryResources: { primaryResources: () => resources },
    stationInformation: {
      // Codes that isStation rejects are left out without an error, so the answer can be shorter
      // than the request.
      stationInformation: ({ stationCodes }: { stationCodes: string[] }) => ({
        stations: stationCodes
          .filter(isStation)
          .map(stationOf)
          .map((station) => ({
            iataStationCode: station.code,
            stationName: station.name,
            locationName: station.city,
            coordinates: coordinates(station),
          })),
        errorCode: null,
        errorMessage: null,
      }),
    },
  },
};
