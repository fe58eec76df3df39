/*
 * Drives OnboardNetworkService with fake time and a fake HTTP backend, so that delays, retries and
 * timeouts run without real waiting. A test calls start, subscribes or starts polling, moves the
 * clock, and takes the requests sent so far with asked to count or answer them. The order matters:
 * a polled request exists only once the clock has reached the timer that sends it.
 */
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { OnboardNetworkService } from './onboard-network-service';
import { WifiStore } from './wifi-store';

const DEVICE = { deviceLanIp: '10.0.0.7', deviceGuid: 'guid', devicePolicy: 'QzvPedDefault' };

function start(envName = 'test') {
  vi.useFakeTimers();
  const airline = new TestAirline();
  // Has to be set before the service is injected, because the service compares the name once, when
  // it is created.
  airline.environment.kvqConfig.envName = envName;
  const flags = new TestFlags();
  TestBed.configureTestingModule({ providers: [airline.providers, provideHttpClientTesting(), flags.provider] });
  const portal = TestBed.inject(OnboardNetworkService);
  const asked = (path: string) => TestBed.inject(HttpTestingController).match(({ url }) => url.endsWith(`/portal/v1/${path}`));
  // Lets the service learn the device's LAN address, without which getDevice fails before it sends
  // anything.
  const knowDevice = () => {
    portal.getDevices().subscribe();
    asked('devices')[0]!.flush({ deviceList: [DEVICE] });
  };
  return { portal, flags, asked, knowDevice, store: TestBed.inject(WifiStore) };
}

it('treats a portal that doesn’t answer within five seconds as missing', async () => {
  const { portal, asked, store } = start();
  const flights: unknown[] = [];
  // The store starts with null, so without a flight in it the last check would pass even if
  // nothing was updated.
  store.onboardFlightInfoSubject.next({} as never);
  portal.getOnboardProgressInfo().subscribe((flight) => flights.push(flight));
  expect(asked('flight')).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(5000);
  expect(flights).toEqual([null]);
  expect(store.onboardFlightInfoSubject.value).toBeNull();
});

it('asks where the flight is after two seconds and then twice a minute, however often that is started', async () => {
  const { portal, asked } = start();
  portal.startOnboardProgressPolling();
  portal.startOnboardProgressPolling();
  await vi.advanceTimersByTimeAsync(1999);
  expect(asked('flight')).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(1);
  asked('flight').forEach((request) => request.flush({ flightId: 'one' }));
  // The next page has started before the last one stops.
  portal.stopOnboardProgressPolling();
  // One of the two starts is still open, so the timer goes on: the first read came at 2 seconds,
  // the next comes at 32.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(asked('flight')).toHaveLength(1);
  portal.stopOnboardProgressPolling();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked('flight')).toHaveLength(0);
});

it('doesn’t ask where the flight is while the app is in the background', async () => {
  const { portal, asked } = start();
  const { appIsOpenSubject } = TestBed.inject(StoreService);
  portal.startOnboardProgressPolling();
  appIsOpenSubject.next(false);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked('flight')).toHaveLength(0);
  appIsOpenSubject.next(true);
  await vi.advanceTimersByTimeAsync(2000);
  expect(asked('flight')).toHaveLength(1);
  portal.stopOnboardProgressPolling();
});

it('reads the device five times before it gives up on an upgrade', async () => {
  const { portal, asked, knowDevice } = start();
  const failures: unknown[] = [];
  portal.startDeviceUpgradedPolling().subscribe({ error: (failure) => failures.push(failure) });
  // Without an address each of the five reads fails at once, and the four pauses of 2 seconds
  // between them add up to 8.
  await vi.advanceTimersByTimeAsync(8000);
  expect(String(failures[0])).toContain('Device IP Unknown');
  knowDevice();
  portal.startDeviceUpgradedPolling().subscribe({ error: (failure) => failures.push(failure) });
  for (let read = 1; read <= 5; read++) {
    const [request] = asked('devices/10.0.0.7');
    request!.flush(DEVICE);
    await vi.advanceTimersByTimeAsync(2000);
  }
  expect(asked('devices/10.0.0.7')).toHaveLength(0);
  expect(String(failures[1])).toContain('Device not upgraded');
});

it('waits for sponsored internet until it is there, or the portal has failed three times in a row', async () => {
  const { portal, asked, knowDevice } = start();
  knowDevice();
  const wait = () => {
    const seen: unknown[] = [];
    portal.startESIDeviceUpgradedPolling('QzvPedSi').subscribe({ next: (device) => seen.push(device), complete: () => seen.push('end') });
    return seen;
  };
  const answer = async (policy?: string) => {
    const [request] = asked('devices/10.0.0.7');
    if (policy) request!.flush({ ...DEVICE, devicePolicy: policy });
    else request!.flush(null, { status: 503, statusText: '' });
    await vi.advanceTimersByTimeAsync(3000);
  };
  const granted = wait();
  await vi.advanceTimersByTimeAsync(0);
  // The failures count 1, 2, then 0 after an answered read, then 1, so the limit of three isn't
  // reached before the policy arrives. The device with the policy ends the stream without being
  // emitted itself.
  for (const policy of [undefined, undefined, 'QzvPedDefault', undefined, 'QzvPedSi']) await answer(policy);
  expect(granted.at(-1)).toBe('end');
  const lost = wait();
  await vi.advanceTimersByTimeAsync(0);
  for (const policy of [undefined, undefined, undefined]) await answer(policy);
  expect(lost).toEqual([null, null, null, 'end']);
});

it('simulates a flight in test builds only', () => {
  for (const [envName, isPretending] of [
    ['test', true],
    ['production', false],
  ] as const) {
    // A test module can't be configured again once something was injected from it, so each round
    // needs a new one.
    TestBed.resetTestingModule();
    const { portal, flags, asked } = start(envName);
    flags.switch({ [FeatureFlag.SimulateOnboardWifi]: { origin: 'KDEN', destination: 'KLAS', flightNumber: 'Q3601' } });
    portal.getOnboardProgressInfo().subscribe();
    expect(asked('flight')).toHaveLength(isPretending ? 0 : 1);
  }
});
