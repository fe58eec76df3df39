// The reference data of the gateway's booking service.

const STATION = `{
  allowed
  locationDetails { countryCode cityCode provinceStateCode timeZoneCode coordinates { latitude longitude } }
  currencyCode
  inActive
  fullName
  stationCode
  icaoCode
}`;

/**
 * The six list names must match the keys of `PrimaryResources`, since the service takes the answer
 * apart by them. A station comes with a `cityCode` only; its `cityName` is filled in afterwards
 * from the `shortName` of the city with that code.
 */
export const PRIMARY_RESOURCES = {
  operationName: 'primaryResources',
  query: `
    query primaryResources {
      primaryResources {
        cities { cityCode countryCode inActive provinceStateCode shortName }
        countries { countryCode inActive name }
        markets { destination inActive origin }
        stations ${STATION}
        allStations ${STATION}
        productClasses { productClassCode name rank inActive }
        errorCode
        errorMessage
      }
    }`,
};

/**
 * The caller adds the `variables`. `iataStationCode` must stay in the selection, because the
 * answer is keyed by it.
 */
export const STATION_INFORMATION = {
  operationName: 'stationInformation',
  query: `
    query StationInformation($stationCodes: [String!]!) {
      stationInformation(stationCodes: $stationCodes) {
        stations { iataStationCode stationName locationName coordinates { latitude longitude } }
        errorCode
        errorMessage
      }
    }`,
};
