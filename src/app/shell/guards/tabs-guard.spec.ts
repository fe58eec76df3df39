/*
 * Drives a real router over a small route tree and a test airline, to check when leaving a page
 * asks about the open booking, and what is discarded or kept. `start` has to come first: it
 * configures the module, opens a page and puts a booking in the store. A navigation that leads to
 * the question isn't awaited at once, since it settles only after `press` has answered. The last
 * test calls the guard directly.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { ActivatedRouteSnapshot, Routes, RouterStateSnapshot } from '@angular/router';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { NavApiService } from '../../core/api/nav-api-service';
import { commitKey } from '../../core/booking/commit-key';
import { keepTickedCompanions, tickedCompanions } from '../../core/guests/ticked-companions';
import { TabsService } from '../../core/navigation/tabs-service';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { SessionService } from '../../core/session/session-service';
import { StoreService } from '../../core/state/store-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { provideOverlays } from '../../ui/modal/provide-overlays';
import { AuthGuard } from './auth-guard';
import { TabsGuard } from './tabs-guard';

/**
 * `seats`, `bags` and `payment` share a parent without a path that holds the leave guard. Going
 * from `seats` to `bags` keeps that parent, so the router doesn't run the guard.
 */
const routes: Routes = [
  {
    path: 'tabs',
    children: [
      {
        path: 'booking',
        canActivate: [TabsGuard],
        children: [
          { path: '', pathMatch: 'full', children: [] },
          { path: 'success', canDeactivate: [TabsGuard], children: [] },
          { path: '', canDeactivate: [TabsGuard], children: ['seats', 'bags', 'payment'].map((path) => ({ path, children: [] })) },
        ],
      },
      {
        path: 'profile',
        canActivate: [TabsGuard],
        children: [
          { path: '', pathMatch: 'full', redirectTo: 'account-menu' },
          { path: 'guarded', canActivate: [AuthGuard], children: [] },
          { path: '**', children: [] },
        ],
      },
      { path: 'check-in/guest-info', canDeactivate: [TabsGuard], children: [] },
      { path: 'select-benefits', canActivate: [AuthGuard], children: [] },
      { path: '**', children: [] },
    ],
  },
];

/**
 * Stands in for the real guard: it counts the logins, and its false cancels the navigation.
 */
const opensLogin = vi.fn(() => false);

/**
 * Call this only after `start`. It replaces a method on the current module's service, and
 * injecting that service earlier would make the module impossible to configure.
 */
const loseNetwork = () => vi.spyOn(TestBed.inject(NetworkService), 'connectivityState').mockReturnValue(ConnectivityState.NoNetwork);

/** Starts with a traveller who is making a booking. */
async function start(page = '/tabs/booking/seats') {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [airline.providers, provideRouter(routes), provideOverlays(), { provide: AuthGuard, useValue: { canActivate: opensLogin } }],
  });
  const store = TestBed.inject(StoreService);
  const router = TestBed.inject(Router);
  // The result isn't used. The call creates the service before the token arrives.
  TestBed.inject(SessionService);
  store.tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  // Without this listener the router wouldn't notice `Location.back()`, because no initial
  // navigation runs in these tests.
  router.setUpLocationChangeListener();
  await router.navigateByUrl(page);
  store.bookingSubject.next(aBooking());
  return { airline, store, router, tabs: TestBed.inject(TabsService) };
}

/** The question's script takes a while to load on a busy machine, and its texts appear a moment after it. */
const question = () => {
  // Accepts both labels of the discarding button, since an open payment outcome changes it to
  // "Leave This Page".
  const isWhole = ({ textContent }: Element) => /Exit and Discard|Leave This Page/.test(textContent);
  return vi.waitUntil(() => [...document.querySelectorAll('shared-leaving-page-modal')].find(isWhole), 4000);
};
const dialogs = () => document.querySelectorAll('shared-leaving-page-modal').length;

/**
 * A label that isn't found is skipped silently, and shows only as a failure further down.
 */
const press = (text: string) => [...document.querySelectorAll('button')].find((each) => each.textContent.includes(text))?.click();

it('discards the booking at the airline before the traveller leaves, and then doesn’t go back to its pages', async () => {
  const { airline, store, router } = await start();
  // The trouble hits only the first call. The second press succeeds, which makes the two calls
  // counted below.
  await airline.trouble({ operation: 'bookingReset', status: 503 });
  const left = router.navigateByUrl('/tabs/home');
  await question();
  press('Exit and Discard');
  await vi.waitUntil(() => document.querySelector('[role=alert]'), 4000);
  expect(router.url).toBe('/tabs/booking/seats');
  expect(store.bookingSubject.value).not.toBeNull();

  press('Exit and Discard');
  expect(await left).toBe(true);
  expect(store.bookingSubject.value).toBeNull();
  expect(await airline.calls('bookingReset')).toHaveLength(2);

  // The step back aims at `seats` but ends at the start of the booking tab. The direct navigation
  // after it does reach `seats`, so only the way back is closed.
  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking'));
  await router.navigateByUrl('/tabs/booking/seats');
  expect(router.url).toBe('/tabs/booking/seats');
});

it('goes back to the confirmation of a purchase when the bag that was added there is discarded', async () => {
  const { router } = await start('/tabs/booking/success');
  // This can be awaited at once: leaving an address with `/success` asks nothing, even with a
  // booking open.
  await router.navigateByUrl('/tabs/my-trips');
  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/success'));
});

// Without a record locator the trip counts as new, and discarding it also ends what was entered
// for it, so null is left. With `ABROAD` it is a booked trip, and Noah stays.
it.each([
  ['forgets the guests chosen for a discarded trip', null, null],
  ['keeps the guests chosen in a search when a change to a booked trip is discarded', 'ABROAD', ['Noah']],
])('%s', async (_, recordLocator, left) => {
  const { store, router } = await start();
  store.bookingSubject.next(aBooking({ recordLocator }));
  keepTickedCompanions([{ id: 'Noah' }]);
  const leaves = router.navigateByUrl('/tabs/home');
  await question();
  press('Exit and Discard');
  expect(await leaves).toBe(true);
  expect(tickedCompanions()?.map(({ id }) => id) ?? null).toEqual(left);
});

it('asks nothing before a login, which opens above the trip', async () => {
  const { store, router } = await start();
  store.authenticatedSubject.next(false);
  // The router runs leave guards before the target's own guard. The question therefore has to be
  // skipped before the login guard is even called.
  expect(await router.navigateByUrl('/tabs/select-benefits')).toBe(false);
  expect([opensLogin.mock.calls.length, dialogs(), router.url]).toEqual([1, 0, '/tabs/booking/seats']);
  expect(store.bookingSubject.value).not.toBeNull();
});

it('asks before the login of the "Account" tab replaces a page where the traveller types', async () => {
  const { store, router } = await start('/tabs/check-in/guest-info');
  store.authenticatedSubject.next(false);
  const left = router.navigateByUrl('/tabs/profile/guarded');
  await question();
  press('Stay and Continue');
  // `expect.anything()` matches everything except null and undefined, so here it means that the
  // booking is still there.
  expect([await left, router.url, store.bookingSubject.value]).toEqual([false, '/tabs/check-in/guest-info', expect.anything()]);
});

it('asks before the search covers a trip without a network, because the way back would be lost', async () => {
  const { store, router } = await start('/tabs/booking/payment');
  loseNetwork();
  const left = router.navigateByUrl('/tabs/booking');
  await question();
  press('Stay and Continue');
  expect([await left, router.url, store.bookingSubject.value]).toEqual([false, '/tabs/booking/payment', expect.anything()]);
});

it('asks only once however often the traveller tries to leave, and loses nothing if they stay', async () => {
  const { airline, store, router } = await start('/tabs/booking/payment');
  // The second navigation overtakes the first while the question is loading or open. Both promises
  // still settle, and neither may be true.
  const tries = [router.navigateByUrl('/tabs/home'), router.navigateByUrl('/tabs/more')];
  expect((await question())?.textContent).toContain("You haven't completed your payment");
  expect(dialogs()).toBe(1);
  press('Stay and Continue');
  expect(await Promise.all(tries)).not.toContain(true);
  expect(router.url).toBe('/tabs/booking/payment');
  expect(store.bookingSubject.value).not.toBeNull();
  expect(await airline.calls('bookingReset')).toEqual([]);
});

it('doesn’t say that the payment is missing while its outcome is unknown', async () => {
  const { router } = await start('/tabs/booking/payment');
  // A commit that was sent but has no outcome yet takes precedence over the payment text, although
  // the page is still the payment page.
  writeSession(StorageKey.PendingCommit, { kind: 'payment', redisKey: commitKey('', Date.now()) });
  const left = router.navigateByUrl('/tabs/home');
  expect((await question())?.textContent).toMatch(/We're still checking your payment.*Leave This Page/s);
  press('Leave This Page');
  expect(await left).toBe(true);
});

it('discards a sold-out trip without asking, but asks if that fails', async () => {
  const { airline, store, router } = await start('/tabs/booking/payment');
  // Sold out, the booking is discarded before any question. The 503 makes that fail, and only then
  // does the dialog appear.
  TestBed.inject(PaymentTimerService).setFareSoldOut(true);
  await airline.trouble({ operation: 'bookingReset', status: 503 });
  const left = router.navigateByUrl('/tabs/home');
  await question();
  press('Stay and Continue');
  expect([await left, store.bookingSubject.value]).toEqual([false, expect.anything()]);

  // The trouble is used up, so this try discards the booking silently: no dialog, and null in the
  // store.
  expect(await router.navigateByUrl('/tabs/home')).toBe(true);
  expect([dialogs(), store.bookingSubject.value]).toEqual([0, null]);
});

// The last column is the result of the navigation. Only the running charge gives false: it blocks
// leaving without a question. The `/tabs/offline` row changes nothing but the target, so that
// address alone is enough to skip the question.
it.each<[string, string, (store: StoreService) => void, boolean]>([
  ['within the booking flow', '/tabs/booking/bags', () => undefined, true],
  ['when the network has gone', '/tabs/offline', () => undefined, true],
  ['a traveller who looks for a boarding pass without a network', '/tabs/my-trips-offline', loseNetwork, true],
  ['without a booking', '/tabs/home', (store) => store.bookingSubject.next(null), true],
  ['when the session has expired', '/tabs/home', (store) => store.tokenSubject.next({ token: 'old', expires: '2020-01-01' }), true],
  ['while the traveller is being charged', '/tabs/home', (store) => store.commitUnderWay.next(true), false],
])('does not ask %s', async (_, target, happens, leaves) => {
  const { store, router } = await start();
  happens(store);
  expect(await router.navigateByUrl(target)).toBe(leaves);
  expect(dialogs()).toBe(0);
});

it('opens any page that the traveller asks for in a tab whose last trip was discarded', async () => {
  const { store, router, tabs } = await start('/tabs/home');
  store.bookingSubject.next(null);
  // Even with these flags set, a direct navigation keeps its full address instead of ending at the
  // tab's `account-menu`.
  tabs.setAllClearFlags(true);
  await router.navigateByUrl('/tabs/profile/companions');
  expect(router.url).toBe('/tabs/profile/companions');
});

it('lets a cancellation with a fee continue to its payment without asking', async () => {
  await start();
  // Only the two addresses matter here, so plain objects stand in for the router's snapshots. The
  // booking from `start` is still open, so the silence isn't due to an empty store.
  const [from, to] = ['cancel/new-flights/ABC123', 'modify/payment?flow=modifyBooking'].map(
    (page) => ({ url: `/tabs/my-trips/trip/${page}` }) as RouterStateSnapshot,
  );
  expect(await TestBed.inject(TabsGuard).canDeactivate(null, {} as ActivatedRouteSnapshot, from!, to!)).toBe(true);
  expect(dialogs()).toBe(0);
});
