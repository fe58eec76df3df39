type Text = string | null;

export interface Coordinates {
  latitude: string;
  longitude: string;
}

/** A list of reference data, and the time until which it counts as fresh. */
export interface Resource<T> {
  values: T[];
  /** Epoch milliseconds. */
  expiration: number | null;
}

/** Cities, countries, routes, stations and product classes that every feature reads. */
export interface PrimaryResources {
  cities: Resource<City>;
  countries: Resource<Country>;
  markets: Resource<Market>;
  stations: Resource<Station>;
  /** Includes stations that are not sold. */
  allStations: Resource<Station>;
  productClasses: Resource<ProductClassResource>;
}

export interface City {
  cityCode: string;
  countryCode?: Text;
  inActive?: boolean | null;
  provinceStateCode?: Text;
  shortName: string;
}

export interface Country {
  countryCode: string;
  inActive?: boolean | null;
  name: string;
}

/** A route in one direction. */
export interface Market {
  origin: string;
  destination: string;
  inActive?: boolean | null;
}

export interface Station {
  stationCode: string;
  icaoCode?: Text;
  fullName: string;
  currencyCode?: Text;
  allowed?: boolean | null;
  inActive?: boolean | null;
  locationDetails: {
    countryCode?: Text;
    cityCode?: Text;
    provinceStateCode?: Text;
    timeZoneCode?: Text;
    coordinates?: Coordinates | null;
    /** Added by the app from the cities. */
    cityName?: string;
  };
}

export interface ProductClassResource {
  productClassCode: string;
  name?: Text;
  rank?: number | null;
  inActive?: boolean | null;
}

/** How a station is described to travellers. */
export interface StationInformation {
  iataStationCode: string;
  stationName?: Text;
  locationName?: Text;
  coordinates?: Coordinates | null;
}

/** By IATA station code. */
export type StationInformationMap = Record<string, StationInformation>;
