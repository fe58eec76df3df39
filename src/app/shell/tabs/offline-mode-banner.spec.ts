import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { StorageService } from '../../platform/storage/storage-service';
import { OfflineModeBanner } from './offline-mode-banner';

const { Checking, NoInternet, NoNetwork } = ConnectivityState;

/**
 * The pair holds the retries made so far and the seconds until the next one.
 */
async function show(connectivityState: ConnectivityState, [attempt, seconds]: [number, number], connected = false) {
  const network: Partial<NetworkService> = {
    connectivityState: signal(connectivityState),
    networkConnection$: of({ connected, connectionType: 'wifi' }),
    retryAttempt: signal(attempt),
    nextRetryCountdown: signal(seconds),
    totalRetries: 5,
  };
  TestBed.configureTestingModule({ providers: [{ provide: NetworkService, useValue: network }] });
  const fixture = TestBed.createComponent(OfflineModeBanner);
  // Goes just past the second for which the banner waits before it believes a change of the
  // connection.
  await vi.advanceTimersByTimeAsync(1100);
  return (fixture.nativeElement as HTMLElement).textContent.trim();
}

// Months count from zero, so this is December 22 at 7:05 pm.
beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 11, 22, 19, 5) }));

it.each<[string, ConnectivityState, [number, number]]>([
  ['Connecting (attempt 1/5)', Checking, [0, 0]],
  ['Connecting (attempt 3/5) - next in 4s', Checking, [2, 4]],
  ['Could not connect - Retry', NoInternet, [4, 0]],
  ['Offline as of 07:05 pm', NoNetwork, [0, 0]],
])('shows "%s"', async (text, state, progress) => {
  expect(await show(state, progress)).toBe(text);
});

it('shows since when the app is offline, as stored when it last came online', async () => {
  // Being online stores the current time. The reset then discards the banner and its services, so
  // the second one can know the time only from storage.
  await show(Checking, [0, 0], true);
  TestBed.resetTestingModule();
  vi.setSystemTime(new Date(2026, 11, 23, 8, 0));
  expect(await show(NoNetwork, [0, 0])).toBe('Offline as of 07:05 pm - Dec 22');
  // Other tests shouldn't find the stored time.
  TestBed.inject(StorageService).clear();
});
