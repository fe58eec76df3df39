/*
 * Checks up to when a booked journey can be edited, changed, stripped of extras or refunded. The
 * current time is passed in as a UTC instant, so each case sits at a known distance from the same
 * departure. The time limits run under two device time zones, because a local time parsed in the
 * device's zone would shift them.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { LiftStatus } from '../wire-enums';
import { FlightStatus } from './flight-status';
import {
  DOT24hourRefund,
  getAdjustOrCancelJourneyInfo,
  getEditJourneyInfo,
  getRemoveFromJourneyInfo,
  isJourneyWithin24Hours,
} from './journey-restrictions';

// Leaves Denver at 10:00, which is 16:00 in UTC.
const journey = aJourney();
const boarded = aJourney({ segments: [aSegment({ passengerSegment: aboard({}, { liftStatus: LiftStatus.Boarded }) })] });
/**
 * Status packs are looked up by journey key, so this key has to match that of the journeys above.
 */
const cancelled = { statusPacks: { journey: { status: FlightStatus.Cancelled, description: '', statuses: [] } } };
const at = (time: string) => Date.parse(`2024-05-01T${time}Z`);

const noEdit = 'Flights that depart within the next 15 minutes cannot be edited';
const noChange = 'Flights that depart within the next hour cannot be changed or canceled';

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  // The cases fall on either side of the 60-minute, 15-minute and departure limits. A departed
  // flight gets its own message because that check runs first.
  it.each([
    ['an hour and a minute', '14:59:00', '', ''],
    ['50 minutes', '15:10:00', '', noChange],
    ['10 minutes', '15:50:00', noEdit, noChange],
    ['-1 minute', '16:01:00', 'Past flights cannot be edited', 'Past flights cannot be changed or canceled.'],
  ])('knows what can be changed %s before departure', (_, time, editMessage, changeMessage) => {
    expect(getEditJourneyInfo(journey, null, at(time))).toEqual({ canEdit: !editMessage, restrictedMessage: editMessage });
    expect(getAdjustOrCancelJourneyInfo(journey, null, at(time))).toEqual({ canAdjust: !changeMessage, restrictedMessage: changeMessage });
  });

  // Both ends of the window count as inside: exactly 24 hours before departure and the moment of
  // departure itself.
  it.each([
    ['2024-04-30T15:59:59Z', false],
    ['2024-04-30T16:00:00Z', true],
    ['2024-05-01T16:00:00Z', true],
    ['2024-05-01T16:00:01Z', false],
  ])('allows no removals in the last 24 hours before departure: at %s %s', (now, within) => {
    expect(isJourneyWithin24Hours(journey, null, Date.parse(now))).toBe(within);
    expect(getRemoveFromJourneyInfo(journey, null, Date.parse(now)).canRemove).toBe(!within);
  });

  // A refund needs at most 24 hours since booking and more than 168 hours from booking to
  // departure. Booked on April 24 at 15:59, the 168 hours end on May 1 at 15:59, one minute before
  // the flight leaves.
  it.each([
    ['23 hours after booking, 8 days ahead', '2024-04-23T15:00:00Z', 23, true],
    ['25 hours after booking, 8 days ahead', '2024-04-23T15:00:00Z', 25, false],
    ['an hour after booking, 6 days ahead', '2024-04-25T16:00:00Z', 1, false],
    ['an hour after booking, a minute more than 7 days ahead', '2024-04-24T15:59:00', 1, true],
  ])('refunds the whole price %s (booked %s, %d hours ago): %s', (_, bookedDate, hours, refund) => {
    // Ends the text in exactly one Z, so a booking date without a zone is read as UTC here too.
    const now = Date.parse(bookedDate.replace(/Z?$/, 'Z')) + hours * 3_600_000;
    expect(DOT24hourRefund(aBooking({ info: { bookedDate } }), journey, now)).toBe(refund);
  });
});

it('lets guests change a flight that the airline cancelled even after its departure time, unless one has boarded', () => {
  expect(getAdjustOrCancelJourneyInfo(journey, cancelled, at('18:00:00')).canAdjust).toBe(true);
  expect(getAdjustOrCancelJourneyInfo(boarded, cancelled, at('18:00:00')).canAdjust).toBe(false);
  // Six hours ahead the time alone would allow a change, so the refusal comes from the boarded
  // guest.
  expect(getAdjustOrCancelJourneyInfo(boarded, null, at('10:00:00')).restrictedMessage).toBe(noChange);
});

it('uses the new time of a late flight', () => {
  const late = { departureDisplayTimes: { first: { type: 'Estimated' as const, time: '2024-05-01T13:00:00' } } };
  // The live time is found by the key of the journey's very first leg. 13:00 in Denver is 19:00
  // UTC, so at 17:00 the flight is still two hours away, although its booked departure has passed.
  const connecting = aJourney({ segments: [aSegment({ legs: [aLeg({ legKey: 'first' })] }), aSegment()] });
  expect(getEditJourneyInfo(connecting, late, at('17:00:00')).canEdit).toBe(true);
});
