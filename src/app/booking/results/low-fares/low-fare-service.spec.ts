/*
 * Checks which days LowFareService asks for, how it repeats failed requests and what it reports.
 * Some tests replace the availability service with a fake to look at its arguments, while others
 * send requests through the test airline. Tests of retries use fake timers, so that the pauses
 * take no real time.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { silence } from '../../../../testing/silence';
import { TestFlags } from '../../../../testing/test-flags';
import { NavApiService } from '../../../core/api/nav-api-service';
import { VexaAvailabilityService } from '../../../core/availability/vexa-availability-service';
import type { PrimaryResources } from '../../../core/model/resources';
import { StoreService } from '../../../core/state/store-service';
import { formatDates, LowFareService } from './low-fare-service';

const passengers = { types: [{ type: 'ADT', count: 1 }] };
const aSearch = { origin: 'BOS', destination: 'DEN', beginDate: '2030-03-01', endDate: '2030-03-31', passengers };

// Today is 1 March in each row. A week before 6 March is 28 February, which has passed, so the
// second row begins today; a week before 9 March is 2 March, which is kept.
it.each([
  ['a month ahead', '2024-03-31', '2024-03-31', '2024-03-24', '2024-04-07'],
  ['within the week', '2024-03-06', '2024-03-06', '2024-03-01', '2024-03-13'],
  ['just after the week', '2024-03-09', '2024-03-10', '2024-03-02', '2024-03-17'],
])('requests an extra week on each side of days %s', (_, first, last, beginDateISO, endDateISO) => {
  expect(formatDates(first, last, '2024-03-01')).toEqual({ beginDateISO, endDateISO });
});

it('requests the prices of today’s flights for a traveller further east, who already has another day', () => {
  // At the faked moment it is already one o'clock in the morning of 6 March in Tokyo, so using the
  // traveller's own date would skip the flights of 5 March.
  vi.stubEnv('TZ', 'Asia/Tokyo');
  // Eleven o'clock in the morning in Boston.
  vi.useFakeTimers({ now: new Date('2030-03-05T16:00:00Z'), toFake: ['Date'] });
  const getLowFareEstimates = vi.fn<VexaAvailabilityService['getLowFareEstimates']>();
  const providers = [new TestAirline().providers, { provide: VexaAvailabilityService, useValue: { getLowFareEstimates } }];
  TestBed.configureTestingModule({ providers });
  const boston = { stationCode: 'BOS', locationDetails: { timeZoneCode: 'America/New_York' } };
  // Provides the origin's time zone, from which its current day is worked out.
  TestBed.inject(StoreService).primaryResourcesSubject.next({ allStations: { values: [boston] } } as unknown as PrimaryResources);
  TestBed.inject(LowFareService).getLowFaresEstimate('2030-03-05', { origin: 'BOS', destination: 'DEN' });
  // The end is two weeks away because both methods add one: getLowFaresEstimate goes from 5 to 12
  // March, and getLowFareEstimates from there to 19 March. The beginning is held at today both
  // times.
  expect(getLowFareEstimates.mock.lastCall![0]).toMatchObject({ beginDate: '2030-03-05', endDate: '2030-03-19' });
});

it('repeats a rejected request three times, a second apart and without its promotion code, and reports each rejection', async () => {
  vi.useFakeTimers();
  const airline = new TestAirline();
  // The request itself succeeds but its answer lists errors, which the service must treat as a
  // failure.
  const getLowfare = vi.fn<VexaAvailabilityService['getLowfare']>(() => of({ errors: [{ message: 'busy' }] }));
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: VexaAvailabilityService, useValue: { getLowfare } }] });
  const failed = vi.fn();
  const codes = { promotionCode: 'SKY20' };
  TestBed.inject(LowFareService)
    .getLowFare({ ...aSearch, codes })
    .subscribe({ error: failed });
  // The attempts happen after 0, 1, 2 and 3 seconds, so the subscriber may learn of the failure
  // only at 3000 milliseconds, when the last one is rejected.
  await vi.advanceTimersByTimeAsync(2999);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(failed).toHaveBeenCalledOnce();
  // Only the first attempt carries the promotion code.
  expect(getLowfare.mock.calls.map(([search]) => search.codes)).toEqual([codes, {}, {}, {}]);
  expect(airline.reports.map(({ message }) => message)).toEqual(Array(4).fill('Other lowfare request error'));
});

it('tries again when there is no answer', async () => {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, new TestFlags().provider] });
  TestBed.inject(StoreService).tokenSubject.next({ token: 'open', expires: '' });
  const sent = silence();
  TestBed.inject(LowFareService).getLowFare(aSearch).subscribe();
  // A second request within this time shows that the unanswered one was given up and repeated.
  await vi.advanceTimersByTimeAsync(31_000);
  expect(sent).toHaveLength(2);
});

it('sends no request for an invalid date', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, new TestFlags().provider] });
  const service = TestBed.inject(LowFareService);
  // 30 February must be rejected rather than read as a day in early March.
  await expect(firstValueFrom(service.getLowFare({ ...aSearch, endDate: '2030-02-30' }))).rejects.toThrow('Invalid lowfare dates');
  expect(airline.reports.map(({ message }) => message)).toEqual(['Invalid lowfare dates']);
  expect(await airline.calls('lowfare')).toHaveLength(0);
});

it('loads daily prices from the gateway', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, new TestFlags().provider] });
  const { data } = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  // The token has to be in the store before the prices are requested.
  TestBed.inject(StoreService).tokenSubject.next(data!);
  // Forty days ahead, the extra week before the day can't be cut short by today.
  const day = new Date(Date.now() + 40 * 86_400_000).toISOString().slice(0, 10);
  const search = { origin: 'BOS', destination: 'DEN', beginDate: day, endDate: day };
  const answer = await firstValueFrom(TestBed.inject(LowFareService).getLowFareEstimates(search));
  // Seven days before, the day itself and seven days after.
  expect(answer.data?.lowfareEstimate?.lowFares).toHaveLength(15);
});
