/*
 * Tests how leadBackOnline moves the traveller from offline pages to their online counterparts
 * when the connection returns. start() runs it against a fake network service and a real router
 * whose single route accepts any address. Each test navigates somewhere, changes the connection
 * with become, and compares the address at which the router comes to rest.
 */
import { Location } from '@angular/common';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { BehaviorSubject } from 'rxjs';
import { openOfflinePage } from '../../core/navigation/offline-routes';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { leadBackOnline } from './lead-back-online';

const { Checking, Connected, NoNetwork } = ConnectivityState;

function start() {
  const status = new BehaviorSubject({ connected: false });
  const state = signal(NoNetwork);
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: NetworkService, useValue: { networkConnection$: status, connectivityState: state } },
    ],
  });
  const router = TestBed.inject(Router);
  router.initialNavigation();
  TestBed.runInInjectionContext(leadBackOnline);
  // Sets both views of the network, then runs pending effects and waits for any navigation to end
  // before it reads the address. Checking counts as connected in the status although the state is
  // not yet Connected.
  const become = async (next: ConnectivityState) => {
    status.next({ connected: next !== NoNetwork });
    state.set(next);
    TestBed.tick();
    await vi.waitFor(() => expect(router.currentNavigation()).toBeNull());
    return router.url;
  };
  return { router, become };
}

it.each([
  ['/tabs/my-trips-offline', '/tabs/my-trips'],
  ['/tabs/my-trips-offline/trip/ABC123?tab=hotel', '/tabs/my-trips/trip/ABC123?tab=hotel'],
  ['/tabs/offline', '/tabs/home'],
  // The traveller has gone on to another page.
  ['/tabs/more', '/tabs/more'],
])('leads from %s to %s once the airline can be reached', async (url, online) => {
  const { router, become } = start();
  await router.navigateByUrl(url);
  // A network alone is not enough: while the state is Checking, the page must stay.
  expect(await become(Checking)).toBe(url);
  expect(await become(Connected)).toBe(online);
});

it('leaves a saved trip only once if the current one can’t be loaded, until the next outage or a look at another page', async () => {
  const { router, become } = start();
  const [copy, current] = ['/tabs/my-trips-offline/trip/ABC123', '/tabs/my-trips/trip/ABC123'];
  const open = async (url: string) => {
    await router.navigateByUrl(url);
    return become(Connected);
  };
  // The first visit leads to the current trip. Coming back to the copy while still connected must
  // not lead away again, or the traveller could never read it.
  expect(await open(copy)).toBe(current);
  expect(await open(copy)).toBe(copy);
  // Leaving Connected and returning to it stands for a new outage, which permits one more move.
  await become(Checking);
  expect(await become(Connected)).toBe(current);
  await open('/tabs/more');
  expect(await open(copy)).toBe(current);
});

it('leads from the offline page to the page that it replaced, also after a look at another page', async () => {
  const { router, become } = start();
  await router.navigateByUrl('/tabs/booking/passengers?flow=quickEdit');
  await openOfflinePage(router);
  await router.navigateByUrl('/tabs/more');
  // Reconnecting must not pull the traveller away from an ordinary page.
  expect(await become(Connected)).toBe('/tabs/more');
  // Going back reaches the entry of the offline page, from where the replaced page must open with
  // its query intact.
  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/passengers?flow=quickEdit'));
});
