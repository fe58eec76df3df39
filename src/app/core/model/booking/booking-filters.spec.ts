import { aBooking, aJourney, aLeg, aSegment } from '../../../../testing/bookings';
import { journeyDateTimeInUtc } from '../flights/journey-times';
import {
  adjustableJourneyFilter,
  futureBookingFilter,
  futureJourneyFilter,
  futurePlusRecentBookingFilter,
  futureSegmentFilter,
  modifiableJourneyFilter,
  pastJourneyFilter,
} from './booking-filters';

// Leaves Denver at 10:00, which is 16:00 in UTC, and reaches Tampa at 15:20, which is 19:20 in UTC.
const journey = aJourney();
const late = { departureDisplayTimes: { leg: { type: 'Estimated' as const, time: '2024-05-01T13:00:00' } } };
const at = (time: string) => Date.parse(`2024-05-01T${time}Z`);

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    // now, future, past, adjustable, modifiable
    ['14:59:59', true, false, true, true],
    ['15:01:00', true, false, false, true],
    ['15:44:00', true, false, false, true],
    ['15:46:00', true, false, false, false],
    ['16:00:00.900', false, false, false, false],
    ['16:00:01', false, true, false, false],
  ])('classifies a 16:00 departure at %s', (time, future, past, adjustable, modifiable) => {
    const now = at(time);
    expect([
      futureJourneyFilter(journey, null, true, now),
      pastJourneyFilter(journey, null, true, now),
      adjustableJourneyFilter(journey, null, true, now),
      modifiableJourneyFilter(journey, null, true, now),
    ]).toEqual([future, past, adjustable, modifiable]);
  });

  it('uses the live time of a late flight, and the last leg for an arrival', () => {
    expect(futureJourneyFilter(journey, late, true, at('17:00:00'))).toBe(true);
    expect(futureSegmentFilter(journey.segments[0]!, undefined, false, at('19:19:00'))).toBe(true);
    expect(futureSegmentFilter(journey.segments[0]!, undefined, false, at('19:21:00'))).toBe(false);
  });
});

it('works out the offset of a leg that has only UTC times', () => {
  const legInfo = { departureTimeUtc: '2024-05-01T16:00:00Z', arrivalTimeUtc: '2024-05-01T19:20:00Z' };
  const enriched = aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo })] })] });
  expect(journeyDateTimeInUtc(enriched, late, true)).toBe('2024-05-01T19:00:00.000Z');
  expect(journeyDateTimeInUtc(enriched, null, false)).toBe('2024-05-01T19:20:00.000Z');
});

it('counts a booking as future while one of its journeys is, each by its own status', () => {
  const booking = aBooking({ journeys: [journey, journey] });
  expect(futureBookingFilter(booking, [], true, at('17:00:00'))).toBe(false);
  expect(futureBookingFilter(booking, [null, late], true, at('17:00:00'))).toBe(true);
});

it.each([
  ['2024-05-08T17:00:00Z', true],
  ['2024-05-10T15:00:00Z', false],
])('decides at %s whether a trip on May 1 is recent', (now, recent) => {
  expect(futurePlusRecentBookingFilter(aBooking(), 8, Date.parse(now))).toBe(recent);
});
