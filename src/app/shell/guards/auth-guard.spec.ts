import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { Routes } from '@angular/router';
import { provideRouter, Router } from '@angular/router';
import { Capacitor } from '@capacitor/core';
import { EMPTY, of, Subject } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { EMBEDDED_AUTH_HOME_ROUTE } from '../../core/config/config-tokens';
import { AuthService } from '../../core/identity/auth-service';
import { WITHOUT_LOGIN } from '../../core/identity/login-return';
import type { User } from '../../core/model/account';
import { BACK_ONLINE } from '../../core/navigation/offline-routes';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NetworkService } from '../../platform/network/network-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { ShownHeader } from '../../ui/header/shown-header';
import { AuthGuard } from './auth-guard';
import { safeReturnUrl } from './safe-return-url';

afterEach(() => vi.restoreAllMocks());

const routes: Routes = [
  { path: 'login', canActivate: [AuthGuard], children: [] },
  { path: 'signup', canActivate: [AuthGuard], children: [] },
  { path: 'tabs/profile', canActivate: [AuthGuard], children: [] },
  { path: 'tabs/select-benefits', canActivate: [AuthGuard], children: [] },
  { path: 'tabs/booking/passengers', canActivate: [AuthGuard], children: [] },
  { path: 'tabs/booking/success', canActivate: [AuthGuard], children: [] },
  { path: '**', children: [] },
];

interface Situation {
  isSignedIn?: boolean;
  embedded?: boolean;
  platform?: string;
}

async function start({ isSignedIn, embedded = false, platform = 'web' }: Situation) {
  vi.spyOn(Capacitor, 'getPlatform').mockReturnValue(platform);
  const loginUser = vi.fn<AuthService['loginUser']>(() => of(undefined));
  const network = new Subject<{ connected: boolean }>();
  TestBed.configureTestingModule({
    providers: [
      provideRouter(routes),
      { provide: EMBEDDED_AUTH_HOME_ROUTE, useValue: '/tabs/home' },
      { provide: AuthService, useValue: { loginUser } },
      { provide: NetworkService, useValue: { networkConnection$: network } },
      { provide: FeatureFlagService, useValue: { getFlags: () => of({ 'embedded-auth': {} }), isEnabledSync: () => embedded } },
    ],
  });
  const store = TestBed.inject(StoreService);
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/tabs/more');
  store.growthbookAuthenticatedAttributesSetSubject.next();
  if (isSignedIn !== undefined) store.authenticatedSubject.next(isSignedIn);
  return { loginUser, network, store, router };
}

it.each<[string, string, Situation, string, unknown[]?]>([
  ['shows a page that needs an account', '/tabs/profile', { isSignedIn: true }, '/tabs/profile'],
  ['goes home from the login page', '/login?returnUrl=%2Ftabs%2Fmore', { isSignedIn: true }, '/tabs/home'],
  [
    'opens the login with the page as its return address',
    '/tabs/profile?tab=1',
    { isSignedIn: false },
    '/tabs/more',
    ['/tabs/profile?tab=1', false],
  ],
  ['shows the app’s own login page when it is switched on', '/login', { isSignedIn: false, embedded: true }, '/login'],
  [
    'opens the provider’s login page on an iPhone',
    '/login',
    { isSignedIn: false, embedded: true, platform: 'ios' },
    '/tabs/more',
    ['/tabs/home', false],
  ],
  ['opens the provider’s login page otherwise', '/login?returnUrl=%2Ftabs%2Fx', { isSignedIn: false }, '/tabs/more', ['/tabs/x', false]],
  ['opens the provider’s sign-up page', '/signup?returnUrl=%2F%2Fevil.example', { isSignedIn: false }, '/tabs/more', ['/tabs/home', true]],
])('%s (%s, %o)', async (_, target, situation, shown, login) => {
  const { loginUser, router, store } = await start(situation);
  if (situation.isSignedIn) store.userSubject.next({} as User);
  await router.navigateByUrl(target);
  expect(router.url).toBe(shown);
  expect(loginUser.mock.calls).toEqual(login ? [login] : []);
});

it('waits until the login status is known, and then for the user unless there is no network', async () => {
  const { network, store, router } = await start({});
  const arrived = vi.fn();
  void router.navigateByUrl('/tabs/select-benefits').then(arrived);
  await new Promise((resolve) => setTimeout(resolve));
  store.authenticatedSubject.next(true);
  await new Promise((resolve) => setTimeout(resolve));
  expect(arrived).not.toHaveBeenCalled();
  network.next({ connected: false });
  await vi.waitFor(() => expect(arrived).toHaveBeenCalledWith(true));
});

it.each([true, false])('confirms a trip without a login only if it was paid for in this tab (%s)', async (isPaid) => {
  const { loginUser, router } = await start({ isSignedIn: false });
  if (isPaid) writeSession(StorageKey.CommittedTrip, { recordLocator: 'K7QM2X' });
  expect(await router.navigateByUrl('/tabs/booking/success')).toBe(isPaid);
  expect(loginUser).toHaveBeenCalledTimes(isPaid ? 0 : 1);
});

it('opens the account without waiting for the user', async () => {
  const { router } = await start({ isSignedIn: true });
  expect(await router.navigateByUrl('/tabs/profile')).toBe(true);
});

it('opens a page even if the user is never loaded', async () => {
  const { router } = await start({ isSignedIn: true });
  vi.useFakeTimers();
  void router.navigateByUrl('/tabs/select-benefits');
  await vi.advanceTimersByTimeAsync(1400);
  expect(router.url).toBe('/tabs/more');
  await vi.advanceTimersByTimeAsync(200);
  expect(router.url).toBe('/tabs/select-benefits');
});

it('goes home when somebody goes back to an account page after a sign-out', async () => {
  const { loginUser, router, store } = await start({ isSignedIn: true });
  store.userSubject.next({} as User);
  router.setUpLocationChangeListener();
  await router.navigateByUrl('/tabs/profile');
  await router.navigateByUrl('/tabs/more');
  store.authenticatedSubject.next(false);
  TestBed.inject(Location).back();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/home'));
  expect(loginUser).not.toHaveBeenCalled();
});

it.each([
  ['like the page’s own button while a trip is being booked', '/tabs/profile', aBooking(), [1, 0]],
  ['for the next page of the booking', '/tabs/booking/passengers', aBooking(), [0, 1]],
  ['for the account when there is no trip to lose', '/tabs/profile', null, [0, 1]],
])('logs in %s', async (_, target, booking, logins) => {
  const logIn = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: ShownHeader, useValue: { current: () => ({ logIn }) } }] });
  const { loginUser, router, store } = await start({ isSignedIn: false });
  store.bookingSubject.next(booking);
  expect(await router.navigateByUrl(target)).toBe(false);
  expect([logIn.mock.calls.length, loginUser.mock.calls.length]).toEqual(logins);
});

it('goes home after a failed login that began on a page that needs one', async () => {
  const { loginUser, router } = await start({ isSignedIn: false });
  await router.navigateByUrl('/tabs/booking/passengers', { info: WITHOUT_LOGIN });
  expect(router.url).toBe('/tabs/home');
  expect(loginUser).not.toHaveBeenCalled();
});

it('goes home when the network is back after somebody logged out without it, and keeps a trip in hand', async () => {
  const { loginUser, router, store } = await start({ isSignedIn: false });
  await router.navigateByUrl('/tabs/profile', { replaceUrl: true, info: BACK_ONLINE });
  expect([router.url, loginUser.mock.calls]).toEqual(['/tabs/home', []]);
  store.bookingSubject.next(aBooking());
  await router.navigateByUrl('/tabs/booking/passengers', { replaceUrl: true, info: BACK_ONLINE });
  expect(loginUser).toHaveBeenCalledOnce();
});

it('stays on the current page while a login is already open', async () => {
  const { loginUser, router } = await start({ isSignedIn: false });
  loginUser.mockReturnValue(EMPTY);
  expect(await router.navigateByUrl('/tabs/profile')).toBe(false);
  expect(router.url).toBe('/tabs/more');
});

it('opens the provider’s page when the flags are not loaded', async () => {
  const { loginUser, router } = await start({ isSignedIn: false });
  vi.spyOn(TestBed.inject(FeatureFlagService), 'getFlags').mockReturnValue(of({}));
  vi.useFakeTimers();
  void router.navigateByUrl('/login');
  await vi.advanceTimersByTimeAsync(9_900);
  expect(loginUser).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  expect(loginUser).toHaveBeenCalledOnce();
});

it.each<[string, void | 'refused', string]>([
  ['/tabs/profile', undefined, '/tabs/home'],
  ['/tabs/profile', 'refused', '/tabs/home'],
  ['/tabs/booking/success', undefined, '/tabs/home'],
  ['/tabs/booking/success', 'refused', '/tabs/booking/success'],
])('when a traveller on %s is signed out (%s), shows %s', async (page, why, shown) => {
  const { store, router } = await start({ isSignedIn: true });
  store.userSubject.next({} as User);
  await router.navigateByUrl(page);
  store.onLogOutSubject.next(why);
  await new Promise((resolve) => setTimeout(resolve));
  expect(router.url).toBe(shown);
});

it.each([
  ['/my-trips?tab=past', true],
  ['https://evil.example', false],
  ['//evil.example', false],
  ['/\\evil.example', false],
  ['', false],
  [null, false],
])('follows the return address %s: %s', (candidate, isFollowed) => {
  expect(safeReturnUrl(candidate, '/home')).toBe(isFollowed ? candidate : '/home');
});
