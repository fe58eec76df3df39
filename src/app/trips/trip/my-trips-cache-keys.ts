import { MyTripsCacheKey } from '../../platform/storage/storage-keys';

/** Names a trip's copies on the device. */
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
}
