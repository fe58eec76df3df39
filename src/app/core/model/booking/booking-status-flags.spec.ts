/*
 * Checks the flags worked out for a booking, which come as lists with one entry per journey in the
 * booking's order. `journeyOf` builds journeys from leg states, and the current time is passed in
 * as the last argument, so the results do not depend on the clock.
 */
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import type { DelayNotice } from '../flights/flight-status';
import { LegStatus, LiftStatus } from '../wire-enums';
import type { Journey, Leg } from './booking';
import { bookingStatusFlags } from './booking-status-flags';

/** A journey that leaves Denver at 16:00 in UTC and has one leg for each given state. */
const journeyOf = (flightReference: string, ...states: (LegStatus | undefined)[]): Journey =>
  aJourney({
    journeyKey: flightReference,
    segments: states.map((status, i): Journey['segments'][number] => {
      // The leg key and the flight reference are the same text: the second flight of journey `b`
      // is `b 1`. The tests below use these texts to address schedule changes and delays.
      const leg: Leg = aLeg({ legKey: `${flightReference} ${i}` });
      return aSegment({ flightReference: `${flightReference} ${i}`, legs: [{ ...leg, legInfo: { ...leg.legInfo, status } }] });
    }),
  });

const { Normal, Closed, Canceled } = LegStatus;
/**
 * Four hours before the departure at 16:00, while `departed` is one hour after it.
 */
const early = Date.parse('2024-05-01T12:00:00Z');
const departed = Date.parse('2024-05-01T17:00:00Z');
const minutes = (count: number) => ({ minutes: count }) as DelayNotice;

it('flags each journey by the state of its legs', () => {
  const booking = aBooking({
    journeys: [journeyOf('a', Normal, Normal), journeyOf('b', Closed, Normal), journeyOf('c', Closed, Canceled)],
  });
  // One cancelled leg marks all of `c` as cancelled. Journey `b`, with one closed and one normal
  // leg, gets none of the four flags, as a journey is closed only when all its legs are.
  expect(bookingStatusFlags(booking, null, {}, departed)).toMatchObject({
    journeyCanceledFlags: [false, false, true],
    journeyAdjustableFlags: [false, false, true],
    journeyReimbursableFlags: [true, false, false],
    journeyClosedFlags: [false, false, false],
  });
  expect(bookingStatusFlags(aBooking({ journeys: [journeyOf('a', Closed, Closed)] }), null, {}, early).journeyClosedFlags).toEqual([true]);
});

it('allows no changes to a journey once a guest has boarded', () => {
  const passengerSegment = aboard({ liftStatus: LiftStatus.Boarded });
  const booking = aBooking({ journeys: [aJourney(), aJourney({ segments: [aSegment({ passengerSegment })] })] });
  // The time is well before departure, so the boarded guest alone blocks the second journey. The
  // first is not affected.
  expect(bookingStatusFlags(booking, null, {}, early).journeyAdjustableFlags).toEqual([true, false]);
});

it('finds the rescheduled journeys, and ignores changes to flights that have left or belong to no journey', () => {
  const booking = aBooking({ journeys: [journeyOf('a', Normal), journeyOf('b', Normal, Normal)] });
  // Status is given per journey, null for the first. Read as Denver time, 13:00 in May is 19:00 in
  // UTC, so `b` has not left at 17:00 while `a` has. Of the three changes, just the one for `b 1`
  // remains.
  const late = { departureDisplayTimes: { 'b 0': { type: 'Estimated' as const, time: '2024-05-01T13:00:00' } } };
  const scheduleChanges = ['a 0', 'b 1', 'elsewhere'].map((flightReference) => ({ flightReference, newFlightNumber: '7' }));
  const { journeyChangedFlags, journeyChanges } = bookingStatusFlags(booking, [null, late], { scheduleChanges }, departed);
  expect(journeyChangedFlags).toEqual([false, true]);
  expect(journeyChanges).toEqual([scheduleChanges[1]]);
});

// Delays are keyed by flight reference and direction joined without a space, as in `a 1arrival`. A
// notice of 0 minutes is no delay, and one for a flight that has already landed no longer counts.
it.each([
  ['a late departure', { 'a 0departure': minutes(1) }, Normal, early, true],
  ['a late arrival of the second flight', { 'a 1arrival': minutes(20) }, Normal, early, true],
  ['no delay', { 'a 0departure': minutes(0) }, Normal, early, false],
  ['a delay of a cancelled journey', { 'a 0departure': minutes(90) }, Canceled, early, false],
  ['a delay of a flight that has arrived', { 'a 0arrival': minutes(5) }, Normal, Date.parse('2024-05-01T20:00:00Z'), false],
])('knows whether a journey is delayed: %s', (_, delays, state, now, delayed) => {
  // `state` applies to the second flight. In the cancelled case the delay belongs to the first,
  // yet the journey as a whole is not delayed.
  const booking = aBooking({ journeys: [journeyOf('a', Normal, state)] });
  expect(bookingStatusFlags(booking, [{ delays }], {}, now).journeyDelayedFlags).toEqual([delayed]);
});
