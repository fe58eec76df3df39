/*
 * Runs the app's start against a simulated airline and checks how it recovers from failures, lost
 * connections, ended sessions and sign-outs. `start` builds the providers and calls `begin`;
 * `openBooking` goes on until there is a session, a page and a booking. The tests then cause an
 * event, such as a refused request or a return to the app, and wait for the store or the router to
 * show the result. Requests for an anonymous token tell how many sessions were started. Mocks,
 * storage and the listeners of the Capacitor plugins outlive a single test, so they are removed
 * after it.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { App as CapacitorApp } from '@capacitor/app';
import { Network } from '@capacitor/network';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Observable } from 'rxjs';
import { EMPTY, filter, firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { BoardingPassCacheService } from '../../check-in/saved-passes/boarding-pass-cache-service';
import { AccountRecovery } from '../../core/account/account-recovery';
import { VexaErrorService } from '../../core/api/vexa-error-service';
import { AuthService } from '../../core/identity/auth-service';
import { IdentityState } from '../../core/identity/identity-state';
import { provideIdentity } from '../../core/identity/provide-identity';
import { SessionEnd, SessionLife } from '../../core/session/session-life';
import { SessionService } from '../../core/session/session-service';
import { TimerService, TimerType } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { AircraftNetwork } from '../../platform/network/aircraft-network';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { providePlatform } from '../../platform/provide-platform';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { StorageService } from '../../platform/storage/storage-service';
import { provideOverlays } from '../../ui/modal/provide-overlays';
import { AppReset } from './app-reset';
import { Foreground } from './foreground';
import { NetworkCalls } from './network-calls';
import { StartUp } from './start-up';

interface Situation {
  airline?: TestAirline;
  isOnline?: boolean;
  /**
   * Replaces the platform's own aircraft network if given. It is provided after
   * `providePlatform()`, and the last provider of a token wins.
   */
  aircraft?: AircraftNetwork;
}

function start({ airline = new TestAirline(), isOnline = true, aircraft }: Situation = {}) {
  // Set before anything is injected, so that no service sees the real state of the machine's
  // network.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  const notifications = { showNotification: vi.fn(), showSticky: vi.fn(() => Promise.resolve({ toastId: 1 })), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular({ animated: false, useSetInputAPI: true }),
      provideOverlays(),
      provideIdentity(),
      providePlatform(),
      { provide: NotificationService, useValue: notifications },
      aircraft ? { provide: AircraftNetwork, useValue: aircraft } : [],
    ],
  });
  TestBed.inject(StartUp).begin();
  return { airline, notifications, store: TestBed.inject(StoreService), router: TestBed.inject(Router) };
}

/** The app loads code in the meantime, which takes a while on a busy machine. */
const until = (isSo: () => unknown) => vi.waitUntil(isSo, 20_000);

/**
 * Waits until each stream has given a value. It fails if one of them completes without any.
 */
const present = (...values: Observable<unknown>[]) => Promise.all(values.map((value) => firstValueFrom(value)));
/**
 * Counts requests, not successes: a request that was answered with an error is included.
 */
const newSessions = async (airline: TestAirline) => (await airline.calls('auth/v1/token/anonymous')).length;

function network(isOnline: boolean) {
  // The state changes before the event, so a listener that reads it on the event gets the new one.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
}

/** Brings the app to the front, or sends it to the background. */
function show(isShown: boolean) {
  // The web version of Capacitor's `App` plugin reads `document.hidden` on this event to tell
  // whether the app is active.
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(!isShown);
  document.dispatchEvent(new Event('visibilitychange'));
}

// Loaded in advance, or the first test that needs it would wait longest.
beforeAll(() => import('./expiry-notices'), 20_000);

afterEach(async () => {
  // The plugin is shared by all tests of the file, so its listeners would go on calling services
  // of an earlier test.
  await Network.removeAllListeners();
  vi.restoreAllMocks();
  TestBed.inject(StorageService).clear();
});

it('requests cities and a session again when the first requests fail', async () => {
  const airline = new TestAirline();
  await airline.trouble({ operation: 'primaryResources', status: 503 });
  await airline.trouble({ operation: 'auth/v1/token/anonymous', status: 503 });
  const { store } = start({ airline });
  await present(store.primaryResources$, store.token$);
  // One request got the 503, and the repeated one brought the token.
  expect(await newSessions(airline)).toBe(2);
});

it('loads them once a traveller who started offline is connected', async () => {
  const { airline, store } = start({ isOnline: false });
  // Waits until the start has settled, or the empty list of calls below would only show that the
  // test looked too early.
  await until(() => TestBed.inject(Router).url === '/' && store.authenticatedSubject.value === false);
  expect(await airline.calls()).toEqual([]);
  network(true);
  await present(store.primaryResources$, store.token$);
});

/** Opens a booking in a new session. */
async function openBooking(url = '/tabs/booking/seats') {
  const app = start();
  // The first session must exist before a test can note its token and wait for another one.
  await present(app.store.primaryResources$, app.store.token$);
  await app.router.navigateByUrl(url);
  app.store.bookingSubject.next(aBooking());
  return app;
}

/**
 * Overlays are attached to the document and not to a component under test, so they are looked up
 * there.
 */
const alerts = () => [...document.querySelectorAll('app-custom-alert h2')].map((heading) => heading.textContent);

it('informs the traveller when the session has ended, and starts again at the root of the section', async () => {
  const { airline, store, router, notifications } = await openBooking();
  const { token } = store.snapshot().token!;
  const pushTag = vi.spyOn(TestBed.inject(GoogleAnalyticsService), 'pushTag');
  const life = TestBed.inject(SessionLife);
  // Several parts notice it at once: the session's clock, the purchase's clock and a refused request.
  for (const reason of [SessionEnd.TimeOver, SessionEnd.CartOver, SessionEnd.Refused]) life.end(reason);
  await until(() => store.snapshot().token?.token !== token);
  // Three reasons still lead to one alert, one lost cart and one new session: the first to arrive
  // does the work. The second token request is the replacement for the session that `openBooking`
  // started.
  expect(alerts()).toEqual(['Session expired']);
  expect(pushTag.mock.calls.filter(([{ event }]) => event === 'remove_from_cart')).toHaveLength(1);
  expect(router.url).toBe('/tabs/booking');
  expect(store.snapshot().booking).toBeNull();
  expect(await newSessions(airline)).toBe(2);
  expect(notifications.showSticky).not.toHaveBeenCalled();
});

// The last column is the number of lost carts reported to analytics. The wifi page reports none,
// although its booking is dropped as well.
it.each([
  ['/tabs/check-in/seats', '/tabs/check-in/search', 1],
  ['/tabs/wifi-info', '/tabs/onboard-experience', 0],
])('goes from %s to %s when the time to buy has expired', async (url, shown, lostCarts) => {
  const { store, router, notifications } = await openBooking(url);
  const pushTag = vi.spyOn(TestBed.inject(GoogleAnalyticsService), 'pushTag');
  // Replaces the purchase's time by one millisecond, so that it runs out while the test waits.
  TestBed.inject(TimerService).setTimer(TimerType.BookingTimer, 1, 'milliseconds');
  await until(() => router.url === shown && !store.snapshot().booking);
  expect(notifications.showSticky).toHaveBeenCalledExactlyOnceWith('Your cart has expired', { type: 'error' });
  expect(pushTag.mock.calls.filter(([{ event }]) => event === 'remove_from_cart')).toHaveLength(lostCarts);
});

it('resets only once for requests that were refused together, and not while the traveller is being charged', async () => {
  const { airline, store, router } = await openBooking('/tabs/my-trips/trip');
  const errors = TestBed.inject(VexaErrorService);
  // `StartUp` passes on a refused session without asking whether a payment is under way, unlike a
  // refused login. This checks that the booking survives nevertheless.
  store.commitUnderWay.next(true);
  errors.handleVexaError('H2');
  expect(store.snapshot().booking).not.toBeNull();
  store.commitUnderWay.next(false);
  const { token } = store.snapshot().token!;
  // All three arrive before the reset has finished. With the session from the start, that makes
  // two token requests instead of four.
  for (let i = 0; i < 3; i += 1) errors.handleVexaError('H2');
  await until(() => store.snapshot().token?.token !== token);
  expect(router.url).toBe('/tabs/home');
  expect(await newSessions(airline)).toBe(2);
});

it('finds out about a wifi payment that was cut off, wherever the app opens again', async () => {
  const sent = {
    kind: 'payment',
    url: '/tabs/onboard-experience/payment',
    redisKey: `commit:token:${Date.now()}`,
    options: {},
    journeyKeys: '',
  };
  // Must be written before the start, because `begin` reads it once. The page that is open is not
  // the wifi payment page, which would ask for the outcome itself, so the start has to do it.
  writeSession(StorageKey.PendingCommit, sent);
  const { airline } = start();
  await vi.waitFor(async () => expect(await airline.calls('bookingStatus')).not.toHaveLength(0), 20_000);
});

it('stays on a boarding pass when the session is refused', async () => {
  const { store, router } = await openBooking('/tabs/check-in/boarding-passes');
  const { token } = store.snapshot().token!;
  TestBed.inject(VexaErrorService).handleVexaError('H2');
  // The session is replaced in the background: the token changes, but neither the page nor an
  // alert shows it.
  await until(() => store.snapshot().token?.token !== token);
  expect(router.url).toBe('/tabs/check-in/boarding-passes');
  expect(alerts()).toEqual([]);
});

// With a booking the traveller loses something, so there is an alert and the way leads home.
// Without one the page stays as it is and nothing is said.
it.each([true, false])('starts one session after a sign-out (with a booking: %s)', async (hasBooking) => {
  const { airline, store, router } = await openBooking('/tabs/more');
  if (!hasBooking) store.bookingSubject.next(null);
  const { token } = store.snapshot().token!;
  // The identity is cleared before the log-out is announced, so subscribers already find nobody
  // signed in.
  TestBed.inject(IdentityState).clearAuthProperties();
  store.onLogOutSubject.next();
  const shown = hasBooking ? '/tabs/home' : '/tabs/more';
  // The new token has to be present as well as different, because a missing one also differs from
  // the old one.
  await until(() => router.url === shown && store.snapshot().token && store.snapshot().token?.token !== token);
  expect(await newSessions(airline)).toBe(2);
  expect(alerts()).toEqual(hasBooking ? ['Session expired'] : []);
});

it('removes the guests’ details at sign-out', async () => {
  const { store } = await openBooking('/tabs/more');
  const storage = TestBed.inject(StorageService);
  await present(storage.setItem('boardingPassCache', { passengers: ['Ada'] }));
  sessionStorage.setItem('passengerForms', '[{"firstName":"Ada"}]');
  TestBed.inject(IdentityState).clearAuthProperties();
  store.onLogOutSubject.next();
  expect(await firstValueFrom(storage.getItem('boardingPassCache'))).toBeNull();
  expect(sessionStorage.getItem('passengerForms')).toBeNull();
  // The booking makes the sign-out end with an alert. Waiting for it keeps that work from running
  // on into the clean-up.
  await until(() => alerts().length);
});

it('keeps the boarding passes and recent searches when the traveller is signed out because the login was refused', async () => {
  const { router, store } = start();
  const storage = TestBed.inject(StorageService);
  storage.setItem('pastSearches', ['BOS to DEN']);
  await present(store.primaryResources$, store.token$);
  const forget = vi.spyOn(TestBed.inject(BoardingPassCacheService), 'deleteCachedBoardingPasses');
  // Announces the log-out as soon as it is called, even if nobody subscribes to the result,
  // because the argument of `of` is evaluated at once.
  const logoutUser = vi.spyOn(TestBed.inject(AuthService), 'logoutUser').mockImplementation((why) => of(store.onLogOutSubject.next(why)));
  // A refused login is acted on only while there is a token. Its text doesn't matter here; the
  // reason comes from `StartUp`.
  TestBed.inject(IdentityState).currentAuth0Token = 'refused';
  await router.navigateByUrl('/tabs/more');
  TestBed.inject(VexaErrorService).handleVexaError('H1');
  expect([logoutUser.mock.calls.length, forget.mock.calls.length]).toEqual([1, 0]);
  expect(await firstValueFrom(storage.getItem('pastSearches'))).not.toBeNull();
  // Without a reason it is the traveller's own sign-out, and now the passes and searches have to
  // go.
  TestBed.inject(AppReset).logOut();
  expect(forget).toHaveBeenCalledOnce();
  expect(await firstValueFrom(storage.getItem('pastSearches'))).toBeNull();
});

it('removes the conversation with the help at sign-out, even if its page is closed', () => {
  const { store } = start();
  const key = 'gladly-ai-search:state';
  sessionStorage.setItem(key, '{}');
  // Nothing is awaited before the check, so the removal has to happen during this call.
  store.onLogOutSubject.next();
  expect(sessionStorage.getItem(key)).toBeNull();
});

it('does not sign out a traveller who shows a boarding pass, or one who has already left', async () => {
  const { router, store } = start();
  // Wait for the app's first navigation, which would otherwise replace the page opened below.
  await present(store.primaryResources$, store.token$);
  // Completes without signing anybody out, so the token stays until the test clears it.
  const logoutUser = vi.spyOn(TestBed.inject(AuthService), 'logoutUser').mockReturnValue(EMPTY);
  const errors = TestBed.inject(VexaErrorService);
  const identity = TestBed.inject(IdentityState);
  identity.currentAuth0Token = 'refused';
  await router.navigateByUrl('/tabs/check-in/boarding-passes');
  errors.handleVexaError('H1');
  expect(logoutUser).not.toHaveBeenCalled();
  await router.navigateByUrl('/tabs/home');
  errors.handleVexaError('H1');
  identity.clearAuthProperties();
  errors.handleVexaError('H1');
  // Of the three refusals only the second counts. The first meets a boarding pass and is dropped,
  // not kept for later; the third finds no token.
  expect(logoutUser).toHaveBeenCalledOnce();
});

it('resumes everything when the traveller returns to the app on board, where the phone reports no network', async () => {
  // Reports a flight and a working service, which has to count as a connection although the
  // browser says that it is offline.
  const aircraft: AircraftNetwork = { getFlight: () => of({ flightNumber: '214' }), isServiceAvailable: () => of(true) };
  const { store } = start({ aircraft });
  await present(store.token$);
  // `begin` leaves this to `beginLater`, so a test that needs it has to start it.
  await TestBed.inject(Foreground).follow();
  const open: boolean[] = [];
  // Subscribed before the app is hidden, so the list holds both changes in their order.
  store.appIsOpen$.subscribe((isOpen) => open.push(isOpen));
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  show(false);
  show(true);
  await until(() => open.length === 2);
  expect(open).toEqual([false, true]);
  await CapacitorApp.removeAllListeners();
});

it.each([
  ['prolongs the session when the traveller leaves the app with a trip in hand', true, false, 1],
  ['doesn’t prolong the session when the traveller leaves the app without a trip', false, false, 0],
  ['doesn’t prolong the session when the traveller comes back at once', true, true, 0],
])('%s', async (_, hasTrip, comesBack, times) => {
  const { store } = await openBooking();
  if (!hasTrip) store.bookingSubject.next(null);
  await TestBed.inject(Foreground).follow();
  // Replaces the request that would prolong the session, so that only the decision to make it is
  // tested.
  const prolong = vi.spyOn(TestBed.inject(NetworkCalls), 'refreshNavTokenNetworkCalls').mockReturnValue();
  show(false);
  if (comesBack) {
    show(true);
    await firstValueFrom(store.appIsOpen$.pipe(filter(Boolean)));
  }
  // Lets pending promises finish first. Without it the two cases that expect no call could pass
  // before the decision is made.
  await new Promise((resolve) => setTimeout(resolve));
  expect(prolong).toHaveBeenCalledTimes(times);
  await CapacitorApp.removeAllListeners();
});

it('notices a session that ended while the app was away and not yet listening', async () => {
  const { airline, store } = start();
  await present(store.token$);
  const session = TestBed.inject(SessionService);
  // The session is over before anything listens, and no event follows. `follow` therefore has to
  // check the expiry itself when it begins.
  session.sessionData = { ...session.sessionData, expiry: Date.now() };
  await TestBed.inject(Foreground).follow();
  await vi.waitFor(async () => expect(await newSessions(airline)).toBe(2));
  await CapacitorApp.removeAllListeners();
});

// The two booking addresses differ only in their query, which is cut off, so they count as one
// page. The profile is opened offline and left out, and a new connection alone doesn't make up for
// it.
it('looks for missing parts of the account on each page that opens, but not offline', async () => {
  const { store, router } = start();
  await present(store.primaryResources$, store.token$);
  const openPage = vi.spyOn(TestBed.inject(AccountRecovery), 'openPage');
  await router.navigateByUrl('/tabs/booking?from=BOS');
  await router.navigateByUrl('/tabs/booking?from=DEN');
  // Waits until the app knows of the change, because the state is looked up at the moment a page
  // opens.
  const networkIs = (isOnline: boolean) =>
    firstValueFrom(TestBed.inject(NetworkService).networkConnection$.pipe(filter(({ connected }) => connected === isOnline)));
  network(false);
  await networkIs(false);
  await router.navigateByUrl('/tabs/profile');
  network(true);
  await networkIs(true);
  await router.navigateByUrl('/tabs/home');
  expect(openPage.mock.calls).toEqual([['/tabs/booking'], ['/tabs/home']]);
});
