import type { TripSummary } from '../../core/booking/my-trips-documents';
import { StatusAlertType } from '../../core/booking/my-trips-documents';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import type { Station } from '../../core/model/resources';
import type { PostcardImage } from '../trip/my-trips-cache-keys';
import { DEFAULT_POSTCARD } from '../trip/my-trips-cache-keys';

/** A trip with everything that its card shows. */
export interface TripListItem extends TripSummary {
  postcardImage: PostcardImage;
  /** The city of the next destination; empty for a station that the app doesn't know. */
  cityName: string;
}

/** A member's trips in the airline's order. */
export interface TripLists {
  upcomingTrips: readonly TripListItem[];
  pastTrips: readonly TripListItem[];
}

export const transformTrips = (stations: readonly Station[], trips: readonly TripSummary[]): TripListItem[] =>
  trips.map((trip) => ({
    ...trip,
    postcardImage: { url: trip.postcardImageUrl ?? DEFAULT_POSTCARD, mobileUrl: trip.mobilePostcardImageUrl ?? DEFAULT_POSTCARD },
    cityName: stations.find(({ stationCode }) => stationCode === trip.nextDestination)?.locationDetails.cityName ?? '',
  }));

/** Adds an alert to trips whose flights the airline has moved, unless they already have a more serious one. */
export const markChangedFlights = (trips: readonly TripSummary[], cases: ReadonlyMap<string, SelfServableInfo>): TripSummary[] =>
  trips.map((trip) => {
    const isMoved = !!cases.get(trip.bookingKey ?? '')?.scheduleChanges.length;
    if (!isMoved || trip.statusAlertType === StatusAlertType.alert) return trip;
    return { ...trip, statusAlert: 'Flight Changed', statusAlertType: StatusAlertType.alert };
  });
