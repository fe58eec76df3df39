/*
 * Checks which page, login or change in the store follows from a link. `follow` builds the service
 * with a stubbed login and browser, hands it one URL, and returns what the router was asked to
 * open. Navigation itself is stubbed, so the routes needn't exist.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of } from 'rxjs';
import { BrowserService } from '../../platform/browser/browser-service';
import { IdentityTokens } from '../api/identity-tokens';
import { ROUTE_PREFIX } from '../config/config-tokens';
import type { Availability } from '../model/flights/availability';
import { StoreService } from '../state/store-service';
import { DeepLinkService } from './deep-link-service';

const site = 'https://www.tavroairways.example';

function follow(url: string, { signedIn = false } = {}) {
  const loginUser = vi.fn(() => of(undefined));
  const close = vi.fn(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: ROUTE_PREFIX, useValue: '/tabs' },
      { provide: IdentityTokens, useValue: { loginUser } },
      { provide: BrowserService, useValue: { close } },
    ],
  });
  const router = TestBed.inject(Router);
  const store = TestBed.inject(StoreService);
  // Any value but null will do: it lets a test see whether the link has cleared the former search.
  store.availabilitySubject.next({} as Availability);
  // `navigate` passes its result on to `navigateByUrl` as a URL tree, so this spy sees the
  // complete address with its parameters.
  const navigate = vi.spyOn(router, 'navigateByUrl').mockResolvedValue(true);
  TestBed.inject(DeepLinkService).handleDeepLinks(url);
  // Comes after the link, so `signIn` has to wait for the answer instead of reading a state that
  // is already there.
  store.authenticatedSubject.next(signedIn);
  return { opened: navigate.mock.calls.map(([tree]) => router.serializeUrl(router.parseUrl(String(tree)))), loginUser, close, store };
}

it.each([
  [`${site}/booking/availability?origin=BOS&destination=SAN`, ['/tabs/booking/availability/outbound?origin=BOS&destination=SAN']],
  [`${site}/my-trips/`, ['/tabs/my-trips']],
  [`${site}/flight-status/details?flight=214`, ['/tabs/flight-status/details?flight=214']],
  [`${site}/page/about-us`, []],
  ['my-trips', []],
  ['', []],
])('follows the link "%s" to %j', (url, pages) => {
  const { opened, loginUser, store } = follow(url);
  expect(opened).toEqual(pages);
  expect(loginUser).not.toHaveBeenCalled();
  expect(store.availabilitySubject.value === null).toBe(url.includes('availability'));
});

it("returns from the login with the provider's parameters, and does nothing else", () => {
  // The query ends at "#", so "#_=_" is dropped. "a%2Fb" is decoded to "a/b" on the way and
  // encoded again by the router.
  const { opened, close, loginUser } = follow('com.flytavro.booking://example/login/callback?code=a%2Fb&state=profile#_=_');
  expect(opened).toEqual(['/login/callback?code=a%2Fb&state=profile']);
  expect(close).toHaveBeenCalledOnce();
  // The callback's address contains "login" too, so the service has to recognise it before it
  // looks for login links.
  expect(loginUser).not.toHaveBeenCalled();
});

it.each([
  ['/signup', false, [['tabs/home', true]]],
  ['/login', false, [['tabs/home', false]]],
  ['/signup', true, []],
])('at %s, signed in: %s, opens %j', (path, signedIn, asked) => {
  expect(follow(`${site}${path}`, { signedIn }).loginUser.mock.calls).toEqual(asked);
});
