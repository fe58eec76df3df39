import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { TestAirline } from '../../../testing/airline';
import { StoreService } from '../../core/state/store-service';
import { NativePlugins } from '../device/native-plugins';
import type { AnalyticsTag } from './google-analytics-service';
import { MobileGoogleAnalyticsService } from './mobile-google-analytics-service';

function start({ onPhone = true } = {}) {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(onPhone);
  const logEvent = vi.fn().mockResolvedValue(undefined);
  const setUserId = vi.fn().mockResolvedValue(undefined);
  const analytics = () => Promise.resolve({ FirebaseAnalytics: { logEvent, setUserId } });
  TestBed.configureTestingModule({
    providers: [new TestAirline().providers, MobileGoogleAnalyticsService, { provide: NativePlugins, useValue: { analytics } }],
  });
  return { service: TestBed.inject(MobileGoogleAnalyticsService), store: TestBed.inject(StoreService), logEvent, setUserId };
}

afterEach(() => vi.restoreAllMocks());

it.each<[string, AnalyticsTag, object[]]>([
  [
    'the commerce fields alone',
    { event: 'add_to_cart', hashed_email: 'x', ecommerce: { currency: 'USD', value: 79 } },
    [{ currency: 'USD', value: 79 }],
  ],
  ['all other fields', { event: 'track_click', clicked_element: 'Search' }, [{ clicked_element: 'Search' }]],
  ['nothing from a tag that only clears data', { ecommerce: null }, []],
])('sends %s as parameters', async (_, tag, sent) => {
  const { service, logEvent } = start();
  service.pushTag(tag);
  await Promise.resolve();
  expect(logEvent.mock.calls).toEqual(sent.map((params) => [{ name: tag.event, params }]));
});

it.each([
  [true, '12500'],
  [false, undefined],
])('reports the balance with a screen only when signed in (%s)', async (signedIn, balance) => {
  const { service, store, logEvent } = start();
  store.authenticatedSubject.next(signedIn);
  store.loyaltyPointsSubject.next(12_480);
  service.pushPageView('Home', '/home');
  await vi.waitFor(() => expect(logEvent).toHaveBeenCalled());
  const { name, params } = logEvent.mock.calls[0]![0] as { name: string; params: Record<string, unknown> };
  expect([name, params['screen_name'], params['screen_class'], params['logged_in']]).toEqual(['screen_view', 'Home', '/home', signedIn]);
  expect(params['tavropoint_balance']).toBe(balance);
});

it('identifies a traveller who signs in by the airline’s claims', async () => {
  const { service, logEvent, setUserId } = start();
  const origin = 'https://www.tavroairways.example';
  service.handleAuthEvent({ auth_event: 'login', auth_method: 'email', [`${origin}/customer_number`]: '1000200' });
  await vi.waitFor(() => expect(logEvent).toHaveBeenCalled());
  expect(setUserId).toHaveBeenCalledExactlyOnceWith({ userId: '1000200' });
  expect(logEvent).toHaveBeenCalledWith({
    name: 'login',
    params: expect.objectContaining({ method: 'email', customer_number: '1000200' }) as object,
  });
});

it('removes the traveller’s id at sign-out', async () => {
  const { service, store, setUserId } = start();
  service.setUserId();
  for (const customerNumber of ['1000200', null, null, '1000300']) store.customerNumberSubject.next(customerNumber);
  await vi.waitFor(() => expect(setUserId.mock.calls).toEqual([['1000200'], [null], ['1000300']].map(([userId]) => [{ userId }])));
});

it('sends nothing from a browser', async () => {
  const { service, logEvent } = start({ onPhone: false });
  vi.spyOn(console, 'debug').mockReturnValue();
  service.pushTag({ event: 'track_click' });
  service.pushPageView('Home', '/home');
  await Promise.resolve();
  expect(logEvent).not.toHaveBeenCalled();
});
