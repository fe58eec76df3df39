import type { BookingRequest } from '../../core/booking/booking-data-service';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { journeyEligibleForCheckIn } from '../../core/flight-status/check-in-eligibility';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import { isGdsBooking } from '../../core/model/booking/booking-predicates';
import { hasCheckedIn } from '../../core/model/booking/checked-in';
import type { FlightStatusResult, ScheduleChange } from '../../core/model/flights/flight-status';
import type { StationInformationMap } from '../../core/model/resources';
import { getMappedLegStatuses } from './booking-leg-statuses';

/** The next trip as its card shows it. It is stored on the device as JSON, so the fields' names and order are part of the stored format. */
export interface NextTripDisplayData extends Pick<SelfServableInfo, 'selfServableReason' | 'selfServableChoices'> {
  bookingKey: string;
  recordLocator: string;
  /** The changes to the next journey. */
  flightChanges: readonly ScheduleChange[];
  /** The details that open the booking on other pages. */
  retrieveBookingRequest: BookingRequest;
  /** The status of the next journey. */
  statusResult: FlightStatusResult;
  /** As of the last search; `nextTripDisplayData$` keeps it current. */
  eligibleForCheckIn: boolean;
  watchlisted: boolean;
  hasBoardingPass: boolean;
  stationInformation: StationInformationMap;
  /** Who still has to be paid. Missing if nobody is, and in trips that older versions have stored. */
  owedTo?: 'airline' | 'agency';
}

/** The queue for bookings whose guests have to acknowledge something first. */
const WATCHLIST_QUEUE = 'YLWVFY';

export const changesToJourney = ({ journey: { segments } }: FlightStatusResult, changes: readonly ScheduleChange[]) =>
  changes.filter(({ flightReference }) => segments.some((segment) => segment.flightReference === flightReference));

/** Whether everybody has checked in for every flight. */
export const tripHasBoardingPass = ({ segments }: Journey) =>
  segments.every(({ passengerSegment }) => !!passengerSegment.length && passengerSegment.every(({ value }) => hasCheckedIn(value)));

/** Describes the booking's first journey that hasn't arrived yet. Undefined when all are over. */
export function nextTripData(
  booking: Booking,
  { scheduleChanges, selfServableReason, selfServableChoices }: SelfServableInfo,
  stationInformation: StationInformationMap,
  now: number,
): NextTripDisplayData | undefined {
  const results = buildFlightStatusResults(initFlightStatusResults(booking.journeys), getMappedLegStatuses(booking), scheduleChanges, now);
  const statusResult = results.find((result) => futureJourneyFilter(result.journey, result, false, now));
  if (!statusResult) return undefined;
  const recordLocator = booking.recordLocator ?? '';
  return {
    bookingKey: booking.bookingKey ?? '',
    recordLocator,
    flightChanges: changesToJourney(statusResult, scheduleChanges),
    retrieveBookingRequest: { recordLocator, lastName: booking.passengers[0]?.value.name?.last ?? '' },
    statusResult,
    eligibleForCheckIn: journeyEligibleForCheckIn(statusResult.journey, statusResult, now),
    watchlisted: !!booking.queues?.some(({ code }) => code === WATCHLIST_QUEUE),
    hasBoardingPass: tripHasBoardingPass(statusResult.journey),
    selfServableReason,
    selfServableChoices,
    stationInformation,
    owedTo: (booking.breakdown?.balanceDue ?? 0) > 0 ? (isGdsBooking(booking) ? 'agency' : 'airline') : undefined,
  };
}
