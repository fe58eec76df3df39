import { journeyEligibleForCheckIn } from '../../core/flight-status/check-in-eligibility';
import type { Booking, Journey, PassengerSegment, Segment } from '../../core/model/booking/booking';
import { futureJourneyFilter } from '../../core/model/booking/booking-filters';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { LiftStatus } from '../../core/model/wire-enums';

/** The queue in which a booking waits whose guests have to acknowledge something. */
const WATCHLIST = 'YLWVFY';

const staysOn = ({ passengerSegment }: Segment): PassengerSegment[] => passengerSegment.map(({ value }) => value);
const isIn = ({ liftStatus }: PassengerSegment) => liftStatus === LiftStatus.CheckedIn || liftStatus === LiftStatus.Boarded;

export const isOnWatchlist = ({ queues }: Pick<Booking, 'queues'>) => !!queues?.some(({ code }) => code === WATCHLIST);

/** The first journey that can be checked in online now. The results stand in the order of the booking's journeys. */
export const getEligibleJourney = (results: readonly FlightStatusResult[], now = Date.now()) =>
  results.find((result) => journeyEligibleForCheckIn(result.journey, result, now))?.journey;

/** The next journey to arrive, if somebody is checked in or has boarded on one that is still ahead or under way. */
export function alreadyCheckedIntoCurrentOrFutureJourney(results: readonly FlightStatusResult[], now = Date.now()): Journey | undefined {
  const journeys = results.filter((result) => futureJourneyFilter(result.journey, result, false, now)).map(({ journey }) => journey);
  return journeys.some(({ segments }) => segments.some((segment) => staysOn(segment).some(isIn))) ? journeys[0] : undefined;
}

/** Of a journey that is checked in in part, the flight that comes next; nothing where the whole journey is checked in at once. */
export function getSegmentToCheckIn({ segments }: Journey): string | undefined {
  if (segments.length < 2 || !segments.some((segment) => staysOn(segment).some(isIn))) return undefined;
  return segments.find((segment) => staysOn(segment).every(({ liftStatus }) => liftStatus === LiftStatus.Default))?.segmentKey;
}

export const areSomeSegmentsCheckedIn = ({ journeys }: Booking) =>
  journeys.some(({ segments }) =>
    segments.some((segment) => staysOn(segment).some(({ liftStatus }) => liftStatus === LiftStatus.CheckedIn)),
  );

/** Whether nobody of the journey, or of that one flight of it, is left to check in. */
export function isCheckedIn({ journeys }: Booking, journeyKey: string, segmentKey?: string) {
  const all = journeys.find((journey) => journey.journeyKey === journeyKey)?.segments ?? [];
  const segments = segmentKey ? all.filter((segment) => segment.segmentKey === segmentKey) : all;
  return segments.length > 0 && segments.every((segment) => staysOn(segment).every(isIn));
}

/** What keeps a journey from being checked in online, by the code of a guest's request, as analytics counts it. */
const OBSTACLES: Partial<Record<string, string>> = {
  PETC: 'pet_in_cabin',
  UMNR: 'unaccompanied_minor',
  SSSS: '_other',
  ESAN: '_other',
  ESAV: '_other',
};

export function obstacleToOnlineCheckIn({ segments }: Journey): string | undefined {
  const requests = segments.flatMap(staysOn).flatMap(({ ssrs }) => ssrs ?? []);
  return requests.map(({ ssrCode }) => OBSTACLES[ssrCode ?? '']).find(Boolean);
}

/** Whether a guest sits where everybody must be able to help. */
export const getExitRowSeat = ({ segments }: Journey) =>
  segments
    .flatMap(staysOn)
    .flatMap(({ seats }) => seats ?? [])
    .some(({ seatInformation }) => seatInformation?.propertyList?.some(({ key, value }) => key === 'EXITROW' && value === 'TRUE'));
