/*
 * Tests the date picker service against fake fare and schedule services whose requests stay open
 * until a test answers them. `start` fixes the date and returns the service with the recorded
 * requests, `search` picks a route from Boston and asks for its first days, and the answer helpers
 * deliver data in whatever order a test needs. Results are read from the service's signals. A test
 * that needs another time sets it after `start`, which would otherwise overwrite it.
 */
import { TestBed } from '@angular/core/testing';
import { defer, Subject } from 'rxjs';
import { TestFlags } from '../../../../testing/test-flags';
import type { LowFareSearch } from '../../../core/availability/vexa-availability-service';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import type { PrimaryResources } from '../../../core/model/resources';
import { StoreService } from '../../../core/state/store-service';
import { LowFareService } from '../../results/low-fares/low-fare-service';
import { AvailabilityDatePickerService } from './availability-date-picker-service';
import { DatePickerState } from './date-picker-state';
import { ScheduleDateService } from './schedule-date-service';

const { Closed, NoFlights } = DatePickerState;
const [BOS_SAN, SAN_BOS] = [['BOS', 'SAN'] as const, ['SAN', 'BOS'] as const];

/**
 * Builds the answer for one direction and one day, with a single fare that leaves at noon and has
 * four seats.
 */
const flight = ([origin, destination]: readonly [string, string], day: string) => {
  const departureTime = `${day}T12:00:00`;
  const passengers = { ADT: { type: 'ADT', fareAmount: 90, farePointAmount: 0, taxesAndFeesAmount: 10 } };
  const lowFares = [{ departureTime, arrivalTime: departureTime, availableCount: 4, legs: [], passengers }];
  return { departureDate: day, origin, destination, lowFares };
};

/** The tests decide when requests are answered, and how. */
function start(flags = new TestFlags()) {
  // Only `Date` is faked, so real timers keep running. Months count from 0, which makes this June
  // 10, nine o'clock local time.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 5, 10, 9) });
  const soonest: Subject<unknown>[] = [];
  // Keyed by origin, first and last day, such as "BOS 2027-06-10 2027-06-30". Asking again for the
  // same key replaces the earlier subject.
  const months = new Map<string, Subject<unknown>>();
  const schedules: Subject<unknown>[] = [];
  // `defer` makes a new subject for each subscription, so a repeated request shows up as another
  // entry. `push` returns the new length, and one less is the index of that entry.
  const ask = (list: Subject<unknown>[]) => defer(() => list[list.push(new Subject()) - 1]!);
  const lowFares = {
    getSoonestAvailableLowFare: () => ask(soonest),
    getLowFare: ({ origin, beginDate, endDate }: LowFareSearch) => {
      const answer = new Subject();
      months.set(`${origin} ${beginDate} ${endDate}`, answer);
      return answer;
    },
  };
  TestBed.configureTestingModule({
    providers: [
      AvailabilityDatePickerService,
      { provide: LowFareService, useValue: lowFares },
      { provide: ScheduleDateService, useValue: { getRouteDates: () => ask(schedules) } },
      flags.provider,
    ],
  });
  const service = TestBed.inject(AvailabilityDatePickerService);
  // Completing matters as much as the value: `forkJoin` waits for the completion of every month,
  // and `repeat` asks again only after it.
  const answer = (subject: Subject<unknown> | undefined, data: object) => {
    subject!.next(data);
    subject!.complete();
  };
  return {
    service,
    soonest,
    months,
    schedules,
    answer,
    // Answers the latest request, since the service may have repeated it.
    answerSoonest: (lowFareDateMarkets: LowFareDateMarket[]) =>
      answer(soonest.at(-1), { data: { lowfareSoonestDate: { lowFareDateMarkets } } }),
    answerMonth: (key: string, lowFareDateMarkets: LowFareDateMarket[]) =>
      answer(months.get(key), { data: { lowfare: { lowFareDateMarkets } } }),
    // The route has to be set first, because `findFirstDays` does nothing without one.
    search: (destination = 'SAN', isRange = true) => {
      service.handleSearchChanges({ origin: 'BOS', destination, isRange, passengers: { types: [] }, paxNeedingSeatsCount: 1 });
      service.findFirstDays();
    },
  };
}

// A day in the past still proves that the route is flown: June 9 keeps the state at Closed, but is
// no valid first day on June 10. A missing return flight changes the state and leaves the first
// outbound day in place.
it.each([
  ['flights in both directions', [flight(BOS_SAN, '2027-06-12'), flight(SAN_BOS, '2027-06-10')], true, Closed, '2027-06-12'],
  ['no return flight', [flight(BOS_SAN, '2027-06-12')], true, NoFlights, '2027-06-12'],
  ['a one-way flight', [flight(BOS_SAN, '2027-06-12')], false, Closed, '2027-06-12'],
  ['a flight that has just left', [flight(BOS_SAN, '2027-06-09')], false, Closed, null],
  ['no flights', [], false, NoFlights, null],
])('knows whether the route has flights when the airline returns %s', (_, markets, isRange, state, firstDay) => {
  const { service, search, answerSoonest } = start();
  search('SAN', isRange);
  expect(service.calendarIsLoading()).toBe(true);
  answerSoonest(markets);
  expect([service.state(), service.firstValidDate(), service.calendarIsLoading()]).toEqual([state, firstDay, false]);
});

it('offers the day at the origin, and its flights until they leave there, to a traveller further east', () => {
  const { service, search, months, answerSoonest, answerMonth } = start();
  const boston = { stationCode: 'BOS', locationDetails: { timeZoneCode: 'America/New_York' } };
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values: [boston] } } as unknown as PrimaryResources);
  vi.stubEnv('TZ', 'Europe/Berlin');
  // Nine o'clock in the evening before in Boston.
  vi.setSystemTime(new Date('2027-06-11T01:00:00Z'));
  search('SAN', false);
  answerSoonest([flight(BOS_SAN, '2027-06-10')]);
  expect(service.firstValidDate()).toBe('2027-06-10');
  service.loadAndDisplayLowFares('2027-06-10', { types: [] });
  // It is already 21:00 in Boston, so the noon departure from the helper would be over. At 22:15
  // the flight can still be caught.
  const tonight = flight(BOS_SAN, '2027-06-10');
  tonight.lowFares[0]!.departureTime = '2027-06-10T22:15:00';
  expect([...months.keys()][0]).toBe('BOS 2027-06-10 2027-06-30');
  // Nothing is marked until all the requested months are answered. June 11 then counts as
  // unavailable because no answer contains it.
  for (const month of months.keys()) answerMonth(month, [tonight]);
  expect(['2027-06-10', '2027-06-11'].map(service.isUnavailable.outbound())).toEqual([false, true]);
});

it('asks for no return flights in a month that is over at the destination', () => {
  const { service, months } = start();
  const stationIn = (stationCode: string, timeZoneCode: string) => ({ stationCode, locationDetails: { timeZoneCode } });
  const values = [stationIn('SAN', 'America/Los_Angeles'), stationIn('BOS', 'America/New_York')];
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values } } as unknown as PrimaryResources);
  // New Year's Eve in San Diego, and half past midnight in Boston.
  vi.setSystemTime(new Date('2027-01-01T05:30:00Z'));
  // The months need just the route, so the first days aren't requested here. December shrinks to
  // its last day for San Diego, and drops out for Boston, where it ended half an hour ago.
  service.handleSearchChanges({ origin: 'SAN', destination: 'BOS', isRange: true, passengers: { types: [] }, paxNeedingSeatsCount: 1 });
  service.loadAndDisplayLowFares('2026-12-31', { types: [] });
  expect([...months.keys()]).toEqual([
    'SAN 2026-12-31 2026-12-31',
    'SAN 2027-01-01 2027-01-31',
    'SAN 2027-02-01 2027-02-28',
    'BOS 2027-01-01 2027-01-31',
    'BOS 2027-02-01 2027-02-28',
  ]);
});

it("keeps the route available when its days can't be loaded", () => {
  const { service, search, soonest } = start();
  search();
  // An error skips the repetition, which follows completed requests only, and leaves the state
  // untouched.
  soonest[0]!.error(new Error('503'));
  expect([service.state(), service.calendarIsLoading()]).toEqual([Closed, false]);
});

it('asks again up to three times when only a return flight was found', () => {
  const { service, search, soonest, answerSoonest } = start();
  search();
  // The state stays Closed during the first three answers, because the service passes on just the
  // last one. The fourth ends the repetition, and its empty outbound list gives NoFlights.
  for (let times = 1; times <= 4; times++) {
    expect([soonest.length, service.state()]).toEqual([times, Closed]);
    answerSoonest([flight(SAN_BOS, '2027-06-10')]);
  }
  expect([soonest.length, service.state()]).toEqual([4, NoFlights]);
});

it('ignores late answers for a previous route', () => {
  const { service, search, soonest, months, answer, answerMonth } = start();
  search('DEN', false);
  service.loadAndDisplayLowFares('2027-06-10', { types: [] });
  // Copies the requests for Denver, so that they can still be answered after the route has
  // changed.
  const old = new Map(months);
  search('SAN', false);
  answer(soonest[0], { data: { lowfareSoonestDate: { lowFareDateMarkets: [] } } });
  for (const key of old.keys()) answerMonth(key, []);
  // Choosing San Diego cancels the Denver request, which clears the loading flag before the new
  // request sets it again. A late answer must neither clear it nor report NoFlights.
  expect([service.state(), service.calendarIsLoading()]).toEqual([Closed, true]);
  expect(service.isUnavailable.outbound()('2027-06-20')).toBe(false);
});

it('marks days without flights when all the requested months have loaded, or none of them', () => {
  const { service, search, months, answerMonth } = start();
  search();
  // The page starts on June 1, but days before today aren't requested, so June begins on the 10th.
  service.loadAndDisplayLowFares('2027-06-01', { types: [] });
  const [june, july, august] = ['2027-06-10 2027-06-30', '2027-07-01 2027-07-31', '2027-08-01 2027-08-31'];
  expect([...months.keys()]).toEqual(['BOS', 'SAN'].flatMap((from) => [june, july, august].map((month) => `${from} ${month}`)));
  // Gives a pair of outbound and inbound for each day. September 1 lies outside the requested
  // months.
  const marked = () =>
    ['2027-06-20', '2027-06-21', '2027-09-01'].map((day) => [service.isUnavailable.outbound()(day), service.isUnavailable.inbound()(day)]);

  answerMonth(`BOS ${june}`, [flight(BOS_SAN, '2027-06-20')]);
  answerMonth(`BOS ${july}`, []);
  answerMonth(`SAN ${june}`, []);
  months.get(`SAN ${july}`)!.error(new Error('503'));
  // Outbound still waits for August, and the failed July request has given up all three inbound
  // months.
  expect(marked().flat()).not.toContain(true);
  answerMonth(`BOS ${august}`, []);
  // Outbound is now complete, so June 21 is marked. September 1 was never asked about and stays
  // available, as do all inbound days after the failure.
  expect(marked()).toEqual([
    [false, false],
    [true, false],
    [false, false],
  ]);

  // Emptied so that the map shows just the new requests.
  months.clear();
  service.loadAndDisplayLowFares('2027-07-01', { types: [] });
  const september = '2027-09-01 2027-09-30';
  expect([...months.keys()], 'what is known is not asked for again, what failed is').toEqual([
    `BOS ${september}`,
    ...[july, august, september].map((month) => `SAN ${month}`),
  ]);
});

it('requests a month again after an hour, and keeps its days until the answer arrives', () => {
  const { service, search, months, answerMonth } = start();
  search('SAN', false);
  const show = () => service.loadAndDisplayLowFares('2027-07-01', { types: [] });
  // Reads the signal anew on each call, because the function it returns keeps testing the set of
  // days it was created with.
  const marked = () => ['2027-07-04', '2027-07-05'].map(service.isUnavailable.outbound());
  const answerAll = (day: string) => [...months.keys()].forEach((key) => answerMonth(key, [flight(BOS_SAN, day)]));
  show();
  answerAll('2027-07-04');
  months.clear();
  // 61 minutes after the first request, just past the hour for which an answer counts as fresh.
  vi.setSystemTime(new Date(2027, 5, 10, 10, 1));
  show();
  expect([months.size, marked()]).toEqual([3, [false, true]]);
  // The new answer replaces the marks within its months: July 4 gains one and July 5 loses its
  // own.
  answerAll('2027-07-05');
  expect(marked()).toEqual([true, false]);
});

it('requests a month again for other guests, because a day may not have enough seats for them', () => {
  const { service, search, months, answer, answerMonth } = start();
  search('SAN', false);
  // June 2028 is the only month requested, since July 1 lies more than a year after June 10, 2027.
  // One answer therefore completes the load.
  service.loadAndDisplayLowFares('2028-06-01', { types: [] });
  // Kept here because the request for five guests has the same key and takes its place in the map.
  const forOne = months.get('BOS 2028-06-01 2028-06-30');
  const five = { types: [{ type: 'ADT', count: 5 }] };
  service.loadAndDisplayLowFares('2028-06-01', five);
  answerMonth('BOS 2028-06-01 2028-06-30', [flight(BOS_SAN, '2028-06-05')]);
  // If this cancelled request were still heard, its empty answer would mark June 5 as well.
  answer(forOne, { data: { lowfare: { lowFareDateMarkets: [] } } });
  expect(['2028-06-04', '2028-06-05'].map(service.isUnavailable.outbound())).toEqual([true, false]);
  months.clear();
  // A copy with equal contents counts as the same guests, since the service compares them as JSON.
  service.loadAndDisplayLowFares('2028-06-01', structuredClone(five));
  expect(months.size).toBe(0);
});

// Outbound days count from today, and return days from the first outbound day. In the first row
// June 9 and June 11 drop out, leaving June 12 and June 14. In the second, June 11 is before the
// departure on June 12, so no return is left. The last row has no entry for the way back.
it.each([
  ['flights in both directions', ['2027-06-09', '2027-06-12'], ['2027-06-11', '2027-06-14'], Closed, '2027-06-12'],
  ['return flights only before the departure', ['2027-06-12'], ['2027-06-11'], NoFlights, '2027-06-12'],
  ['no more flights', ['2027-06-09'], undefined, NoFlights, null],
])('uses the schedule if the feature is on: %s', (_, there, back, state, firstDay) => {
  const { service, search, schedules, answer, months } = start(new TestFlags({ [FeatureFlag.Homebase]: true }));
  search();
  // Does nothing while the schedule is in use, which the empty `months` at the end confirms.
  service.loadAndDisplayLowFares('2027-06-10', { types: [] });
  answer(schedules[0], { routes: { 'BOS-SAN': there, 'SAN-BOS': back } });
  expect([service.state(), service.firstValidDate()]).toEqual([state, firstDay]);
  // The schedule marks the days of a whole year at once. June 12 is marked only in the row that
  // doesn't list it, and June 13 in all of them.
  expect(['2027-06-12', '2027-06-13'].map(service.isUnavailable.outbound())).toEqual([!there.includes('2027-06-12'), true]);
  expect(service.isFlown('2027-06-13', 'outbound'), 'a day to propose').toBe(false);
  expect(months.size).toBe(0);
});
