/*
 * Checks the check-in window of a single flight to the second, then the rules for a whole journey
 * at a moment inside that window. Each case passes its own `now`, so the results don't depend on
 * the clock of the device.
 */
import { aboard, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { FlightStatusResult } from '../model/flights/flight-status';
import { LegStatus, LiftStatus } from '../model/wire-enums';
import { isCheckInOpen, journeyEligibleForCheckIn } from './check-in-eligibility';

/** Leaves at 10:00 in a time zone five hours behind UTC. */
const designator = { departure: '2030-06-11T10:00:00' };
/**
 * The variant is in minutes, so 10:00 local time is 15:00 UTC.
 */
const leg = (status?: LegStatus) => aLeg({ designator, legInfo: { departureTimeVariant: -300, status } });
/**
 * A delay of three hours: 13:00 local time is 18:00 UTC. The cast is needed because only a part of
 * a status is given.
 */
const late = { departureDisplayTimes: { leg: { type: 'Estimated', time: '2030-06-11T13:00:00' } } } as unknown as FlightStatusResult;

// The window runs from 15:00 UTC on the day before. With the delay, both of its ends move to 18:00
// UTC.
it.each([
  { now: '2030-06-10T14:59:59Z', open: false },
  { now: '2030-06-10T15:00:00Z', open: true },
  { now: '2030-06-11T15:00:00.900Z', open: true },
  { now: '2030-06-11T15:00:01Z', open: false },
  { now: '2030-06-10T17:59:59Z', status: late, open: false },
  { now: '2030-06-11T18:00:00Z', status: late, open: true },
])('a flight is open for check-in at $now: $open', ({ now, status, open }) => {
  expect(isCheckInOpen(aSegment({ legs: [leg()] }), status, Date.parse(now))).toBe(open);
});

describe('a journey within its check-in window', () => {
  const flight = (liftStatus: LiftStatus, ...legs: (LegStatus | undefined)[]) =>
    aSegment({ legs: legs.map(leg), passengerSegment: aboard({ liftStatus }) });
  const { Default, CheckedIn } = LiftStatus;

  // In the last case, the first flight supplies the guest and the second the open legs.
  it.each([
    { what: 'with a guest to check in', segments: [flight(Default, undefined)], eligible: true },
    { what: 'whose guests are all checked in', segments: [flight(CheckedIn, LegStatus.Normal)], eligible: false },
    { what: 'that is canceled', segments: [flight(Default, LegStatus.Canceled)], eligible: false },
    {
      what: 'whose second flight is canceled',
      segments: [flight(Default, LegStatus.Normal), flight(Default, LegStatus.Canceled)],
      eligible: false,
    },
    { what: 'with one leg closed', segments: [flight(Default, LegStatus.Normal, LegStatus.Closed)], eligible: false },
    {
      what: 'whose second flight is still open',
      segments: [flight(Default, LegStatus.Closed), flight(CheckedIn, LegStatus.Normal)],
      eligible: true,
    },
  ])('$what can be checked in: $eligible', ({ segments, eligible }) => {
    // Three hours before departure, so only the statuses decide.
    expect(journeyEligibleForCheckIn(aJourney({ segments }), null, Date.parse('2030-06-11T12:00:00Z'))).toBe(eligible);
  });
});
