/*
 * Runs FeatureFlagService against a TestAirline that serves the flags, with analytics and error
 * reporting mocked. Tests usually set flags with switchFlags, then call start, which resolves
 * after initialize. From there they drive the sign-in state through the subjects of StoreService
 * and read flags as plain values, signals or observables.
 */
import { TestBed } from '@angular/core/testing';
import type { GrowthBook } from '@growthbook/growthbook';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { silence } from '../../../testing/silence';
import { GROWTHBOOK_CONFIG } from '../../core/config/config-tokens';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../analytics/google-analytics-service';
import { MobilePlatformService } from '../device/mobile-platform-service';
import { PlatformService } from '../device/platform-service';
import { ErrorService } from '../errors/error-service';
import { FeatureFlagIdService } from './feature-flag-id-service';
import { FeatureFlagService } from './feature-flag-service';

const { AppHomeScreenMultivariantTest, EmbeddedAuth, WaiveWifiFee } = FeatureFlag;

/**
 * Each call resets the injector, so a second call within a test acts as a new launch with fresh
 * services. The extra providers come last because the last provider of a token wins.
 */
async function start(airline: TestAirline, providers: unknown[] = []) {
  const pushTag = vi.fn();
  const processError = vi.fn();
  TestBed.resetTestingModule();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: PlatformService, useClass: MobilePlatformService },
      { provide: GoogleAnalyticsService, useValue: { pushTag, getId: () => of({ instanceId: '123.456' }) } },
      { provide: ErrorService, useValue: { processError } },
      providers,
    ],
  });
  const flags = TestBed.inject(FeatureFlagService);
  await flags.initialize();
  return { flags, pushTag, processError, store: TestBed.inject(StoreService) };
}

/**
 * Call this before start if the app is to launch with these flags. fetch also resolves on an error
 * status, so a refused switch shows only in later expectations.
 */
const switchFlags = (airline: TestAirline, switches: object) =>
  fetch(`${airline.address}/flags/switches`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(switches),
  });

it('has the flags ready when the app starts, with unknown flags off', async () => {
  const airline = new TestAirline();
  await switchFlags(airline, { [EmbeddedAuth]: true, [AppHomeScreenMultivariantTest]: { layout: 'cards' } });
  const { flags } = await start(airline);
  expect([flags.isEnabledSync(EmbeddedAuth), flags.isEnabledSync(WaiveWifiFee)]).toEqual([true, false]);
  expect(flags.getFeatureFlagValueSignal(AppHomeScreenMultivariantTest)()).toEqual({ layout: 'cards' });
  expect(flags.getFeatureFlagValueSync(WaiveWifiFee)).toBeNull();
});

it.each<[string, object]>([
  ['a script', { js: 'alert(1)' }],
  ['an address elsewhere', { urlRedirect: 'https://evil.test/' }],
])('runs no experiment that brings %s', async (_, variation) => {
  const { flags } = await start(new TestAirline());
  // With these weights and full coverage, everybody who has a url attribute would get the first
  // variation. So the experiment can't be absent merely because this visitor was left out.
  const anybody = { hashAttribute: 'url', weights: [1, 0], coverage: 1, manual: false };
  const experiments = [{ ...anybody, key: 'hostile', variations: [variation, variation] }];
  await flags.growthbook!.setAttributes({ url: 'x' });
  const append = vi.spyOn(document.head, 'appendChild');
  await flags.growthbook!.setPayload({ features: {}, experiments } as Parameters<GrowthBook['setPayload']>[0]);
  expect(flags.growthbook!.getAllResults().has('hostile')).toBe(false);
  expect(append).not.toHaveBeenCalled();
});

it('starts with every flag off when the flag service does not answer', async () => {
  const airline = new TestAirline();
  await airline.trouble({ operation: 'api/features/sdk-sandbox', status: 503 });
  const { flags, store } = await start(airline);
  store.authenticatedSubject.next(false);
  expect(await firstValueFrom(flags.isEnabled(EmbeddedAuth))).toBe(false);
  expect(await firstValueFrom(flags.getFlags())).toEqual({});
});

it('can request the flags again after the first request got no answer', async () => {
  vi.useFakeTimers();
  const sent = silence();
  const started = start(new TestAirline());
  // Awaiting the start before this line would hang, because its timeout runs on the fake clock.
  // Eleven seconds are enough for it to give up.
  await vi.advanceTimersByTimeAsync(11_000);
  const { flags } = await started;
  void flags.growthbook!.refreshFeatures();
  await vi.advanceTimersByTimeAsync(1000);
  // One request comes from the start and one from the refresh. If the unanswered one still counted
  // as pending, the second might never be sent.
  expect(sent).toHaveLength(2);
});

it('does not keep callers waiting for flags when the client cannot be created', async () => {
  // A getter makes the failure happen when the config is read, not when it is provided. Being
  // enumerable, it is also reached when the config is copied by spreading.
  const broken = {
    provide: GROWTHBOOK_CONFIG,
    useValue: Object.defineProperty({}, 'apiHost', { enumerable: true, get: () => JSON.parse('') as string }),
  };
  const { flags, processError } = await start(new TestAirline(), [broken]);
  expect(await firstValueFrom(flags.isEnabled(EmbeddedAuth))).toBe(false);
  expect(processError.mock.calls[0]?.[0]).toEqual(new Error('Failed to initialize Growthbook'));
});

it('uses a member’s customer number for the flags as soon as it is known', async () => {
  const airline = new TestAirline();
  // Off for everybody but the member with this number, so the flag shows whether the number has
  // reached the flag client.
  const forMember = { defaultValue: false, rules: [{ condition: { customerNumber: '1000200' }, force: true }] };
  await switchFlags(airline, { [WaiveWifiFee]: forMember });
  const { flags, store } = await start(airline);
  const isWaived = flags.isEnabledSignal(WaiveWifiFee);
  const settled = vi.fn();
  store.growthbookAuthenticatedAttributesSet$.subscribe(settled);
  store.authenticatedSubject.next(true);
  // Nothing signals that an event stayed out, so allow 50 ms for it. Being signed in without a
  // known number must not count as settled.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect([isWaived(), settled.mock.calls.length]).toEqual([false, 0]);
  store.customerNumberSubject.next('1000200');
  await vi.waitFor(() => expect(settled).toHaveBeenCalledOnce());
  expect(isWaived()).toBe(true);
  store.onLogOutSubject.next();
  await vi.waitFor(() => expect(isWaived(), 'nobody else on this phone is taken for the member').toBe(false));
});

it('shows a visitor the same variation at the next launch, and reports that it was shown', async () => {
  const airline = new TestAirline();
  // The weights settle the outcome: [0, 1] gives every new visitor B, and [1, 0] gives every new
  // visitor A.
  const experiment = (weights: number[]) => ({
    [AppHomeScreenMultivariantTest]: {
      defaultValue: 'none',
      rules: [
        {
          key: 'home',
          name: 'Home',
          hashAttribute: 'anonId',
          variations: ['A', 'B'],
          weights,
          meta: [
            { key: '0', name: 'Old' },
            { key: '1', name: 'New' },
          ],
        },
      ],
    },
  });
  const launch = async () => {
    const started = await start(airline);
    started.store.authenticatedSubject.next(false);
    // The plain value read next doesn't wait for anything, so the visitor's attributes must be in
    // place first.
    await firstValueFrom(started.store.growthbookAuthenticatedAttributesSet$);
    return { ...started, shown: started.flags.getFeatureFlagValueSync(AppHomeScreenMultivariantTest) };
  };
  await switchFlags(airline, experiment([0, 1]));
  const first = await launch();
  expect(first.shown).toBe('B');
  await vi.waitFor(() =>
    expect(first.pushTag).toHaveBeenCalledExactlyOnceWith({
      event: 'experiment',
      experiment_key: 'home',
      experiment_name: 'Home',
      variation_key: '1',
      experiment_variation: 'New',
    }),
  );
  const id = await firstValueFrom(TestBed.inject(FeatureFlagIdService).getId());
  // The id is a random fraction in base 36 without its leading "0.", cut to 11 characters. It can
  // be shorter: 0.5 is "0.i", which leaves "i".
  expect(id).toMatch(/^[0-9a-z]{1,11}$/);

  // A new assignment would now give A, so B shows that the one from the first launch was
  // remembered.
  await switchFlags(airline, experiment([1, 0]));
  expect((await launch()).shown).toBe('B');
  expect(await firstValueFrom(TestBed.inject(FeatureFlagIdService).getId())).toBe(id);

  // This id has no remembered assignment, so the current weights apply and give A. The services
  // are still those of the second launch, and the change reaches them without a restart.
  TestBed.inject(FeatureFlagIdService).updateAnonIdManually('another-visitor');
  await vi.waitFor(() => expect(TestBed.inject(FeatureFlagService).getFeatureFlagValueSync(AppHomeScreenMultivariantTest)).toBe('A'));
});
