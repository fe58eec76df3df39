/*
 * Runs the real `AuthService` and its identity providers against a simulated airline and login
 * browser, and checks what the traveller gets: session, page, messages and leftovers in storage.
 * `start()` builds an app, and calling it again with the same airline plays a restart, because
 * `localStorage`, session storage and the address outlive the injector. The `logins` table lets
 * one test body run through both ways to log in, and `signOut` undoes either. Tests bring on
 * trouble with `airline.trouble`, a replaced `fetch` or a moved clock, then compare the store, the
 * list `ends` and the opened pages. Whatever a start should find, such as a link in the address,
 * has to be in place before `start()` is called.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { BehaviorSubject, firstValueFrom, mergeMap, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { LoginBrowser } from '../../../testing/login-browser';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { UnreadMessages } from '../../platform/notifications/unread-messages';
import { LoyaltyService } from '../account/loyalty-service';
import { errorCodeOf } from '../api/failure';
import { VexaErrorService } from '../api/vexa-error-service';
import { TokenRefreshService } from '../session/token-refresh-service';
import { StoreService } from '../state/store-service';
import { AuthService } from './auth-service';
import { provideIdentity } from './provide-identity';
import { ProxyLogin } from './proxy-login';
import { SecureTokenStore } from './secure-token-store';

/** Starts or restarts the app. A restart keeps the device's storage. */
async function start(airline = new TestAirline(), network?: 'real') {
  const browser = new LoginBrowser();
  // With the default network, a test announces the return of the connection by calling `next()` on
  // this. With `'real'` it is connected to nothing.
  const backOnline = new Subject<void>();
  const showNotification = vi.fn();
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', children: [] }]),
      provideIdentity(),
      { provide: BrowserService, useValue: browser },
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: { pushPageView: vi.fn(), handleAuthEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
      network ? [] : { provide: NetworkService, useValue: { offlineToOnline$: backOnline, connectivityState: () => 'connected' } },
    ],
  });
  const store = TestBed.inject(StoreService);
  // One entry per log-out: `undefined` if the traveller asked for it or left in another tab,
  // `'refused'` if the login was ended for them. Tests compare the whole list, so a log-out that
  // is announced twice fails them too.
  const ends: (void | 'refused')[] = [];
  // Has to come before `AuthService` is injected. Its constructor already looks for a stored
  // session and can sign the traveller out, which a later subscriber could miss.
  store.onLogOut$.subscribe((why) => ends.push(why));
  // The real service has to be initialised before `AuthService` asks it for the connectivity
  // state. The simple replacement above has no `init`.
  if (network) await TestBed.inject(NetworkService).init();
  // Creating the service has effects: the constructor handles the current address as a possible
  // login or log-out link, and otherwise starts to restore the session.
  const auth = TestBed.inject(AuthService);
  // The app's start-up code does the same.
  TestBed.inject(VexaErrorService)
    .auth0TokenError$.pipe(mergeMap(() => auth.logoutUser('refused')))
    .subscribe();
  // The failure is swallowed because some tests start without a network. They call `refresh()`
  // again themselves once the connection is back.
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh()).catch(() => undefined);
  // While the app is still looking for a stored session, it would mistake a new login for one.
  await vi.waitFor(() => expect(store.authenticatedSubject.value).not.toBeNull());
  return { airline, auth, browser, backOnline, ends, showNotification, store, router: TestBed.inject(Router) };
}
type App = Awaited<ReturnType<typeof start>>;

/**
 * Both entries take the same arguments and end with a signed-in member, so a test can pick one by
 * name. The same names are the keys of `refusals`.
 */
const logins = {
  'the app’s own pages': async ({ airline, auth }: App, email?: string) => {
    // `completeProxyAuth` emits after the account has loaded and rejects if the login fails, so
    // nothing else has to be awaited here.
    await firstValueFrom(auth.completeProxyAuth(await airline.signIn(email)));
  },
  'the provider’s pages': async ({ auth, browser, store }: App, email?: string) => {
    await firstValueFrom(auth.loginUser('/tabs/home'));
    // `handleAuth0Response` returns nothing to wait for, so the next line waits for the
    // announcement in the store. That comes before the target page opens: `loggingIn` can still be
    // true when this helper returns, and tests that open another login wait for it to become
    // false.
    auth.handleAuth0Response(await browser.signIn(email));
    await firstValueFrom(store.onLogIn$);
  },
};

/**
 * `Object.keys` is typed as `string[]`. The cast lets the names index `logins` and `refusals`.
 */
const loginNames = Object.keys(logins) as (keyof typeof logins)[];

async function signOut({ auth, browser, store }: App) {
  // `logoutUser` completes without a value while another log-out is running. Without the default,
  // `firstValueFrom` would reject with an `EmptyError`.
  await firstValueFrom(auth.logoutUser(), { defaultValue: undefined });
  if (store.authenticatedSubject.value) auth.handleAuth0Response(await browser.follow());
  // Compares with `false` and not just with a falsy value, because `null` means that the app is
  // still looking for a stored session.
  await vi.waitFor(() => expect(store.authenticatedSubject.value).toBe(false));
}

// Waits until the app has restored its session. Otherwise it would clear the session of the next test.
afterEach(() => vi.waitFor(() => expect(TestBed.inject(AuthService)['restoring']).toBe(false)));

/** Everything in the store except the session, which its own service replaces. */
const kept = (store: StoreService) =>
  Object.entries(store).flatMap(([name, cell]: [string, unknown]) =>
    cell instanceof BehaviorSubject && cell !== store.tokenSubject ? [[name, cell.value as unknown]] : [],
  );

/**
 * Rejects as a browser's `fetch` does when there is no connection. It stays in force until
 * `vi.unstubAllGlobals()`, also across a restart.
 */
const offline = () => vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));

it.each(loginNames)('signs in on %s, and removes all personal data at sign-out', async (login) => {
  const app = await start();
  const { airline, store } = app;
  // Taken after `start()`, so it holds what a guest has. After the sign-out the store has to equal
  // it cell by cell, which also covers cells that are added to the store later.
  const before = kept(store);
  await logins[login](app);
  expect(store.snapshot()).toMatchObject({
    authenticated: true,
    user: { profile: { firstName: 'Maya' } },
    userProfile: { name: 'Maya Kline' },
    person: { storedPayments: [{}, {}] },
  });
  // These two are filled by hand, as a traveller does while paying, so that the comparison below
  // would notice if a card or an address stayed behind.
  store.selectedStoredPayment.next(store.snapshot().person!.storedPayments![0]!);
  store.billingAddressSubject.next({ ...store.billingAddressSubject.value, line1: '1 Pier Road' });

  await signOut(app);
  expect(kept(store)).toEqual(before);
  expect(localStorage).toHaveLength(0);
  // The same airline still knows the member, so if this start finds a guest, nothing on the device
  // can have led back to the login.
  const again = await start(airline);
  expect(again.store.snapshot().authenticated).toBe(false);
});

it.each(loginNames)('signs in on %s although the device has no space left, and leaves no tokens after the log-out', async (login) => {
  // The key counts towards the space as well: 6 characters for `photos` and 4,999,994 for the
  // value make exactly 5,000,000.
  localStorage.setItem('photos', 'x'.repeat(5_000_000 - 'photos'.length));
  const app = await start();
  await logins[login](app);
  expect(app.store.snapshot()).toMatchObject({ authenticated: true, user: { profile: { firstName: 'Maya' } } });
  // The token has to remain available for requests although there was no room for it in
  // `localStorage`.
  expect(await firstValueFrom(app.auth.getAuth0Token())).toBe(app.auth.currentAuth0Token);
  await signOut(app);
  expect(await firstValueFrom(app.auth.getAuth0Token())).toBeNull();
  // Asks the token store itself. `getAuth0Token()` returning null would not prove that nothing is
  // left there.
  expect(await firstValueFrom(TestBed.inject(SecureTokenStore).getAllKeys())).toEqual([]);
});

it.each(loginNames)('restores the session from %s at the next start', async (login) => {
  const first = await start();
  await logins[login](first);
  // The airline has to be the same object, because a new one would not know the tokens that the
  // first app stored.
  const { store } = await start(first.airline);
  await vi.waitFor(() => expect(store.snapshot()).toMatchObject({ authenticated: true, user: { profile: { firstName: 'Maya' } } }));
  const loggedIn = vi.fn();
  // Subscribes after the restore on purpose: whoever starts listening now must not be told of a
  // login, since restoring a session isn't one.
  store.onLogIn$.subscribe(loggedIn);
  expect(loggedIn).not.toHaveBeenCalled();
  // Travellers needn't wait for a renewal as long as the stored token is valid.
  expect(await first.airline.calls('auth/token/refresh')).toEqual([]);
});

it.each(loginNames)('stays signed in through %s when the app starts offline, and loads the account once it is online', async (login) => {
  const first = await start();
  await logins[login](first, 'tess@tavro.example');
  // Only `Date` is faked, so real timers, promises and `vi.waitFor` keep running. After 65 seconds
  // Tess's token is due for renewal, which forces the app to use the network that the next line
  // takes away.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 65_000 });
  offline();
  const { store, auth, browser, backOnline } = await start(first.airline);
  // The name comes from what is stored on the device, while `user` needs the airline. This mixture
  // shows that a failed renewal still signs the traveller in before the app tries again.
  await vi.waitFor(() =>
    expect(store.snapshot()).toMatchObject({ authenticated: true, userProfile: { name: 'Tess Lindgren' }, user: null }),
  );
  // A request for a token fails because there is no network, and doesn't open the login.
  expect(errorCodeOf(await firstValueFrom(auth.getAuth0Token()).catch((error: unknown) => error))).toBe('0');

  vi.unstubAllGlobals();
  // The refresh inside `start()` failed offline, so it is made up for here, before the account is
  // requested again.
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  // After the first failure, `AuthService` waits for a timer of 2 seconds or for this event,
  // whichever comes first. The event starts the next attempt at once.
  backOnline.next();
  await vi.waitFor(() => expect(store.snapshot().user).toMatchObject({ profile: { firstName: 'Tess' } }));
  expect(browser.pages).toEqual([]);
});

it('loads the account after a start with a few seconds of bad signal', async () => {
  const first = await start();
  await logins['the app’s own pages'](first);
  offline();
  // Uses the real network service, so this test cannot announce the return of the connection
  // itself and the app has to find its own moment to try again.
  const { store } = await start(first.airline, 'real');
  expect(store.snapshot()).toMatchObject({ authenticated: true, person: null });
  vi.unstubAllGlobals();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  // If the retries go by the timer, the first comes 2 seconds after the failure and the second 4
  // seconds after that, about 6 in total. Hence 8 seconds here and 10 for the test, as the
  // defaults would end too early.
  await vi.waitFor(() => expect(store.snapshot().person).toMatchObject({ storedPayments: [{}, {}] }), 8000);
}, 10_000);

/**
 * How a renewal is turned down for good, by way of logging in. The two logins renew through
 * different operations, so the trouble has to be set on the one that the session uses.
 */
const refusals = {
  'the app’s own pages': { operation: 'auth/token/refresh', status: 401 },
  'the provider’s pages': { operation: 'oauth/token', status: 403, message: 'invalid_grant' },
};

it.each(loginNames)('announces that a login through %s has ended by itself, once nobody is being charged', async (login) => {
  const app = await start();
  const { airline, auth, ends, store } = app;
  await logins[login](app, 'tess@tavro.example');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 65_000 });
  await airline.trouble(refusals[login]);
  // Set before the renewal is refused, so that the refusal falls into the time in which a payment
  // is being made.
  store.commitUnderWay.next(true);
  expect(await firstValueFrom(auth.getAuth0Token())).toBeNull();
  // The token is already gone, but the traveller still counts as signed in and nobody has been
  // told. A log-out at this moment would clear the store in the middle of the payment.
  expect([ends, store.snapshot().authenticated]).toEqual([[], true]);
  store.commitUnderWay.next(false);
  // There is no waiting in between: the sign-out that was held back has to happen while
  // `commitUnderWay` announces `false`.
  expect([ends, store.snapshot().authenticated]).toEqual([['refused'], false]);
});

it('signs a member out when somebody else has signed in in another tab, and never uses that token for her requests', async () => {
  const app = await start();
  const { airline, auth, ends, store } = app;
  await logins['the app’s own pages'](app);
  // Writes to the stored session directly, past `AuthService`, as another tab would. The running
  // app still holds Maya's token and finds Noah's at its next request.
  await TestBed.inject(ProxyLogin).keep(await airline.signIn('noah@tavro.example'));
  // `token()` reads the stored session afresh, sees that the token belongs to somebody else, ends
  // Maya's login and throws instead of returning it. Afterwards it restores the stored session,
  // which is how Noah appears at the end of the test.
  const refused = firstValueFrom(auth.getAuth0Token());
  await expect(refused).rejects.toThrow('H1');
  expect([ends, store.snapshot().user]).toEqual([['refused'], null]);
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await vi.waitFor(() => expect(store.snapshot()).toMatchObject({ authenticated: true, user: { profile: { firstName: 'Noah' } } }));
});

it('renews a token once for simultaneous callers, and reuses it until shortly before it expires', async () => {
  const { airline, auth } = await start();
  await firstValueFrom(auth.completeProxyAuth(await airline.signIn('tess@tavro.example')));
  // Three callers in the same tick, all of whom ask before a renewal can have finished.
  const burst = () => Promise.all([1, 2, 3].map(() => firstValueFrom(auth.getAuth0Token())));
  await burst();
  expect(await airline.calls('auth/token/refresh')).toHaveLength(0);

  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  const renewed = await burst();
  expect(await airline.calls('auth/token/refresh')).toHaveLength(1);
  // Using the refresh token twice would have ended the session.
  expect(renewed).toEqual(Array(3).fill(auth.currentAuth0Token));
  // If the session had ended, the three results and the current token would all be null, and the
  // comparison above would still hold.
  expect(auth.currentAuth0Token).not.toBeNull();
});

it.each([
  ['signs out when the renewal is refused', { status: 401 }, false],
  ['stays signed in when the renewal service is busy', { status: 503 }, true],
])('%s', async (_, trouble, staysSignedIn) => {
  const { airline, auth, store } = await start();
  await firstValueFrom(auth.completeProxyAuth(await airline.signIn('tess@tavro.example')));
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 });
  await airline.trouble({ operation: 'auth/token/refresh', ...trouble });
  // A rejection becomes its error code, so one variable covers both outcomes: null after a
  // refusal, `'503'` after a passing failure.
  const outcome = await firstValueFrom(auth.getAuth0Token()).catch(errorCodeOf);
  expect([outcome, store.snapshot().authenticated]).toEqual(staysSignedIn ? ['503', true] : [null, false]);
  // Asks again to see that the first result lasts. After the 503 the login has been kept and
  // yields a token, after the 401 it yields none.
  expect(!!(await firstValueFrom(auth.getAuth0Token()))).toBe(staysSignedIn);
});

/**
 * Answers with HTML where JSON is expected, for every request and not just for those to the
 * provider. The test has to lift it with `vi.unstubAllGlobals()` before it asks again.
 */
const badGateway = () => vi.stubGlobal('fetch', () => Promise.resolve(new Response('<h1>Bad Gateway</h1>', { status: 502 })));
/**
 * Returns a function, so the table below can name the trouble while it is set only after the
 * login, which uses the same operation.
 */
const refused = (message: string) => (airline: TestAirline) => airline.trouble({ operation: 'oauth/token', status: 403, message });

// The status alone doesn't decide: three rows answer 403, and the message tells a final refusal
// from a passing one. Passing ones surface as code `'0'`, the same as a missing network, and keep
// the session.
it.each<[string, boolean, (airline: TestAirline) => unknown]>([
  ['has blocked the member', false, refused('unauthorized')],
  ['wants a second proof of identity', false, refused('mfa_required')],
  ['has too many requests', true, refused('access_denied')],
  ['is down, and a page of its network answers', true, badGateway],
])('when the provider of a login that has to be renewed %s, it stays: %s', async (_, stays, happens) => {
  const app = await start();
  await logins['the provider’s pages'](app, 'tess@tavro.example');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 65_000 });
  await happens(app.airline);
  const token = await firstValueFrom(app.auth.getAuth0Token()).catch(errorCodeOf);
  expect([token, app.store.snapshot().authenticated]).toEqual(stays ? ['0', true] : [null, false]);
  vi.unstubAllGlobals();
  expect(!!(await firstValueFrom(app.auth.getAuth0Token()))).toBe(stays);
});

it('signs the traveller out at the next start when the provider has ended the session', async () => {
  const first = await start();
  await logins['the provider’s pages'](first, 'tess@tavro.example');
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 65_000 });
  await first.airline.trouble(refusals['the provider’s pages']);
  // The refusal happens during this start, so the test relies on `ends` being filled from the very
  // beginning.
  const { ends, store } = await start(first.airline);
  await vi.waitFor(() => expect(store.authenticatedSubject.value).toBe(false));
  expect(ends).toEqual(['refused']);
  expect(localStorage).toHaveLength(0);
});

// `loginV2` has to fail twice, because a login survives one failure. In the second row the account
// itself would load, and the login fails because `start()` passes the refused token to
// `logoutUser('refused')`, which rejects a login that isn't complete yet.
it.each([
  ['its account cannot be loaded', { operation: 'loginV2', status: 503, times: 2 }, '503'],
  ['the airline refuses its token for a part of the account', { operation: 'getPerson', code: 'H1' }, 'H1'],
])('undoes a login when %s, but keeps the current trip', async (_, trouble, code) => {
  const { airline, auth, ends, store } = await start();
  // The guest's airline token from before the login. Finding the same one afterwards, without
  // `tokenExpired$` having fired, means that the session to which the trip belongs was not
  // replaced.
  const { token } = store.snapshot().token!;
  store.bookingSubject.next(aBooking());
  const sessionEnded = vi.fn();
  store.tokenExpired$.subscribe(sessionEnded);
  await airline.trouble(trouble);
  await expect(firstValueFrom(auth.completeProxyAuth(await airline.signIn()))).rejects.toThrow(code);
  expect(store.snapshot()).toMatchObject({ authenticated: false, auth0Token: null, userProfile: null, token: { token } });
  expect(localStorage).toHaveLength(0);
  expect(sessionEnded).not.toHaveBeenCalled();
  // Nobody was signed in, so the guest's forms stay.
  expect(ends).toEqual([]);
});

it.each<[keyof typeof logins, string]>([
  ['the app’s own pages', 'auth/logout'],
  ['the provider’s pages', 'logout'],
])('clears a login through %s before the provider confirms the log-out', async (login, operation) => {
  const app = await start();
  await logins[login](app);
  // Holds the provider's answer back, which opens a gap in which the state of the device can be
  // looked at.
  await app.airline.trouble({ operation, late: 400 });
  const told = vi.fn();
  app.auth.logoutUser().subscribe({ complete: told });
  // Waits until the request has gone out. From here on the provider has been asked but hasn't
  // answered, and the session has to be gone already, because `logout` forgets it before it
  // contacts anybody.
  await vi.waitUntil(async () => (await app.airline.calls(operation)).length);
  expect([app.store.snapshot().authenticated, localStorage.length]).toEqual([false, 0]);
  expect(told).not.toHaveBeenCalled();
  await vi.waitFor(() => expect(told).toHaveBeenCalledOnce());
});

it('signs the traveller out when they have signed out in another tab', async () => {
  const app = await start();
  await logins['the app’s own pages'](app);
  const signedOut = vi.fn();
  app.store.onLogOut$.subscribe(signedOut);
  // Stands for the sign-out in the other tab. This app keeps its session in memory until the link
  // on the next line makes it compare that with the storage.
  localStorage.clear();
  app.auth.handleAuth0Response(`${location.origin}?logout=`);
  await vi.waitFor(() => expect(signedOut).toHaveBeenCalledOnce());
  expect(app.store.snapshot()).toMatchObject({ authenticated: false, user: null });
});

it('forgets the traveller at the next start of a tab that was elsewhere when they signed out', async () => {
  const first = await start();
  await logins['the app’s own pages'](first);
  localStorage.clear();
  // The app still knows that it had a login, although `localStorage` is empty, and announces the
  // end of it once. The second start then finds nothing to announce.
  expect((await start(first.airline)).ends).toEqual([undefined]);
  expect((await start(first.airline)).ends).toEqual([]);
});

it('removes the login of a member whom the airline refuses, so that the next start does not sign them in again', async () => {
  const app = await start();
  await logins['the app’s own pages'](app);
  await app.airline.trouble({ operation: 'loginV2', code: 'U1' });
  // No login or restore is running here. The refusal reaches `AuthService` through
  // `SessionUpgrade`, and the service then removes the tokens of both ways to log in.
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await vi.waitFor(() => expect([app.auth.currentAuth0Token, localStorage.length]).toEqual([null, 0]));
});

it('signs out even if the gateway refuses the log-out, and asks it only once', async () => {
  const app = await start();
  await logins['the provider’s pages'](app, 'omar@tavro.example');
  await signOut(app);
  expect(await app.airline.calls('logout')).toHaveLength(1);
  // One page for the login and one for the log-out.
  expect(app.browser.pages).toHaveLength(2);
});

// In neither case does a log-out link come back to the app. The second function only sets up a
// wait for the log-out page and returns at once, because it has to be called before the log-out
// begins.
it.each([
  ['cannot be opened', (app: App) => (app.browser.isOnline = false)],
  ['is closed at once', ({ browser }: App) => void vi.waitFor(() => expect(browser.pages).toHaveLength(2)).then(() => browser.finish())],
])('signs out when the provider’s log-out page %s', async (_, happens) => {
  const app = await start();
  await logins['the provider’s pages'](app);
  const signedOut = vi.fn();
  app.store.onLogOut$.subscribe(signedOut);
  happens(app);
  app.auth.logoutUser().subscribe();
  await vi.waitFor(() => expect(signedOut).toHaveBeenCalledOnce());
  expect(localStorage).toHaveLength(0);
});

it.each<[string, (app: App) => Promise<unknown>]>([
  [
    'a log-out that didn’t reach the provider',
    async (app) => {
      await logins['the provider’s pages'](app);
      app.browser.isOnline = false;
      // The app signs out on the device, but the provider isn't told and would still recognise the
      // member.
      await signOut(app);
      app.browser.isOnline = true;
    },
  ],
  [
    'a login that the provider no longer renews',
    async (app) => {
      await logins['the provider’s pages'](app, 'tess@tavro.example');
      vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 65_000 });
      await app.airline.trouble(refusals['the provider’s pages']);
      expect(await firstValueFrom(app.auth.getAuth0Token())).toBeNull();
    },
  ],
  [
    'a login of which the app has never heard, because the connection broke',
    async ({ auth, browser }) => {
      await firstValueFrom(auth.loginUser('/'));
      // The link is thrown away: the provider has logged somebody in, and the app doesn't know.
      await browser.signIn();
      browser.finish();
    },
  ],
])('lets nobody into the account without a password after %s', async (_, happens) => {
  const app = await start();
  await happens(app);
  for (const signsUp of [false, true]) {
    await firstValueFrom(app.auth.loginUser('/tabs/profile', signsUp));
    // `follow()` gives a link when the provider returns straight to the app, as in the next test.
    // Null means that it didn't let the visitor through.
    expect(await app.browser.follow()).toBeNull();
    // A second login doesn't open while the first page is still there, so the page has to be
    // closed before the next round.
    app.browser.finish();
  }
});

it('needs no password in a second tab as long as the member is logged in on this device', async () => {
  const app = await start();
  await logins['the provider’s pages'](app);
  // The login is announced before its page has opened. Until `loggingIn` is false, the next
  // `loginUser` could open nothing.
  await vi.waitFor(() => expect(app.auth.loggingIn).toBe(false));
  await firstValueFrom(app.auth.loginUser('/tabs/profile'));
  app.auth.handleAuth0Response(await app.browser.follow());
  await vi.waitFor(() => expect([app.router.url, app.auth.loggingIn]).toEqual(['/tabs/profile', false]));
  expect(app.store.snapshot().user).toMatchObject({ profile: { firstName: 'Maya' } });
});

it('returns from the provider’s pages to the page that the login was started for', async () => {
  const { auth, browser, router } = await start();
  await firstValueFrom(auth.loginUser('/tabs/my-trips?tab=past&lastName=Kline&x=1', true));
  const { searchParams, hash } = new URL(browser.pages[0]!);
  // Of `tab=past&lastName=Kline&x=1`, the provider's page receives `tab=past&x=1`: the surname is
  // left out of the address, the other parameters keep their order.
  expect([searchParams.get('screen_hint'), searchParams.get('ext-platform'), hash]).toEqual(['signup', 'mobile', '#&tab=past&x=1']);
  // A second login has to wait until the first page is closed.
  await firstValueFrom(auth.loginUser(), { defaultValue: undefined });
  expect(browser.pages).toHaveLength(1);
  browser.finish();
  await firstValueFrom(auth.loginUser('/tabs/my-trips?tab=past&x=1'));

  const link = await browser.signIn();
  auth.handleAuth0Response(link);
  expect(auth.loggingIn).toBe(true);
  await vi.waitFor(() => expect([router.url, auth.loggingIn]).toEqual(['/tabs/my-trips?tab=past&x=1', false]));
});

/** The traveller looks something up in another app and returns by the icon. Android then closes the provider's page without an event. */
function returnByIcon({ browser, store }: App, platform = 'android') {
  if (platform === 'android') void browser.close();
  // Away and back again: the app first reports that it is no longer open, then that it is.
  [false, true].forEach((isOpen) => store.appIsOpenSubject.next(isOpen));
}

it.each([
  ['opens the login again when Android has closed its page', 'android', 2],
  ['opens no second login while an iPhone still shows the first', 'ios', 1],
])('%s', async (_, platform, pages) => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  const app = await start();
  await firstValueFrom(app.auth.loginUser('/'));
  returnByIcon(app, platform);
  // On an iPhone this completes without a value because the first page is still open, hence the
  // default.
  await firstValueFrom(app.auth.loginUser('/'), { defaultValue: undefined });
  expect(app.browser.pages).toHaveLength(pages);
});

it('completes a login that returns to Android by its link, and opens no other until then', async () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  const app = await start();
  const { auth, browser, router, showNotification } = app;
  await firstValueFrom(auth.loginUser('/tabs/profile'));
  auth.handleAuth0Response(await browser.signIn());
  // The page closes after the link has arrived. The app must not take this for a login that was
  // given up, or the next line would open a second page and the traveller might read of a failure.
  returnByIcon(app);
  await firstValueFrom(auth.loginUser('/'), { defaultValue: undefined });
  await vi.waitFor(() => expect([router.url, auth.loggingIn]).toEqual(['/tabs/profile', false]));
  expect([browser.pages.length, showNotification.mock.calls]).toEqual([1, []]);
  // The next login opens again.
  await firstValueFrom(auth.loginUser('/'));
  expect(browser.pages).toHaveLength(2);
});

it('signs out a second time although Android has closed the first log-out page', async () => {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue('android');
  const app = await start();
  // The expected number of pages after each round: a login page and a log-out page make 2, and the
  // second round brings them to 4.
  for (const pages of [2, 4]) {
    await logins['the provider’s pages'](app);
    await vi.waitFor(() => expect([app.store.snapshot().authenticated, app.auth.loggingIn]).toEqual([true, false]));
    await firstValueFrom(app.auth.logoutUser(), { defaultValue: undefined });
    expect([app.store.snapshot().authenticated, app.browser.pages.length]).toEqual([false, pages]);
    // No log-out link arrives, so the closed page alone has to end the log-out. Otherwise the
    // second round would find one still running, and `logoutUser` would do nothing.
    returnByIcon(app);
  }
});

it('returns to the current page with its query, which names the flight and the guest, although the app restarts', async () => {
  const page = '/tabs/check-in/guest-info?journeyKey=J7&paxKey=P1';
  const { airline, auth, browser, router } = await start();
  await router.navigateByUrl(page);
  await firstValueFrom(auth.loginUser());
  // Puts the code and state of the link into the address, where the constructor of the restarted
  // app looks for them. The page to return to has to survive the restart by itself.
  history.replaceState(null, '', new URL(await browser.signIn()).search);
  const restarted = await start(airline);
  await vi.waitFor(() => expect([restarted.router.url, restarted.auth.loggingIn]).toEqual([page, false]));
});

it('leaves the page on a phone as it is if the login was for that page', async () => {
  const phone = vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  const { auth, browser, router, store } = await start();
  await router.navigateByUrl('/tabs/booking/availability/outbound?origin=BOS');
  // Asks for the page without its query. After the login, `openPage` compares the path before the
  // `?` with this target, finds them equal and doesn't navigate, so `origin=BOS` stays.
  await firstValueFrom(auth.loginUser('/tabs/booking/availability/outbound'));
  auth.handleAuth0Response(await browser.signIn());
  await firstValueFrom(store.onLogIn$);
  await vi.waitFor(() => expect(auth.loggingIn).toBe(false));
  phone.mockRestore();
  expect(router.url).toBe('/tabs/booking/availability/outbound?origin=BOS');
});

it('signs in on a phone whose clock is already past the token’s expiry', async () => {
  const app = await start();
  // One hour ahead, set after the start and before the login, so the fresh token already looks
  // expired when it arrives.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3_600_000 });
  await logins['the provider’s pages'](app, 'tess@tavro.example');
  expect(app.store.snapshot().user).toMatchObject({ profile: { firstName: 'Tess' } });
});

it('stays signed in when the phone opens the same login link twice', async () => {
  const { auth, browser, store } = await start();
  await firstValueFrom(auth.loginUser('/'));
  const link = await browser.signIn();
  auth.handleAuth0Response(link);
  await firstValueFrom(store.onLogIn$);
  auth.handleAuth0Response(link);
  // Nothing is supposed to happen, so there is no event to wait for. The pause gives a wrong
  // log-out the time to show itself, which would also open a second page.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect([store.snapshot().authenticated, browser.pages.length]).toEqual([true, 1]);
});

it('starts the login again when the provider’s name has changed since it began', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { auth, browser, showNotification } = await start();
  await firstValueFrom(auth.loginUser('/'));
  // The login is answered under another host name than the one it began with, so the issuer
  // doesn't match. The app then opens a new login instead of reporting a failure.
  browser.pages[0] = browser.pages[0]!.replace('localhost', '127.0.0.1');
  auth.handleAuth0Response(await browser.signIn());
  await vi.waitFor(() => expect(browser.pages).toHaveLength(2));
  expect(browser.pages[1]).toContain('/identity/authorize?');
  expect(showNotification).not.toHaveBeenCalled();
});

/**
 * Each function gets the link of a login that succeeded at the provider and spoils what follows.
 * The first turns `code=abc&state=s` into `code=1&state=s`: the state still matches, so the app
 * recognises its own login and fails only when it redeems the code.
 */
const failures = {
  'because of its link': (_: App, link: string) => link.replace(/code=[^&]*/, 'code=1'),
  'because the airline refuses its token for a part of the account': async ({ airline }: App, link: string) => {
    await airline.trouble({ operation: 'getPerson', code: 'H1' });
    return link;
  },
};

it.each<['a phone' | 'a browser, where the app restarts', keyof typeof failures]>([
  ['a phone', 'because of its link'],
  ['a browser, where the app restarts', 'because of its link'],
  ['a browser, where the app restarts', 'because the airline refuses its token for a part of the account'],
])('reports on the page where it began on %s that a login has failed %s', async (device, why) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const page = '/tabs/check-in/acknowledge?journeyKey=J7';
  let app = await start();
  const { airline, auth, browser, ends, store } = app;
  await app.router.navigateByUrl(page);
  store.bookingSubject.next(aBooking());
  const sessionEnded = vi.fn();
  store.tokenExpired$.subscribe(sessionEnded);
  // The target differs from the page that is open. After the failure the traveller has to be back
  // on the check-in page, not on the one that the login would have led to.
  await firstValueFrom(auth.loginUser('/tabs/booking/passengers'));
  auth.handleAuth0Response(await failures[why](app, await browser.signIn()));
  // The second page is the provider's log-out page, which the app opens after a failed login so
  // that the provider forgets the traveller.
  await vi.waitFor(() => expect(browser.pages).toHaveLength(2));
  expect(browser.pages[1]).toContain('/identity/v2/logout?');
  // The trip in hand and the guest's forms stay.
  expect([sessionEnded.mock.calls, ends]).toEqual([[], []]);
  const link = await browser.follow();
  if (device === 'a phone') auth.handleAuth0Response(link);
  else {
    history.replaceState(null, '', new URL(link, location.origin).search);
    // Replaces `app`, so the checks below look at the restarted one. It knows of the failure from
    // session storage and reports it once the log-out link is in its address.
    app = await start(airline);
  }
  await vi.waitFor(() => expect(app.showNotification).toHaveBeenCalledOnce());
  expect(app.router.url).toBe(page);
});

it('signs in even if the airline fails to answer once', async () => {
  const { airline, auth, store } = await start();
  // One failure, which the login makes up for by asking again. Tests that need it to fail set
  // `times: 2`.
  await airline.trouble({ operation: 'loginV2', status: 500 });
  await firstValueFrom(auth.completeProxyAuth(await airline.signIn()));
  expect(store.snapshot().user).toMatchObject({ profile: { firstName: 'Maya' } });
});

it.each([
  ['leads back to the trip that is being booked', '/tabs/home', '/tabs/booking/extras'],
  ['stays on home once the traveller has opened another page', '/tabs/more', '/tabs/home'],
])('a login from home after a failed one %s', async (_, opened, shown) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const first = await start();
  await firstValueFrom(first.auth.loginUser('/tabs/booking/extras'));
  await first.airline.trouble({ operation: 'loginV2', status: 500, times: 2 });
  first.auth.handleAuth0Response(await first.browser.signIn());
  // Waits longer than usual, because the log-out page opens only after both attempts to load the
  // account have failed.
  await vi.waitFor(() => expect(first.browser.pages).toHaveLength(2), 5000);

  // In a browser the provider's log-out page has replaced the app, which starts again on home.
  history.replaceState(null, '', new URL(await first.browser.follow()).search);
  const { auth, browser, router, showNotification } = await start(first.airline);
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  // Both rows end on home. In the first nothing else was opened, so the login still belongs to the
  // trip, while a visit to `/tabs/more` shows that the traveller has moved on.
  for (const page of [opened, '/tabs/home']) await router.navigateByUrl(page);
  await firstValueFrom(auth.loginUser('/tabs/home'));
  auth.handleAuth0Response(await browser.signIn());
  await vi.waitFor(() => expect([router.url, auth.loggingIn]).toEqual([shown, false]));
});

it.each(loginNames)('renews a token from %s in time if the device’s clock is ten minutes late', async (login) => {
  const now = Date.now();
  vi.useFakeTimers({ toFake: ['Date'], now: now - 600_000 });
  const app = await start();
  await logins[login](app, 'tess@tavro.example');
  await app.airline.setClock(now + 95_000);
  // Both clocks advance by 95 seconds, so the device stays ten minutes behind and shows 505
  // seconds before the login. Comparing the token's expiry with this clock alone would make it
  // look valid for far too long.
  vi.setSystemTime(now - 600_000 + 95_000);
  expect(await firstValueFrom(TestBed.inject(LoyaltyService).getRedeemablePoints())).not.toBeNull();
});

it.each([
  ['the provider refuses them', 'maya@refused.example', 'Oops!'],
  ['their email address isn’t verified yet', 'maya@unverified.example', 'Please verify your email address'],
])('closes the provider’s page when somebody signs up and %s, says so and lets them try again', async (_, email, message) => {
  const { auth, browser, showNotification, store } = await start();
  await firstValueFrom(auth.loginUser('/', true));
  // The link carries an error instead of a code. `AuthService` closes the page, ends the login and
  // picks the message by whether the link speaks of verifying an email.
  auth.handleAuth0Response(await browser.signIn(email));
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(message), expect.anything()));
  expect(browser.isOpen).toBe(false);
  await firstValueFrom(auth.loginUser('/'));
  expect(browser.pages).toHaveLength(2);
  expect(store.snapshot().authenticated).toBe(false);
});

it.each([
  ['shows once', '/?logout=true', ['Your card was declined.']],
  ['no longer shows after any other start', '/', []],
])('%s what was unread when the provider’s log-out page replaced the app', async (_, address, shown) => {
  const first = await start();
  await logins['the provider’s pages'](first);
  const unread = TestBed.inject(UnreadMessages);
  // Only the first text is expected later. `endLogout` leaves out the message that belongs to a
  // refused token, because the traveller has been signed out by then.
  for (const message of ['Your card was declined.', 'Invalid token error.'])
    unread.add({ message, options: { type: NotificationType.Error } });
  await firstValueFrom(first.auth.logoutUser('refused'), { defaultValue: undefined });

  // Has to be set before the start: the constructor discards kept messages unless the address
  // contains `logout=`.
  history.replaceState(null, '', address);
  const { showNotification, router } = await start(first.airline);
  await vi.waitFor(() => expect(router.url).toBe('/'));
  await vi.waitFor(() => expect(showNotification.mock.calls.map(([message]: string[]) => message)).toEqual(shown));
  history.replaceState(null, '', '/');
  // The messages were taken out when they were shown or discarded, so a further start has none
  // left.
  expect((await start(first.airline)).showNotification).not.toHaveBeenCalled();
});
