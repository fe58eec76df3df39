import { journeyEligibleForCheckIn } from '../../core/flight-status/check-in-eligibility';
import type { Booking, Journey, PassengerSegment, Segment } from '../../core/model/booking/booking';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import { hasCheckedIn } from '../../core/model/booking/checked-in';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import { airlineNow } from '../../core/model/time/airline-now';
import { LiftStatus } from '../../core/model/wire-enums';
import { isInExitRow } from '../../core/seats/booked-seats';

/** The queue for bookings whose guests have to acknowledge something first. */
const WATCHLIST = 'YLWVFY';

const guestsOn = ({ passengerSegment }: Segment): PassengerSegment[] => passengerSegment.map(({ value }) => value);

export const isOnWatchlist = ({ queues }: Pick<Booking, 'queues'>) => !!queues?.some(({ code }) => code === WATCHLIST);

/** The first journey that can be checked in online now. Expects the results in the order of the booking's journeys. */
export const getEligibleJourney = (results: readonly FlightStatusResult[], now = airlineNow()) =>
  results.find((result) => journeyEligibleForCheckIn(result.journey, result, now))?.journey;

/** The first journey, upcoming or under way, on which somebody is checked in or has boarded. */
export function alreadyCheckedIntoCurrentOrFutureJourney(results: readonly FlightStatusResult[], now = airlineNow()): Journey | undefined {
  const journeys = results.filter((result) => futureJourneyFilter(result.journey, result, false, now)).map(({ journey }) => journey);
  return journeys.find(({ segments }) => segments.some((segment) => guestsOn(segment).some(hasCheckedIn)));
}

/** Why guests can't travel on the journey that comes next or is under way. A later one isn't the reason why they can't check in now. */
export function lostTextOfNextFlight(results: readonly FlightStatusResult[], now = airlineNow()): string {
  const next = results.find((result) => futureJourneyFilter(result.journey, result, false, now));
  return next ? lostFlightText(next.journey, next) : '';
}

/** The next flight to check in when part of the journey is already checked in; undefined when the whole journey is checked in at once. */
export function getSegmentToCheckIn({ segments }: Journey): string | undefined {
  if (segments.length < 2 || !segments.some((segment) => guestsOn(segment).some(hasCheckedIn))) return undefined;
  return segments.find((segment) => guestsOn(segment).every(({ liftStatus }) => liftStatus === LiftStatus.Default))?.segmentKey;
}

export const areSomeSegmentsCheckedIn = ({ journeys }: Booking) =>
  journeys.some(({ segments }) =>
    segments.some((segment) => guestsOn(segment).some(({ liftStatus }) => liftStatus === LiftStatus.CheckedIn)),
  );

/** The requests that prevent online check-in, by code, with the reason reported to analytics. */
const OBSTACLES: Partial<Record<string, string>> = {
  PETC: 'pet_in_cabin',
  UMNR: 'unaccompanied_minor',
  SSSS: '_other',
  ESAN: '_other',
  ESAV: '_other',
};

export function obstacleToOnlineCheckIn({ segments }: Journey): string | undefined {
  const requests = segments.flatMap(guestsOn).flatMap(({ ssrs }) => ssrs ?? []);
  return requests.map(({ ssrCode }) => OBSTACLES[ssrCode ?? '']).find(Boolean);
}

/** Whether a guest sits in an exit row, where everybody must be able to help. */
export const getExitRowSeat = ({ segments }: Journey) =>
  segments
    .flatMap(guestsOn)
    .flatMap(({ seats }) => seats ?? [])
    .some(isInExitRow);
