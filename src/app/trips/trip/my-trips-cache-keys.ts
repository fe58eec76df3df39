import { MyTripsCacheKey } from '../../platform/storage/storage-keys';

/** A trip's picture for wide screens and for phones. */
export interface PostcardImage {
  url: string;
  mobileUrl: string;
}

/** Bundled with the app, so that it is available offline. */
export const DEFAULT_POSTCARD = 'assets/images/default_postcard.svg';

/** The keys of a trip's copies on the device, and the pictures for the offline list of trips. */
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

  /** Replaces the trips' own pictures, which need a network. */
  static OverridePostcardURLs<Trip extends object>(this: void, trips: readonly Trip[]): (Trip & { postcardImage: PostcardImage })[] {
    return trips.map((trip) => ({ ...trip, postcardImage: { url: DEFAULT_POSTCARD, mobileUrl: DEFAULT_POSTCARD } }));
  }
}
