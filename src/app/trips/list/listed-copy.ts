/*
 * Turns the saved copy of a whole trip into the short form that the list draws, so that both kinds
 * of trips can be merged and sorted together.
 */
import { dateOf } from '../../core/model/time/calendar-day';
import { DEFAULT_POSTCARD } from '../trip/my-trips-cache-keys';
import type { TripCopy } from '../trip/trip-copies';
import type { TripListItem } from './transform-trips';

/** A trip that was opened on this device, as the offline list shows it. */
export function listedCopy({ booking, stationInformation, hotelBooking }: TripCopy): TripListItem {
  const { journeys } = booking;
  // The first journey decides, so a return trip is listed under the place it goes to and not under
  // home.
  const destination = journeys[0]?.designator.destination ?? '';
  // The dates run from the first departure to the last arrival, which relies on journeys being in
  // travel order. Without journeys, both are derived from undefined and the flight chip is off.
  return {
    recordLocator: booking.recordLocator,
    lastName: booking.passengers[0]?.value.name?.last,
    startDate: dateOf(journeys[0]?.designator.departure),
    endDate: dateOf(journeys.at(-1)?.designator.arrival),
    nextDestination: destination,
    cityName: stationInformation[destination]?.locationName ?? '',
    bookingItems: { flight: !!journeys.length, hotel: !!hotelBooking?.itinerary },
    postcardImage: { url: DEFAULT_POSTCARD, mobileUrl: DEFAULT_POSTCARD },
  };
}
