/*
 * Checks what flightNotice says about a flight that is late, moved or cancelled. One builder makes
 * the status, the airline's choices and the old departure fit together, and the tables vary them.
 * The first table is about how far the flight is off and what the guests are promised, the second
 * about their next step when they see no choices.
 */
import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import type { SelfServableInfo } from '../../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN, SelfServableReason } from '../../../core/booking/self-service/self-servable-info';
import { SelfServableChoice } from '../../../core/model/booking/request-codes';
import type { FlightStatusResult } from '../../../core/model/flights/flight-status';
import { FlightStatus } from '../../../core/model/flights/flight-status';
import { LegStatus } from '../../../core/model/wire-enums';
import type { LoadedTrip } from '../../trip/trip-service';
import { flightNotice } from './flight-notice';

const { ACKNOWLEDGE, CREDIT, FARE_OVERRIDE, REFUND } = SelfServableChoice;
const { Cancelled, Change, Delayed } = FlightStatus;

/** A flight that was to leave at ten o'clock on March 2. */
function disturbed(status: FlightStatus, choices: SelfServableChoice[], more: Partial<LoadedTrip> = {}, departure = '2024-03-02T10:00:00') {
  const designator = { departure, arrival: '2024-03-02T15:00:00' };
  // Only a cancellation reaches the leg. A late or moved flight keeps a normal one, so its guests
  // can still travel as booked.
  const legInfo = { status: status === Cancelled ? LegStatus.Canceled : LegStatus.Normal };
  // The reference ties this segment to the entry in journeyChanges below, which holds the old
  // departure.
  const journey = aJourney({ segments: [aSegment({ flightReference: 'flight', legs: [aLeg({ designator, legInfo })] })] });
  const known = aLoadedTrip({ booking: aBooking({ journeys: [journey], guests: [{}] }) });
  const pack = { status, description: '', statuses: [] };
  // An hour from now, so that the delayed departure is still ahead whenever the tests run.
  const displayTimeUTC = new Date(Date.now() + 3_600_000).toISOString();
  const result = {
    ...known.flightStatusResults[0]!,
    journey,
    statusPacks: { [journey.journeyKey]: pack },
    delays: { [`${journey.segments[0]!.legs[0]!.legKey}departure`]: { message: '', minutes: 45, displayTimeUTC } },
  } as Partial<FlightStatusResult> as FlightStatusResult;
  // A status that isn't listed falls back to the reason Delayed.
  const reasons: Partial<Record<FlightStatus, SelfServableReason>> = {
    [Cancelled]: SelfServableReason.Iroped,
    [Change]: SelfServableReason.ScheduleChanged,
  };
  // The overrides are spread last, so a case that passes its own selfServableInfo replaces the
  // choices given as an argument.
  return {
    ...known,
    journeyStatusPacks: [pack],
    flightStatusResults: [result],
    selfServableInfo: {
      selfServableReason: reasons[status] ?? SelfServableReason.Delayed,
      selfServableChoices: choices,
      scheduleChanges: [],
    },
    flags: {
      ...known.flags,
      journeyChanges: [{ flightReference: 'flight', oldDepartureDate: '2024-03-02T10:00:00Z' }],
    },
    ...more,
  };
}

// The extents count from the old departure at 10:00: 11:35 is 1h 35m later and 9:59 is 1 minute
// earlier. March 4 at 9:00 is 47 hours later, yet is expected as 2 days. In the second row a
// credit is offered next to the refund, but the advice leaves it out.
it.each<[string, LoadedTrip, extent: string, advice: string]>([
  ['a short delay', disturbed(Delayed, []), '45 minutes', ''],
  ['a delay with a refund', disturbed(Delayed, [REFUND, CREDIT, ACKNOWLEDGE]), '45 minutes', 'Keep it or get a refund.'],
  [
    'a later flight',
    disturbed(Change, [REFUND, FARE_OVERRIDE, ACKNOWLEDGE], {}, '2024-03-02T11:35:00'),
    '1h 35m later',
    'Keep it, rebook or get a refund.',
  ],
  ['an earlier flight with only a credit', disturbed(Change, [CREDIT], {}, '2024-03-02T09:59:00'), '1 minute earlier', 'Get a credit.'],
  ['a flight on another day', disturbed(Change, [], {}, '2024-03-04T09:00:00'), '2 days later', ''],
  ['a cancelled flight', disturbed(Cancelled, [REFUND, FARE_OVERRIDE]), '', 'Rebook or get a refund.'],
])('says by how much %s is off, and promises only what the airline offers', (_, trip, extent, advice) => {
  expect(flightNotice(trip, 0)).toMatchObject({ extent, advice, help: undefined });
});

const unknown = (how: SelfServableInfo['unknown']): Partial<LoadedTrip> => ({ selfServableInfo: { ...NOTHING_OPEN, unknown: how } });

// helpWithLostFlight gives up without a network, for a flight that isn't lost, and when there is a
// choice to make, which accounts for the three undefined rows. Otherwise it passes on the unknown
// reason, or 'support' if there is none.
it.each<[string, LoadedTrip, string | undefined]>([
  ['a signed-out guest', disturbed(Cancelled, [], unknown('logIn')), 'logIn'],
  ['the owner, who has no choices', disturbed(Cancelled, []), 'support'],
  ['the owner, if the choices can’t be read', disturbed(Cancelled, [], unknown('tryAgain')), 'tryAgain'],
  ['the owner, who has choices', disturbed(Cancelled, [REFUND]), undefined],
  ['a guest without a network', disturbed(Cancelled, [], { offlineView: true }), undefined],
  ['a guest whose flight is late', disturbed(Delayed, [], unknown('logIn')), undefined],
])('offers a next step after a cancellation to %s', (_, trip, help) => {
  expect(flightNotice(trip, 0).help).toBe(help);
});
