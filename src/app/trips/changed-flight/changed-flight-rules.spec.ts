import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import type { ChangedFlightInfo } from '../../core/booking/self-service/changed-flight-info';
import { SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { AddOnStatus, AddOnType, LegStatus } from '../../core/model/wire-enums';
import { cancelsCar } from './is-significant-change';
import { originalJourney } from './original-journey';
import { getOrderedOptions, interruptionOf, titleWordOf } from './resolution-options';

const { REFUND, CREDIT, ACKNOWLEDGE, FARE_OVERRIDE } = SelfServableChoice;
const { Delayed, Iroped, ScheduleChanged, ScheduleChangedCanceled } = SelfServableReason;

const leaving = (departure: string) => {
  const segments = [aSegment({ legs: [aLeg({ designator: { departure } })] })];
  return { journey: aJourney({ segments }) } as FlightStatusResult;
};
const missed = () => {
  const [early, late] = [aSegment({ legs: [aLeg({ legKey: 'early' })] }), aSegment({ legs: [aLeg({ legKey: 'late' })] })];
  return {
    journey: aJourney({ segments: [early, late] }),
    arrivalDisplayTimes: { early: { type: 'Estimated', time: '2024-05-01T12:24:00' } },
    gateClosedDisplayTimes: { late: { type: 'Scheduled', time: '2024-05-01T09:45:00' } },
  } as Partial<FlightStatusResult> as FlightStatusResult;
};
const aCase = (info: Partial<ChangedFlightInfo>): ChangedFlightInfo => ({
  addOns: [],
  bookingKey: 'key',
  bookingContacts: [],
  journeys: [],
  relevantFlightStatusResults: [leaving('2024-05-02T00:15:00')],
  recordLocator: 'K7QM2X',
  retrieveBookingRequest: { recordLocator: 'K7QM2X', lastName: 'Kim' },
  flightChanges: [],
  selfServableReason: Delayed,
  selfServableChoices: [REFUND, CREDIT, FARE_OVERRIDE, ACKNOWLEDGE],
  ...info,
});

const car = [{ value: { type: AddOnType.Car, status: AddOnStatus.Active } }];
const movedFrom = (oldDepartureDate: string) => [{ flightReference: 'flight', oldDepartureDate }];

it.each<[string, Partial<ChangedFlightInfo>, string[]]>([
  ['a delay', {}, ['Refund my flight', 'Change my flight', 'Acknowledge']],
  ['two delays', { relevantFlightStatusResults: [leaving(''), leaving('')] }, ['Refund my flights', 'Change my flights', 'Acknowledge']],
  ['a delay without a refund', { selfServableChoices: [ACKNOWLEDGE, CREDIT] }, ['Credit my flight', 'Acknowledge']],
  ['a missed connection', { relevantFlightStatusResults: [missed()] }, ['Refund my flight', 'Change my flight']],
  [
    'a missed connection that can only be acknowledged',
    { relevantFlightStatusResults: [missed()], selfServableChoices: [ACKNOWLEDGE] },
    ['Acknowledge'],
  ],
  ['a flight cancelled on the day of departure', { selfServableReason: Iroped }, ['Refund my flight', 'Change my flight']],
  ['a cancelled flight without a refund', { selfServableReason: ScheduleChangedCanceled, selfServableChoices: [CREDIT] }, []],
])('offers the right options for %s', (_, info, buttons) => {
  expect(getOrderedOptions(aCase(info)).map(({ button }) => button)).toEqual(buttons);
});

const canceled = { journey: aJourney({ segments: [aSegment({ legs: [aLeg({ legInfo: { status: LegStatus.Canceled } })] })] }) };

it.each([
  ['cancelled flight', canceled as FlightStatusResult, /^A portion of your trip has been canceled\.$/],
  ['missed connection', missed(), /^You'll land too late for flight .*\.$/],
  ['late flight', leaving(''), /^$/],
])('tells guests who are on their way only what has happened: a %s', (_, result, text) => {
  expect(interruptionOf(aCase({ relevantFlightStatusResults: [result] }))).toMatch(text);
});

it.each<[string, Partial<ChangedFlightInfo>, boolean]>([
  ['shortly after the end of the booked day', { flightChanges: movedFrom('2024-05-01T23:30:00Z') }, true],
  ['later on the same day', { flightChanges: movedFrom('2024-05-02T00:05:00Z') }, false],
  ['hours late', { selfServableReason: Delayed }, true],
  ['hours late, without a car', { selfServableReason: Delayed, addOns: [] }, false],
])('decides whether the rental car is cancelled with a flight that leaves %s', (_, info, goes) => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  expect(cancelsCar(aCase({ addOns: car, selfServableReason: ScheduleChanged, ...info }))).toBe(goes);
});

it('has a title for what has happened, to one flight or to several', () => {
  expect(titleWordOf(aCase({ selfServableReason: ScheduleChanged }))).toBe('Schedule Changed Flight');
  expect(titleWordOf(aCase({ selfServableReason: Iroped, relevantFlightStatusResults: [leaving(''), leaving('')] }))).toBe(
    'Canceled Flights',
  );
});

it('shows a journey as it was booked, in the stations’ local times, and keeps the flights that haven’t changed', () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  const flight = (key: string, departure: string, arrival: string, utc: [string, string]) =>
    aSegment({
      segmentKey: key,
      flightReference: key,
      identifier: { carrierCode: 'Q3', identifier: '100' },
      legs: [
        aLeg({
          designator: { departure, arrival },
          legInfo: { departureTimeVariant: -360, arrivalTimeVariant: -360, departureTimeUtc: utc[0], arrivalTimeUtc: utc[1] },
        }),
      ],
    });
  const journey = aJourney({
    segments: [
      flight('first', '2024-05-01T10:00:00', '2024-05-01T12:00:00', ['2024-05-01T16:00:00Z', '2024-05-01T18:00:00Z']),
      flight('second', '2024-05-01T16:00:00', '2024-05-01T18:00:00', ['2024-05-01T22:00:00Z', '2024-05-02T00:00:00Z']),
    ],
  });
  const change = { flightReference: 'second', oldDepartureDate: '2024-05-01T13:05:00Z', oldArrivalDate: '2024-05-01T15:05:00Z' };
  const unrelated = { flightReference: 'other', oldDepartureDate: '2023-01-01T00:00:00Z' };
  const original = originalJourney(journey, [unrelated, { ...change, oldCarrierCode: 'Q3', oldFlightNumber: '99' }]);
  expect(original.segments[0]).toEqual(journey.segments[0]);
  expect(original.segments[1]).toMatchObject({
    designator: { departure: '2024-05-01T13:05:00', arrival: '2024-05-01T15:05:00' },
    identifier: { carrierCode: 'Q3', identifier: '99' },
  });
  expect(getLayoverTimesFromJourney(journey, true)).toEqual({ first: '4h 0m' });
  expect(getLayoverTimesFromJourney(original, true)).toEqual({ first: '1h 5m' });
});
