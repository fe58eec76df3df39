import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { LiftStatus } from '../../core/model/wire-enums';
import { getSegmentToCheckIn, isCheckedIn, obstacleToOnlineCheckIn } from './journey-to-check-in';

const { Boarded, CheckedIn, Default } = LiftStatus;

/** A journey with a flight for each list of guests. */
const journey = (...flights: LiftStatus[][]) =>
  aJourney({
    journeyKey: 'J',
    segments: flights.map((guests, i) =>
      aSegment({
        segmentKey: `S${i + 1}`,
        passengerSegment: aboard(...guests.map((liftStatus) => ({ liftStatus }))),
      }),
    ),
  });

it.each([
  ['one flight, somebody checked in', journey([CheckedIn, Default]), undefined, false],
  ['two flights, nobody checked in', journey([Default], [Default]), undefined, false],
  ['two flights, everybody checked in for the first', journey([Boarded, CheckedIn], [Default, Default]), 'S2', false],
  ['two flights, somebody checked in for the second', journey([CheckedIn], [Default, CheckedIn]), undefined, false],
  ['two flights, everybody checked in', journey([CheckedIn, Boarded], [CheckedIn, CheckedIn]), undefined, true],
])('knows what is left to check in: %s', (_, each, segmentKey, isDone) => {
  expect([getSegmentToCheckIn(each), isCheckedIn(aBooking({ journeys: [each] }), 'J')]).toEqual([segmentKey, isDone]);
});

it('reports the first request that prevents online check-in', () => {
  const segment = aSegment({
    passengerSegment: aboard(
      ...[['WIFI', 'PETC'], ['UMNR']].map((codes) => ({ ssrs: codes.map((ssrCode) => ({ ssrCode, ssrKey: ssrCode })) })),
    ),
  });
  expect(obstacleToOnlineCheckIn(aJourney({ segments: [segment] }))).toBe('pet_in_cabin');
  expect(obstacleToOnlineCheckIn(journey([Default]))).toBeUndefined();
});
