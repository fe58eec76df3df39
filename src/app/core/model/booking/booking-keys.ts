import type { Booking, Journey } from './booking';

export const getPassengerKeysFromBooking = ({ passengers }: Booking) => passengers.map(({ value }) => value.passengerKey);

export const getJourneyKeysFromBooking = ({ journeys }: Booking) => journeys.map(({ journeyKey }) => journeyKey);

/** The keys as one text, which tells one trip in hand from another. Empty without flights. */
export const journeyKeysOf = (booking: Booking | null) => (booking ? getJourneyKeysFromBooking(booking).join(' ') : '');

export const getSegmentKeysFromBooking = ({ journeys }: Pick<Booking, 'journeys'>) =>
  journeys.flatMap(({ segments }) => segments.map(({ segmentKey }) => segmentKey));

export const checkBookingAlreadyAdded = (recordLocator: string, bookings: readonly Booking[]) =>
  bookings.some((booking) => booking.recordLocator === recordLocator);

/** The number of guests with a seat, added up over all segments. */
export const getBookingSeatCount = (journeys: readonly Journey[]) =>
  journeys.flatMap(({ segments }) =>
    segments.flatMap(({ passengerSegment }) => passengerSegment.filter(({ value }) => value.seats?.length)),
  ).length;
