/*
 * Runs the availability services against a simulated airline, with only the feature flags and the
 * notifications replaced by stubs. Each test first calls `start`, which sets up the injector and,
 * unless told otherwise, a session. A test then provokes failures with `airline.trouble` or
 * `silence`, calls a service, and compares the emitted value with the store, the notices and the
 * requests that `airline.calls` recorded. The number of requests matters as much as the result,
 * because it is what shows repeats, cache hits and skipped calls.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { silence } from '../../../testing/silence';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { NavApiService } from '../api/nav-api-service';
import type { Entry, Passenger } from '../model/booking/booking';
import { BundleCode } from '../model/booking/booking-codes';
import type { AvailabilityRequest } from '../model/flights/availability-request';
import { getAvailableFaresByJourney, getFare } from '../model/flights/journey-fares';
import { StoreService } from '../state/store-service';
import { AvailabilityService } from './availability-service';
import { VexaAvailabilityService } from './vexa-availability-service';

/**
 * One day is 86,400,000 ms, and the first ten characters of the ISO string are the date in UTC.
 * Counting from now keeps the searched days in the future whenever the tests run.
 */
const day = (ahead: number) => new Date(Date.now() + ahead * 86_400_000).toISOString().slice(0, 10);
/**
 * Builds a new object on each call, because the service may replace `codes` in the request it is
 * given. A shared constant would carry that change into the next search. The promotion code makes
 * the last attempt without codes reachable.
 */
const aSearch = (): AvailabilityRequest => ({
  origin: 'BOS',
  destination: 'DEN',
  beginDate: day(30),
  endDate: day(37),
  infantCount: 1,
  passengers: { types: [{ type: 'ADT', count: 1 }] },
  codes: { promotionCode: 'SKY10', currency: 'USD' },
});

/**
 * `flag` answers for whichever feature is asked about, and its default of true turns the result
 * cache on.
 */
async function start({ withSession = true, flag = true } = {}) {
  const airline = new TestAirline();
  const [showSticky, showNotification] = [vi.fn(), vi.fn<NotificationService['showNotification']>()];
  // Has to come before the first `inject`, since TestBed refuses new providers once its injector
  // exists.
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: FeatureFlagService, useValue: { isEnabledSync: () => flag } },
      { provide: NotificationService, useValue: { showSticky, showNotification } },
    ],
  });
  const store = TestBed.inject(StoreService);
  // Requests a token and publishes it in the store, as a session start would. Each call sends one
  // token request, which the test about waiting for the session counts.
  const newSession = async () => store.tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  if (withSession) await newSession();
  return { airline, store, newSession, showSticky, showNotification, service: TestBed.inject(AvailabilityService) };
}

it('finds flights in both directions, and the fares of each', async () => {
  const { airline, service, store } = await start();
  const availability = await firstValueFrom(service.getAvailability(aSearch()));
  // `toBe` compares identity: the caller and the store receive the very same object.
  expect(store.snapshot().availability).toBe(availability);
  expect(availability.results).toHaveLength(2);
  const [journey] = availability.results[0]!.trips[0]!.journeysAvailableByMarket.journey;
  const fares = getAvailableFaresByJourney(availability, journey!.journeyKey);
  expect(fares[0]?.fares[0]?.productClass).toBe('NO');
  // The price shown for a journey has to be the lowest amount among its fares, taking the first
  // passenger type of each.
  expect(getFare(journey!, availability)).toBe(Math.min(...fares.map(({ fares: [fare] }) => fare!.passengerFares[0]!.fareAmount!)));

  const [call] = await airline.calls('simpleAvailability');
  const { searchCriteria } = (call?.body as { variables: { searchCriteria: Record<string, unknown> } }).variables;
  // Neither the country nor the compression type is in `aSearch`, so both must be added on the way
  // to the gateway, while `infantCount` must be left out.
  expect(searchCriteria).toMatchObject({ passengers: { residentCountry: 'US' }, filters: { compressionType: 'CompressByProductClass' } });
  expect(searchCriteria).not.toHaveProperty('infantCount');
});

it('searches once more if no answer comes, and then fails', async () => {
  const { service } = await start();
  // The fake clock starts only after `start` has finished, so the session is set up in real time.
  vi.useFakeTimers();
  const sent = silence();
  const failed = vi.fn();
  // A currency alone doesn't count as a code, so there is no third attempt. After 59,000 ms the
  // second request is out and nothing has failed yet; the next 1,000 ms bring the error.
  service.getAvailability({ ...aSearch(), codes: { currency: 'USD' } }).subscribe({ error: failed });
  await vi.advanceTimersByTimeAsync(59_000);
  expect(sent).toHaveLength(2);
  expect(failed).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(failed).toHaveBeenCalledOnce();
});

it('waits for the session, so that a search never starts another one', async () => {
  const { airline, service, newSession } = await start({ withSession: false });
  // `firstValueFrom` subscribes at once, so the search is already waiting when the token arrives.
  // Awaiting it before `newSession` would block the test.
  const found = firstValueFrom(service.getAvailability(aSearch()));
  await newSession();
  await found;
  expect(await airline.calls('auth/v1/token/anonymous')).toHaveLength(1);
});

it('returns the cached result for ten minutes, whatever a screen did to the last one', async () => {
  // Only `Date` is faked, so requests and promises run normally while the age of the cache entry
  // is set exactly.
  vi.useFakeTimers({ toFake: ['Date'] });
  const { airline, service, store } = await start();
  const request = aSearch();
  const search = () => firstValueFrom(service.getAvailability(request));
  // Empties the returned result and then the store. The next search can find two results only if
  // the cache kept its own copy, and the store can hold them only if a cache hit is published too.
  (await search()).results.length = 0;
  store.availabilitySubject.next(null);
  vi.setSystemTime(Date.now() + 599_999);
  const again = await search();
  expect(again.results).toHaveLength(2);
  expect(store.snapshot().availability).toBe(again);
  expect(await airline.calls('simpleAvailability')).toHaveLength(1);
  // The age goes from 599,999 to 600,000 ms, which is no longer below the limit, so a second
  // request is sent.
  vi.setSystemTime(Date.now() + 1);
  await search();
  expect(await airline.calls('simpleAvailability')).toHaveLength(2);
});

// With one lost answer the repeat succeeds and the codes stay: two requests, no notice. With two,
// the third request goes out without codes and the traveller is told once.
it.each([
  { lost: 1, codes: { promotionCode: 'SKY10', currency: 'USD' }, notices: 0 },
  { lost: 2, codes: {}, notices: 1 },
])('after $lost lost answers, searches with the codes $codes', async ({ lost, codes, notices }) => {
  const { airline, service, showNotification } = await start();
  const request = aSearch();
  await airline.trouble({ operation: 'simpleAvailability', status: 503, times: lost });
  await firstValueFrom(service.getAvailability(request));
  expect(request.codes).toEqual(codes);
  expect(await airline.calls('simpleAvailability')).toHaveLength(lost + 1);
  expect(showNotification).toHaveBeenCalledTimes(notices);
});

it('repeats a refused search without the promotion code, says so, and caches neither', async () => {
  const { airline, service, showNotification } = await start();
  const request = aSearch();
  await airline.trouble({ operation: 'simpleAvailability', code: 'A7' });
  await firstValueFrom(service.getAvailability(request));
  expect(request.codes).toEqual({});
  expect(showNotification.mock.lastCall![0]).toContain('SKY10');
  await firstValueFrom(service.getAvailability(aSearch()));
  // The refusal skips the plain repeat, so the first search takes two requests. The same search
  // again takes a third, which proves that the result without codes wasn't cached under the
  // original key.
  expect(await airline.calls('simpleAvailability')).toHaveLength(3);

  await airline.trouble({ operation: 'simpleAvailability', code: 'A7', times: 2 });
  // Another begin date avoids the entry cached by the search before. Both attempts are refused, so
  // the error reaches the caller.
  await expect(firstValueFrom(service.getAvailability({ ...aSearch(), beginDate: day(31) }))).rejects.toThrow('A7');
  await airline.trouble({ operation: 'simpleAvailability', status: 503 });
  expect(await firstValueFrom(service.getAvailabilityWithoutStoreUpdate(aSearch()))).toBeNull();
});

it('shows that a bundle could not be sold, and continues without it', async () => {
  const { airline, service, showSticky } = await start();
  // An empty passenger is enough, because the helper only checks that the list isn't empty.
  const guests = [{ value: {} }] as Entry<Passenger>[];
  expect(await firstValueFrom(service.sellBundleHelper('J', guests, BundleCode.NO))).toBeNull();
  expect(await airline.calls('sellBundleV2')).toHaveLength(0);
  await airline.trouble({ operation: 'sellBundleV2', code: 'B83' });
  expect(await firstValueFrom(service.sellBundleHelper('J', guests, BundleCode.QIRA))).toBeNull();
  // Exactly one message for two calls: choosing no bundle is not a failure and stays silent.
  expect(showSticky).toHaveBeenCalledExactlyOnceWith('We were unable to upgrade your bundle.', { type: 'error' });
});

// A single code serves both directions, so the two lists are equal. With two codes, the first is
// for outbound and the last for inbound.
it.each([
  [[BundleCode.QIRER], true],
  [[BundleCode.QIRER, BundleCode.QIREST], false],
])('loads the contents of the bundles %s for each direction', async (codes, same) => {
  const { service, store } = await start();
  await firstValueFrom(service.getBundleBatch(codes, true, true));
  const data = store.bundleDataSubject.value!;
  const out = data.filter(({ outbound }) => outbound).map(({ ssr }) => ssr);
  const back = data.filter(({ outbound }) => !outbound).map(({ ssr }) => ssr);
  expect(new Set(out.map(({ bundleCode }) => bundleCode))).toEqual(new Set([codes[0]]));
  expect(new Set(back.map(({ bundleCode }) => bundleCode))).toEqual(new Set([codes.at(-1)]));
  expect(JSON.stringify(out) === JSON.stringify(back)).toBe(same);
});

it('requests the lowest fares of each day', async () => {
  await start();
  const service = TestBed.inject(VexaAvailabilityService);
  const { origin, destination, passengers } = aSearch();
  // Days 30 to 32 include both ends, hence three entries below.
  const days = { origin, destination, beginDate: day(30), endDate: day(32) };
  const [exact, estimated, soonest] = await Promise.all([
    firstValueFrom(service.getLowfare({ ...days, passengers })),
    firstValueFrom(service.getLowFareEstimates(days)),
    firstValueFrom(service.getSoonestAvailableLowFare([{ origin, destination }], passengers)),
  ]);
  expect(exact.data?.lowfare?.lowFareDateMarkets).toHaveLength(3);
  expect(estimated.data?.lowfareEstimate?.lowFares).toHaveLength(3);
  expect(soonest.data?.lowfareSoonestDate?.lowFareDateMarkets?.[0]?.origin).toBe('BOS');
});
