/*
 * Tests the status card at two levels: the pure functions for badge texts and progress, and the
 * rendered component with its navigation. Small builders create journeys and operation times from
 * short strings, and `resultOf` turns them into the result that the functions and the card read.
 * The current time is passed in or faked, so the outcome doesn't depend on the clock.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { shownText } from '../../../testing/shown-text';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { buildFlightStatusResults, initFlightStatusResults } from '../../core/flight-status/flight-status-results';
import type { Journey } from '../../core/model/booking/booking';
import type { LegStatuses, TripOperationTimes } from '../../core/model/flights/flight-status';
import { LegStatus } from '../../core/model/wire-enums';
import { buildFlightStatusBadgeInfo, formatDelayDuration } from './badge-info';
import { percentComplete } from './flight-progress';
import { FlightStatusBase } from './flight-status-base';

/**
 * Times begin with the last digit of the day, so "1T10:00" becomes 2024-05-01T10:00:00. Both time
 * variants are 0, so local time equals UTC and can be compared with `at`.
 */
const leg = (legKey: string, origin: string, destination: string, departure: string, arrival: string) =>
  aLeg({
    legKey,
    designator: { origin, destination, departure: `2024-05-0${departure}:00`, arrival: `2024-05-0${arrival}:00` },
    legInfo: { departureTimeVariant: 0, arrivalTimeVariant: 0 },
  });
const flight = (segmentKey: string, identifier: string, ...legs: ReturnType<typeof leg>[]) =>
  aSegment({ segmentKey, identifier: { carrierCode: 'Q3', identifier }, legs });

/**
 * Two separate flights with a change at TPA, scheduled from 12:00 to 14:00.
 */
const first = flight('one', '88', leg('a', 'DEN', 'TPA', '1T10:00', '1T12:00'));
const second = flight('two', '3601', leg('b', 'TPA', 'MIA', '1T14:00', '1T15:00'));
const connection = aJourney({ segments: [first, second] });
/**
 * One flight with two legs, which stands at TPA from 12:00 to 13:00.
 */
const through = aJourney({
  segments: [flight('one', '21', leg('a', 'DEN', 'TPA', '1T10:00', '1T12:00'), leg('b', 'TPA', 'MIA', '1T13:00', '1T15:00'))],
});

const at = (time: string) => Date.parse(`2024-05-0${time}:00Z`);
const times = (tripOperationTimes: TripOperationTimes, status = LegStatus.Normal) => ({ operationDetails: { status, tripOperationTimes } });
/**
 * Sets estimated times, which may also lie before the schedule: the test for early flights uses it
 * too.
 */
const late = (departure: string, arrival: string) =>
  times({ departureTimes: { estimated: `2024-05-0${departure}:00` }, onBlockTimes: { estimated: `2024-05-0${arrival}:00` } });
const resultOf = (journey: Journey, statuses: LegStatuses, now: number) =>
  buildFlightStatusResults(initFlightStatusResults([journey]), statuses, [], now)[0]!;

/**
 * Flight one runs 75 minutes late and flight two 15, at departure as well as arrival.
 */
const delayedTwice = { a: late('1T11:15', '1T13:15'), b: late('1T14:15', '1T15:15') };

it("shows each flight's own delay, and the next one for the journey", () => {
  const now = at('1T09:00');
  const result = resultOf(connection, delayedTwice, now);
  // The key "journey" matches no segment or leg, so all legs count, and the first notice still
  // ahead at 9:00 is the 75 minutes of flight one.
  const labels = ['one', 'two', 'journey'].map((key) => buildFlightStatusBadgeInfo(result, key, now).text);
  expect(labels).toEqual(['Delayed 1h 15m', 'Delayed 15m', 'Delayed 1h 15m']);
});

// Flight one leaves on time and lands at 11:30 instead of 12:00, so its 30 minutes come from the
// arrival. Flight two lands 10 minutes early.
it('shows how early each flight is, based only on its own legs', () => {
  const now = at('1T09:00');
  const result = resultOf(connection, { a: late('1T10:00', '1T11:30'), b: late('1T14:00', '1T14:50') }, now);
  expect(['one', 'two'].map((key) => buildFlightStatusBadgeInfo(result, key, now).text)).toEqual(['Early 30m', 'Early 10m']);
});

it.each([
  [75, '1h 15m'],
  [60, '1h'],
  [45, '45m'],
  [0, ''],
])('formats a delay of %d minutes as "%s"', (minutes, text) => {
  // The empty text for 0 matters to the badge, which then shows the status word without a
  // duration.
  expect(formatDelayDuration(minutes)).toBe(text);
});

// Each of the two legs counts for half. At 11:00 the first is half done, (0 + 0.5) / 2 = 0.25; at
// 14:00 the second is, (1 + 0.5) / 2 = 0.75. At 12:30 neither leg is under way, which gives 0.
it.each([
  ['before it leaves', '1T09:00', 0],
  ['halfway through its first leg', '1T11:00', 0.25],
  ['at the stop', '1T12:30', 0],
  ['halfway through its second leg', '1T14:00', 0.75],
  ['after it has landed', '1T16:00', 1],
])('knows how far the plane has come %s', (_, time, progress) => {
  const now = at(time);
  expect(percentComplete(through.segments[0]!, resultOf(through, {}, now), now)).toBe(progress);
});

// At 11:00 the same flight would be at 0.25 if it weren't cancelled.
it('a cancelled flight makes no progress', () => {
  const now = at('1T11:00');
  const result = resultOf(through, { a: times({}, LegStatus.Canceled), b: times({}, LegStatus.Canceled) }, now);
  expect(percentComplete(through.segments[0]!, result, now)).toBe(0);
});

async function show(journey: Journey, statuses: LegStatuses, now: string) {
  // Fakes the date alone. Timers stay real, so `whenStable` can still settle.
  vi.useFakeTimers({ toFake: ['Date'], now: at(now) });
  TestBed.configureTestingModule({ providers: [provideRouter([]), { provide: ROUTE_PREFIX, useValue: '/tabs' }] });
  const stationInformation = { TPA: { iataStationCode: 'TPA', locationName: 'Tampa' } };
  const result = resultOf(journey, statuses, at(now));
  const fixture = TestBed.createComponent(FlightStatusBase, {
    bindings: [inputBinding('flightStatusResult', () => result), inputBinding('stationInformation', () => stationInformation)],
  });
  await fixture.whenStable();
  return fixture.nativeElement as HTMLElement;
}

// The connection is measured between the estimated times, 1:15 pm to 2:15 pm, so it is 1 hour and
// not the 2 hours of the schedule. "Q33601" is the carrier code Q3 followed by 3601.
it('shows a connection flight by flight, with the original times', async () => {
  const card = await show(connection, delayedTwice, '1T09:00');
  expect(shownText(card)).toBe(
    'Flight 1 of 2 Q388 Delayed 1h 15m Departs 11:15 am Was 10:00 am Arrives 1:15 pm Was 12:00 pm DEN 2h 0m TPA Flight Details ' +
      'Tampa Connection: 1h 0m ' +
      'Flight 2 of 2 Q33601 Delayed 15m Departs 2:15 pm Was 2:00 pm Arrives 3:15 pm Was 3:00 pm TPA 1h 0m MIA Flight Details',
  );
});

// A delay of 30 minutes moves the departure from 11:50 pm past midnight, so the old time needs its
// own date. The arrival was on May 2 from the start, so its old time has none. A single flight
// gets no "Flight 1 of 1".
it('shows the day when a delay changes it', async () => {
  const night = aJourney({ segments: [flight('one', '88', leg('a', 'DEN', 'TPA', '1T23:50', '2T01:30'))] });
  const card = await show(night, { a: late('2T00:20', '2T02:00') }, '1T22:00');
  expect(shownText(card)).toContain('May 2 Departs 12:20 am Was 11:50 pm (May 1) May 2 Arrives 2:00 am Was 1:30 am DEN');
  expect(shownText(card)).not.toContain('Flight 1 of 1');
});

it('opens the details of the pressed flight, not those of the journey', async () => {
  const card = await show(connection, {}, '1T09:00');
  // Replaced before the click, because the test router has no routes to navigate to.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  card.querySelector<HTMLElement>('[aria-label="Q33601 Flight Details"]')!.click();
  // The values belong to the second flight: it starts at TPA, whereas the journey starts at DEN.
  const queryParams = { date: '2024-05-01', origin: 'TPA', destination: 'MIA', flightNumber: '3601' };
  expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/flight-status/details'], { queryParams });
});
