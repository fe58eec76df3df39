/*
 * Checks durations, layovers and waits on board against small timetables, as numbers and as text.
 * The helper builds legs from local times and derives their UTC times, because the schedule is
 * read in UTC while live times are local.
 */
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { Leg } from '../model/booking/booking';
import { localTimeToUtc } from '../model/time/local-time-to-utc';
import {
  getFlightDurationFromJourney,
  getFlightDurationFromSegment,
  getFlightDurationsFromJourney,
  getLayoverTimesFromJourney,
  getThruWaitTimesFromJourney,
} from './flight-durations';

/** A leg on May 1, 2024, with both times in Denver's time zone. */
const legAt = (legKey: string, departure: string, arrival: string): Leg => {
  const designator = { departure: `2024-05-01T${departure}`, arrival: `2024-05-01T${arrival}` };
  // Denver is six hours behind UTC in May, so 08:00 becomes 14:00 UTC.
  const departureTimeUtc = localTimeToUtc(designator.departure, -360);
  return aLeg({ legKey, designator, legInfo: { departureTimeUtc, arrivalTimeUtc: localTimeToUtc(designator.arrival, -360) } });
};

// Seconds are cut off and not rounded: 1:01:59 counts as 61 minutes. The hours are left out of the
// text when they are 0, but the minutes never are.
it.each([
  ['10:59:00', { hours: 0, minutes: 59 }, '59m'],
  ['11:00:00', { hours: 1, minutes: 0 }, '1h 0m'],
  ['11:01:59', { hours: 1, minutes: 1 }, '1h 1m'],
])('formats the duration of a flight from 10:00:00 to %s', (arrival, duration, text) => {
  const segment = aSegment({ legs: [legAt('a', '10:00:00', arrival)] });
  expect(getFlightDurationFromSegment(segment)).toEqual(duration);
  expect(getFlightDurationFromSegment(segment, true)).toBe(text);
});

it('ignores a clock change on the device, even when UTC times come without a "Z"', () => {
  // New York's clocks skip from 2:00 to 3:00 that night, so times read as local would be only one
  // hour apart.
  vi.stubEnv('TZ', 'America/New_York');
  const leg = aLeg({ legInfo: { departureTimeUtc: '2024-03-10T01:30:00', arrivalTimeUtc: '2024-03-10T03:30:00' } });
  expect(getFlightDurationFromSegment(aSegment({ legs: [leg] }), true)).toBe('2h 0m');
});

describe('a journey of two flights, the first with a stop', () => {
  const journey = aJourney({
    segments: [
      aSegment({ segmentKey: 'first', legs: [legAt('a', '08:00:00', '09:00:00'), legAt('b', '09:40:00', '11:00:00')] }),
      aSegment({ segmentKey: 'second', legs: [legAt('c', '12:05:00', '13:00:00')] }),
    ],
  });
  const estimated = (time: string) => ({ type: 'Estimated' as const, time: `2024-05-01T${time}` });
  // Both arrivals are 25 minutes late, and no departure changes.
  const late = { arrivalDisplayTimes: { b: estimated('11:25:00'), c: estimated('13:25:00') } };

  // The layover shrinks from 11:00–12:05 to 11:25–12:05, which is 40 minutes. The wait after leg
  // `a`, from 09:00 to 09:40, isn't affected.
  it('uses live times where they are known, and the schedule otherwise', () => {
    expect(getFlightDurationFromJourney(journey, true)).toBe('5h 0m');
    expect(getFlightDurationFromJourney(journey, true, late)).toBe('5h 25m');
    expect(getFlightDurationsFromJourney(journey, true, late)).toEqual({ first: '3h 25m', second: '1h 20m' });
    expect(getLayoverTimesFromJourney(journey, true)).toEqual({ first: '1h 5m' });
    expect(getLayoverTimesFromJourney(journey, true, late)).toEqual({ first: '40m' });
    expect(getThruWaitTimesFromJourney(journey, true, late)).toEqual({ a: '40m' });
  });

  // Landing at 12:06 for a departure at 12:05 gives a layover of minus one minute. That voids the
  // duration of the journey, but each flight is still measured by itself.
  it('has a missed connection and no duration when the first flight lands after the second one has left', () => {
    const tooLate = { arrivalDisplayTimes: { b: estimated('12:06:00') } };
    expect(getLayoverTimesFromJourney(journey, true, tooLate)).toEqual({ first: 'Missed' });
    expect(getFlightDurationFromJourney(journey, true, tooLate)).toBe('');
    expect(getFlightDurationsFromJourney(journey, true, tooLate)).toEqual({ first: '4h 6m', second: '55m' });
  });
});

it('has no duration when a partner airline sends no UTC times', () => {
  const partner = aLeg({ legKey: 'partner', legInfo: null });
  const journey = aJourney({ segments: [aSegment({ legs: [legAt('a', '08:00:00', '09:00:00')] }), aSegment({ legs: [partner] })] });
  // A live time alone isn't enough: it is local, and without leg information there is no offset to
  // convert it to UTC.
  const status = { arrivalDisplayTimes: { partner: { type: 'Scheduled', time: partner.designator.arrival } } } as const;
  expect(getFlightDurationFromJourney(journey, true)).toBe('');
  expect(getFlightDurationFromJourney(journey, true, status)).toBe('');
  // Without segments there is no first or last leg, which also counts as unknown.
  expect(getFlightDurationFromJourney({ segments: [] }, true)).toBe('');
});
