/*
 * Sends a real router through the guard with a fake network status, and compares the address where
 * each navigation ends. `start` builds a traveller who is offline, online or without any status,
 * and each call needs a fresh test module.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { ConnectionStatus } from '@capacitor/network';
import { ReplaySubject } from 'rxjs';
import { NetworkService } from '../../platform/network/network-service';
import { OfflineGuard } from './offline-guard';

function start(connected?: boolean) {
  // Replays the status, because it is set before the guard subscribes.
  const networkConnection$ = new ReplaySubject<Partial<ConnectionStatus>>(1);
  if (connected !== undefined) networkConnection$.next({ connected });
  // The offline pages are left out here, so they match the unguarded wildcard and a redirect to
  // them isn't checked again.
  const routes = ['home', 'my-trips', 'booking'].map((path) => ({
    path: `tabs/${path}`,
    canActivate: [OfflineGuard],
    children: [{ path: '**', children: [] }],
  }));
  TestBed.configureTestingModule({
    providers: [provideRouter([...routes, { path: '**', children: [] }]), { provide: NetworkService, useValue: { networkConnection$ } }],
  });
  return TestBed.inject(Router);
}

it.each([
  ['/tabs/booking/seats', '/tabs/offline'],
  ['/tabs/my-trips/list', '/tabs/my-trips-offline'],
  ['/tabs/my-trips/trip/ABC123?name=Lind', '/tabs/my-trips-offline/trip/ABC123?name=Lind'],
  ['/tabs/my-trips/trip/modify/seats?recordLocator=ABC123', '/tabs/my-trips-offline/trip/ABC123'],
  ['/tabs/my-trips/trip/modify/seats', '/tabs/my-trips-offline'],
  ['/tabs/my-trips/trip/bid-confirm', '/tabs/my-trips-offline'],
])('takes an offline traveller from %s to %s, and opens the page itself online', async (url, shown) => {
  const offline = start(false);
  await offline.navigateByUrl(url);
  expect(offline.url).toBe(shown);
  // A module that has already injected something can't be configured again.
  TestBed.resetTestingModule();
  const online = start(true);
  await online.navigateByUrl(url);
  expect(online.url).toBe(url);
});

it('treats a phone that reports no status as offline after five seconds', async () => {
  vi.useFakeTimers();
  const router = start();
  void router.navigateByUrl('/tabs/home/deals');
  // 4900 ms is just short of the guard's 5000. The next 200 make 5100, so the timeout has passed.
  await vi.advanceTimersByTimeAsync(4900);
  expect(router.url).toBe('/');
  await vi.advanceTimersByTimeAsync(200);
  expect(router.url).toBe('/tabs/offline');
});
