import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { isCheckedIn } from '../../core/model/booking/checked-in';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { LegStatus, LiftStatus } from '../../core/model/wire-enums';
import {
  alreadyCheckedIntoCurrentOrFutureJourney,
  getSegmentToCheckIn,
  lostTextOfNextFlight,
  obstacleToOnlineCheckIn,
} from './journey-to-check-in';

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

it('names the flight on which somebody is checked in, even if an earlier one was cancelled', () => {
  const legs = [aLeg({ legInfo: { status: LegStatus.Canceled } })];
  const flights = ([[Default], [Default, CheckedIn]] as const).map((guests, i) => {
    const passengerSegment = aboard(...guests.map((liftStatus) => ({ liftStatus })));
    return { journey: aJourney({ journeyKey: `J${i}`, segments: [aSegment({ passengerSegment, legs: i ? [aLeg()] : legs })] }) };
  });
  const now = Date.parse('2024-04-30T12:00:00Z');
  expect(alreadyCheckedIntoCurrentOrFutureJourney(flights as FlightStatusResult[], now)?.journeyKey).toBe('J1');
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

it.each([
  ['the way out', '2024-04-30T12:00:00Z', [LegStatus.Canceled, LegStatus.Normal], 'OUT'],
  ['the return, long before it', '2024-04-30T12:00:00Z', [LegStatus.Normal, LegStatus.Canceled], undefined],
  ['the return, after the way out', '2024-05-02T12:00:00Z', [LegStatus.Normal, LegStatus.Canceled], 'BACK'],
])('names a cancelled flight as the reason only if it comes next: %s', (_, now, [out, back], named) => {
  const flight = (destination: string, day: string, status?: LegStatus) => {
    const designator = { destination, departure: `${day}T10:00:00`, arrival: `${day}T15:20:00` };
    const legInfo = { status, departureTimeVariant: 0, arrivalTimeVariant: 0 };
    return { journey: aJourney({ segments: [aSegment({ legs: [aLeg({ designator, legInfo })] })] }) } as FlightStatusResult;
  };
  const text = lostTextOfNextFlight([flight('OUT', '2024-05-01', out), flight('BACK', '2024-05-08', back)], Date.parse(now));
  expect(/to (\w+) won't leave/.exec(text)?.[1]).toBe(named);
});
