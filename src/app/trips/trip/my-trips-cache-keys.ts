import { MyTripsCacheKey } from '../../platform/storage/storage-keys';

/** A trip's picture, for wide screens and for phones. */
export interface PostcardImage {
  url: string;
  mobileUrl: string;
}

/** Comes with the app, so that it is there without a network too. */
export const DEFAULT_POSTCARD = 'assets/images/default_postcard.svg';

/** Names a trip's copies on the device, and fits the list of trips for it. */
export class MyTripsCacheKeys {
  static BookingCacheKey(this: void, recordLocator: string) {
    return MyTripsCacheKey.MyTripsBookingPrefix + recordLocator;
  }

  static FlightStatusCacheKey(this: void, recordLocator: string) {
    return MyTripsCacheKey.MyTripsFlightStatusPrefix + recordLocator;
  }

  static HotelCacheKey(this: void, recordLocator: string) {
    return MyTripsCacheKey.MyTripsHotelPrefix + recordLocator;
  }

  static StationCacheKey(this: void, recordLocator: string) {
    return MyTripsCacheKey.MyTripsStationPrefix + recordLocator;
  }

  /** The trips' own pictures need the network. */
  static OverridePostcardURLs<Trip extends object>(this: void, trips: readonly Trip[]): (Trip & { postcardImage: PostcardImage })[] {
    return trips.map((trip) => ({ ...trip, postcardImage: { url: DEFAULT_POSTCARD, mobileUrl: DEFAULT_POSTCARD } }));
  }
}
