import type { Booking } from '../../model/booking/booking';
import { futureJourneyFilter } from '../../model/booking/booking-filters';
import { bookingStatusFlags } from '../../model/booking/booking-status-flags';
import type { FlightStatusResult, ScheduleChange } from '../../model/flights/flight-status';
import type { BookingRequest } from '../booking-data-service';
import { requestOf } from '../booking-data-service';
import type { SelfServableInfo } from './self-servable-info';

/** A booking with the status of its flights and the decisions that are still open. */
export interface ChangedTrip {
  booking: Booking;
  flightStatusResults: readonly FlightStatusResult[];
  selfServableInfo: SelfServableInfo;
}

/** The details and choices that a guest sees for a booking that the airline has changed. */
export interface ChangedFlightInfo extends Pick<SelfServableInfo, 'selfServableReason' | 'selfServableChoices'> {
  addOns: NonNullable<Booking['addOns']>;
  bookingKey: string;
  bookingContacts: NonNullable<Booking['contacts']>;
  /** All flights of the trip, because the guests' choice may apply to all of them. */
  journeys: Booking['journeys'];
  /** Only for journeys that are cancelled, changed or delayed. */
  relevantFlightStatusResults: readonly FlightStatusResult[];
  recordLocator: string;
  retrieveBookingRequest: BookingRequest;
  flightChanges: readonly ScheduleChange[];
}

export const getChangesAndCancelations = (trips: readonly ChangedTrip[]): ChangedFlightInfo[] => trips.map(changesOf);

function changesOf({ booking, flightStatusResults, selfServableInfo }: ChangedTrip): ChangedFlightInfo {
  const flags = bookingStatusFlags(booking, flightStatusResults, selfServableInfo);
  const isRelevant = (i: number) => flags.journeyCanceledFlags[i] || flags.journeyChangedFlags[i] || flags.journeyDelayedFlags[i];
  const [first] = booking.journeys;
  const isAhead = !!first && futureJourneyFilter(first, flightStatusResults[0], true);
  return {
    addOns: isAhead ? (booking.addOns ?? []) : [],
    bookingKey: booking.bookingKey ?? '',
    bookingContacts: booking.contacts ?? [],
    journeys: booking.journeys,
    relevantFlightStatusResults: flightStatusResults.filter((_, i) => isRelevant(i)),
    recordLocator: booking.recordLocator ?? '',
    retrieveBookingRequest: requestOf(booking),
    flightChanges: flags.journeyChanges,
    selfServableReason: selfServableInfo.selfServableReason,
    selfServableChoices: selfServableInfo.selfServableChoices,
  };
}
