/*
 * Tests FlexibleSearchService against a fake fare service, with the clock held at 23:30 on
 * 2030-04-10 in New York. start builds the service and returns helpers that share one list of
 * requests, asked, and, where a test passes answers, a list of subjects with the same indexes. A
 * test sets up a search, then loads months or chooses days. Those with subjects answer or fail
 * requests by index, which makes the order of arrival part of the test.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { of, Subject } from 'rxjs';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import type { LowFareDateMarket } from '../../../core/model/flights/low-fares';
import { StoreService } from '../../../core/state/store-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { afterPaint } from '../../../ui/after-paint';
import { AvailabilityHelperService } from '../../results/availability/availability-helper-service';
import { buildWithParams } from '../../results/availability/build-with-params';
import { LowFareService } from '../../results/low-fares/low-fare-service';
import { FlexibleSearchService } from './flexible-search-service';

type LowFareSearch = Parameters<LowFareService['getLowFare']>[0];
/**
 * Unwraps the value type from the Observable that getLowFare returns, so the fake answers keep to
 * the service's real type.
 */
type Answer = ReturnType<LowFareService['getLowFare']> extends Observable<infer Value> ? Value : never;

const aSearch = (beginDate: string, endDate?: string, destination = 'DEN') =>
  buildWithParams({ origin: 'BOS', destination, beginDate, endDate });

/** One fare on the first requested day, with different values in dollars and points. */
const answerTo = ({ origin, destination, beginDate, loyalty }: LowFareSearch): Answer => {
  // In dollars the service shows 79 + 10.5 = 89.5, the price that the tests below look for.
  const lowestFareAmount = { fareAmount: 79, farePointAmount: 7900, taxesAndFeesAmount: 10.5 };
  const market: LowFareDateMarket = { departureDate: beginDate, origin, destination, lowestFareAmount };
  return { data: { lowfare: { lowFareDateMarkets: loyalty === LoyaltyFilter.PointsOnly ? [] : [market] } } };
};

/** With `answers`, each request waits until the test answers it. */
function start(answers?: Subject<Answer>[]) {
  vi.stubEnv('TZ', 'America/New_York');
  // In New York it is still 10 April, while in Berlin the 11th has begun, so a day taken from the
  // wrong zone shows up. Faking Date alone leaves real timers running for the waits on a paint.
  vi.useFakeTimers({ now: new Date('2030-04-10T23:30:00-04:00'), toFake: ['Date'] });
  const asked: LowFareSearch[] = [];
  const getLowFare = (search: LowFareSearch) => {
    asked.push(search);
    const answer = new Subject<Answer>();
    // Grows together with asked, so answers[i] belongs to asked[i].
    answers?.push(answer);
    return answers ? answer : of(answerTo(search));
  };
  const showNotification = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: LowFareService, useValue: { getLowFare } },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      {
        provide: AvailabilityHelperService,
        useValue: { loyaltyType: signal(LoyaltyFilter.MonetaryOnly), isCardholderDiscount: signal(false) },
      },
    ],
  });
  const service = TestBed.inject(FlexibleSearchService);
  const picked = () => [service.selectedDepartDate(), service.selectedReturnDate()];
  // Answers the requests from `from` up to but not including `to`. Completing matters, because
  // forkJoin gives its result only once its sources have completed.
  const answer = (from: number, to: number) => {
    for (let i = from; i < to; i++) {
      answers![i]!.next(answerTo(asked[i]!));
      answers![i]!.complete();
    }
  };
  // The service sends its requests after a paint, so a test has to await this before it looks at
  // asked.
  const load = (beginDate: string, endDate: string) => {
    service.loadData(beginDate, endDate);
    return new Promise<void>(afterPaint);
  };
  return { service, load, asked, picked, answer, showNotification };
}

// One month of a round trip makes 2 directions x 2 currencies = 4 requests. June is skipped the
// second time, so July adds another 4.
it('requests each missing month once, in both directions, in dollars and in points', async () => {
  const { service, load, asked } = start();
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10', '2030-06-20'));
  await load('2030-06-01', '2030-06-30');
  expect(asked.map(({ origin, beginDate, endDate, loyalty }) => [origin, beginDate, endDate, loyalty].join(' '))).toEqual([
    'BOS 2030-06-01 2030-06-30 MonetaryOnly',
    'DEN 2030-06-01 2030-06-30 MonetaryOnly',
    'BOS 2030-06-01 2030-06-30 PointsOnly',
    'DEN 2030-06-01 2030-06-30 PointsOnly',
  ]);
  await load('2030-06-01', '2030-07-31');
  expect(asked.slice(4).map(({ beginDate }) => beginDate)).toEqual(Array(4).fill('2030-07-01'));
  expect(service.fareOn('2030-06-01', false)).toMatchObject({ price: 89.5 });
});

it('loads its months again after an hour, keeps the chosen days, and forgets one that has passed', async () => {
  const answers: Subject<Answer>[] = [];
  const { service, load, asked, answer } = start(answers);
  service.setupParametersFromAvailabilityRequest(aSearch('2030-04-10', '2030-05-20'));
  const loaded = load('2030-04-01', '2030-05-31');
  await loaded;
  answer(0, asked.length);
  const [fares, before] = [() => ['2030-05-01', '2030-05-02'].map((day) => service.fareOn(day, true)?.price), asked.length];
  service.renewFares();
  await new Promise<void>(afterPaint);
  expect(asked).toHaveLength(before);

  // Eight and a half hours later the same months are requested, except that April now begins on
  // the 11th.
  vi.setSystemTime(new Date('2030-04-11T08:00:00-04:00'));
  service.renewFares();
  await new Promise<void>(afterPaint);
  expect(asked.slice(before).map(({ beginDate }) => beginDate)).toEqual(
    asked.slice(0, before).map(({ beginDate }) => beginDate.replace('04-10', '04-11')),
  );
  expect(fares()).toEqual([89.5, undefined]);
  // answerTo puts its fare on the first requested day, so this moves May's new fare to the 2nd. If
  // old fares were merged instead of replaced, the 1st would still have a price.
  for (const search of asked.slice(before)) if (search.beginDate === '2030-05-01') search.beginDate = '2030-05-02';
  answer(before, asked.length);
  expect(fares()).toEqual([undefined, 89.5]);
  expect([service.selectedDepartDate(), service.selectedReturnDate()]).toEqual(['', '2030-05-20']);
});

it('loads its months again at the next visit if the phone had no network yet when the traveller came back', async () => {
  const answers: Subject<Answer>[] = [];
  const { service, load, asked, answer } = start(answers);
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10'));
  await load('2030-06-01', '2030-07-31');
  const months = asked.map(({ beginDate }) => beginDate);
  answer(0, months.length);
  vi.setSystemTime(new Date('2030-04-11T08:00:00-04:00'));
  const comeBack = async () => {
    const before = asked.length;
    service.renewFares();
    await new Promise<void>(afterPaint);
    return asked.slice(before).map(({ beginDate }) => beginDate);
  };
  expect(await comeBack()).toEqual(months);
  // With these answers lost, the service forgets the age of its fares, so the next visit asks
  // again although the clock stands still.
  answers.slice(months.length).forEach((lost) => lost.error(new Error('No answer')));
  expect(await comeBack()).toEqual(months);
});

it('keeps the chosen days, and is busy until the last of two overlapping loads has finished', async () => {
  const { service, load, picked, answer } = start([]);
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10'));
  await load('2030-06-01', '2030-06-30');
  await load('2030-07-01', '2030-07-31');
  // Requests 2 and 3 are July's, in dollars and points, so the later load finishes first and the
  // count of loads falls from 2 to 1.
  answer(2, 4);
  expect(service.isLoadingData()).toBe(true);
  answer(0, 2);
  expect(service.isLoadingData()).toBe(false);
  expect(picked()).toEqual(['2030-06-10', '']);
  expect([service.fareOn('2030-06-01', true), service.fareOn('2030-07-01', true)]).toEqual([
    expect.objectContaining({ price: 89.5 }),
    expect.objectContaining({ price: 89.5 }),
  ]);
});

it('ignores fares for a previous search', async () => {
  const answers: Subject<Answer>[] = [];
  const { service, load, answer } = start(answers);
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10'));
  await load('2030-06-01', '2030-06-30');
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10', undefined, 'SAN'));
  // Both searches start in BOS, so a fare to DEN would appear on this day if the first load still
  // listened.
  answer(0, 2);
  expect(service.fareOn('2030-06-01', true)).toBeUndefined();
  expect(service.isLoadingData()).toBe(false);
});

it('keeps the fares that have arrived when others are lost, says so, and requests the lost month again when it is next shown', async () => {
  const answers: Subject<Answer>[] = [];
  const { service, load, asked, answer, showNotification } = start(answers);
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10'));
  await load('2030-06-01', '2030-07-31');
  // The order is June and July in dollars, then June and July in points, so 1 is July in dollars.
  // The message waits until the other three have been answered.
  answers[1]!.error(new Error('offline'));
  answer(0, 1);
  answer(2, 4);
  expect(showNotification).toHaveBeenCalledOnce();
  expect(service.isLoadingData()).toBe(false);
  expect([service.fareOn('2030-06-01', true)?.price, service.fareOn('2030-07-01', true)]).toEqual([89.5, undefined]);
  await load('2030-06-01', '2030-07-31');
  // July is requested in both currencies, though its answer in points arrived: a month counts as
  // loaded only as a whole.
  expect(asked.slice(4).map(({ beginDate }) => beginDate)).toEqual(['2030-07-01', '2030-07-01']);
  answer(4, 6);
  expect(service.fareOn('2030-07-01', true)?.price).toBe(89.5);
  expect(showNotification).toHaveBeenCalledOnce();
});

// The trip starts as 10 to 20 June. Equal days are allowed, since a day is cleared only when the
// return is before the departure.
it.each([
  ['a departure after the return', '2030-06-21', true, ['2030-06-21', '']],
  ['a return before the departure', '2030-06-09', false, ['', '2030-06-09']],
  ['a return on the day of departure', '2030-06-10', false, ['2030-06-10', '2030-06-10']],
])('clears the other day only if it no longer fits: %s', (_, day, isDepart, expected) => {
  const { service, picked } = start();
  service.setupParametersFromAvailabilityRequest(aSearch('2030-06-10', '2030-06-20'));
  service.selectDate(day, isDepart);
  expect(picked()).toEqual(expected);
});

it("doesn't choose days in the past", () => {
  const { service, picked } = start();
  // Today is the 10th, so the 9th has passed and is dropped, while today itself stays.
  service.setupParametersFromAvailabilityRequest(aSearch('2030-04-09', '2030-04-10'));
  expect(picked()).toEqual(['', '2030-04-10']);
});

it('begins with the day at the origin for a traveller further east', async () => {
  const { service, load, picked, asked } = start();
  // Set after start, which sets New York itself. In Berlin it is 05:30 on the 11th, so by the
  // device's day the 10th would be gone.
  vi.stubEnv('TZ', 'Europe/Berlin');
  const boston = { stationCode: 'BOS', locationDetails: { timeZoneCode: 'America/New_York' } };
  // Has to come before the setup, which reads the day at the origin.
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values: [boston] } } as never);
  service.setupParametersFromAvailabilityRequest(aSearch('2030-04-10'));
  await load('2030-04-01', '2030-04-30');
  expect([picked()[0], asked[0]!.beginDate, service.fareOn('2030-04-10', true)?.price]).toEqual(['2030-04-10', '2030-04-10', 89.5]);
});

it('changes the month of the return calendar along with the other until a return date is chosen', () => {
  const { service } = start();
  service.setupParametersFromAvailabilityRequest(aSearch('2030-05-20', '2030-05-31'));
  // June has no 31st, so dayjs turns 31 May plus one month into 30 June.
  service.nextMonthClicked();
  expect(service.calendarReturnDate()).toBe('2030-06-30');
  service.previousMonthClicked();
  service.selectDate('2030-05-28', false);
  service.nextMonthClicked();
  expect(service.calendarReturnDate()).toBe('2030-05-28');
});
