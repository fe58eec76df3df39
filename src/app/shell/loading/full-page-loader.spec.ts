/*
 * Tests what the full-page loader does to the pages inside it and where a failed load leads.
 * `start` builds a small app with Ionic's outlet, the loader service and a router, and records
 * notifications in a mock. The tests switch `loading` on and off or call `processLoadingError`,
 * and then compare the address and the text on the page. Two module variables tie pages and tests
 * together: `made` counts the pages created, and `isAllowed` decides whether and when the seats
 * page may open.
 */
import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { provideRouter, Router, RouteReuseStrategy } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideIonicAngular } from '@ionic/angular/provide';
import { aBooking } from '../../../testing/bookings';
import { StoreService } from '../../core/state/store-service';
import { FullPageLoaderService } from '../../platform/loading/full-page-loader-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { Frame } from '../frame';
import { FullPageLoader } from './full-page-loader';

/**
 * Not set back between tests, so they compare with its current value and not with fixed numbers.
 * If `made` is 3 and the text is `home 3`, the page on view is the one created last.
 */
let made = 0;
/**
 * Read by the guard of the seats route each time it runs. A promise holds the navigation until it
 * resolves; a test that puts one here sets the variable back to true at its end.
 */
let isAllowed: boolean | Promise<boolean> = true;

@Component({
  selector: 'app-test-tabs',
  imports: [IonRouterOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<ion-router-outlet />`,
})
class Tabs {}

@Component({ changeDetection: ChangeDetectionStrategy.OnPush, template: `home {{ number }}` })
class Home {
  /**
   * An instance keeps the number it was created with, so a page that was kept and one that was
   * built anew can be told apart by their text.
   */
  protected readonly number = ++made;
}

@Component({ selector: 'app-test-seats', changeDetection: ChangeDetectionStrategy.OnPush, template: `seats` })
class Seats {
  constructor() {
    // Counted as well, so that a test notices a page that is created once too often.
    made += 1;
  }
}

/**
 * The frame goes in as a template and not as finished content, which lets the loader remove the
 * pages and create them again.
 */
@Component({
  imports: [Frame, FullPageLoader],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<booking-mobile-full-page-loader
    ><ng-template><app-frame /></ng-template
  ></booking-mobile-full-page-loader>`,
})
class App {}

/**
 * Creates the app before the first navigation, so that it is there when the page opens. Deferred
 * blocks stay unrendered, as their behaviour is manual and no test triggers them. `text` reads the
 * DOM anew at each call.
 */
async function start(url: string) {
  const showNotification = vi.fn();
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      provideIonicAngular({ animated: false }),
      { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
      provideRouter([
        {
          path: 'tabs',
          component: Tabs,
          children: [
            { path: 'booking/seats', component: Seats, canActivate: [() => isAllowed] },
            { path: '**', component: Home },
          ],
        },
      ]),
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  const fixture = TestBed.createComponent(App);
  const router = TestBed.inject(Router);
  await router.navigateByUrl(url);
  await fixture.whenStable();
  const text = () => (fixture.nativeElement as HTMLElement).textContent.trim();
  return { fixture, router, text, showNotification, loader: TestBed.inject(FullPageLoaderService) };
}

it('removes the pages while it loads, and then creates the page that the traveller has opened in the meantime', async () => {
  const { fixture, loader, router, text } = await start('/tabs/home?load=trip');
  expect(text()).toBe(`home ${made}`);
  loader.loadingText = 'Loading your flights';
  loader.loading = true;
  await fixture.whenStable();
  // An exact match, because the page has to be gone and not just covered.
  expect(text()).toBe('Loading your flights');
  const madeBefore = made;
  await router.navigateByUrl('/tabs/booking/seats?load=trip');
  loader.loading = false;
  await fixture.whenStable();
  expect(text()).toBe('seats');
  // One more page and no second: the home page from before the load is not built again on the way
  // to the seats.
  expect(made).toBe(madeBefore + 1);
  // The `load` parameter leaves the address after the load, which may be a little later than the
  // page appears.
  await vi.waitUntil(() => router.url === '/tabs/booking/seats');

  await router.navigateByUrl('/tabs/home');
  await fixture.whenStable();
  // Only `toContain`, since Ionic's outlet can keep the seats page in the DOM beneath this one.
  // After the next load the match is exact, as only the page on view is created again.
  expect(text()).toContain(`home ${made}`);
  loader.loading = true;
  await fixture.whenStable();
  loader.loading = false;
  await fixture.whenStable();
  expect(text()).toBe(`home ${made}`);
});

it('opens the page that started the load, even if the load ends before the page is there', async () => {
  const { fixture, loader, router, text } = await start('/tabs/home');
  let allow!: (isAllowed: boolean) => void;
  isAllowed = new Promise((resolve) => (allow = resolve));
  const arrived = router.navigateByUrl('/tabs/booking/seats?load=trip');
  // Gives the navigation a microtask to get under way before the load starts.
  await Promise.resolve();
  // On and off without a wait between them, while the guard still holds the page back.
  loader.loading = true;
  loader.loading = false;
  allow(true);
  await arrived;
  await vi.waitUntil(() => router.url === '/tabs/booking/seats');
  await fixture.whenStable();
  expect(text()).toContain('seats');
  isAllowed = true;
});

// A row holds the address that failed and the one expected afterwards. In the first two the last
// segment goes, along with any query, so '/tabs/my-trips/trip?booking=1' leads to
// '/tabs/my-trips'. Flight status leads home, and without an address the traveller stays where
// they were. The four targets fall to the wildcard route, which is why the text is that of the
// home page.
it.each([
  ['/tabs/my-trips/trip?booking=1', '/tabs/my-trips'],
  ['/tabs/booking/seats', '/tabs/booking'],
  ['/tabs/flight-status', '/tabs/home'],
  [undefined, '/tabs/more'],
])('explains why %s could not be loaded, and goes to %s', async (route, shown) => {
  const { fixture, loader, router, showNotification, text } = await start('/tabs/more');
  loader.loading = true;
  await fixture.whenStable();
  // The first text is thrown to the caller, the second shown to the traveller. The error comes at
  // once but the navigation later, hence the wait that follows.
  expect(() => loader.processLoadingError('No flights', "We couldn't load your selected flights.", route)).toThrow('No flights');
  await vi.waitUntil(() => !loader.loading);
  await fixture.whenStable();
  expect(router.url).toBe(shown);
  expect(text()).toBe(`home ${made}`);
  expect(showNotification).toHaveBeenCalledExactlyOnceWith("We couldn't load your selected flights.", { type: 'error' });
});

it.each([
  ['replaces a page that could not be loaded by the address given for that', false],
  ['goes back to that address if it is the step before', true],
])('%s, and one more step back leaves it', async (_, isStepBefore) => {
  const { fixture, loader, router, text } = await start('/tabs/home');
  // The router's initial navigation would normally set up this listener, but no test runs it.
  // Without the listener, a step back would change the address and not the page.
  router.setUpLocationChangeListener();
  const flights = '/tabs/booking/availability/outbound?origin=BOS&destination=DEN';
  if (isStepBefore) await router.navigateByUrl(flights);
  await router.navigateByUrl('/tabs/booking/seats?outbound=Q9999');
  loader.loading = true;
  await fixture.whenStable();
  // If `isStepBefore` is true, the history is home, flights, seats, and one step back reaches the
  // flights. Otherwise it is home, seats, and the flights take the place of the seats. Either way,
  // home is then one step behind.
  expect(() => loader.processLoadingError('No flights', 'Please choose others.', 'booking', flights, () => isStepBefore)).toThrow(
    'No flights',
  );
  await vi.waitUntil(() => !loader.loading);
  await fixture.whenStable();
  // Leaves time for a late history event, which could still move the router, before the address is
  // checked.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(router.url).toBe(flights);
  expect(text()).toBe(`home ${made}`);
  TestBed.inject(Location).back();
  await vi.waitUntil(() => router.url === '/tabs/home');
});

it('leads on from a page that is still opening when its load fails', async () => {
  const { loader, router, showNotification } = await start('/tabs/home');
  router.setUpLocationChangeListener();
  const location = TestBed.inject(Location);
  const [flights, seats] = ['/tabs/booking/availability/outbound?origin=BOS&destination=DEN', '/tabs/booking/seats?outbound=Q9999'];
  // Written to the history past the router: the steps are now home, flights, seats, while the
  // router is still at home.
  location.go(flights);
  location.go(seats);
  isAllowed = new Promise((resolve) => {
    // The page opens just after a step back, or a little later if there is none.
    addEventListener('popstate', () => resolve(true), { once: true });
    // Whichever comes first counts, as a second `resolve` has no effect.
    setTimeout(() => resolve(true), 50);
  });
  // Not awaited yet, because the load has to fail while the guard still holds this page.
  // `replaceUrl` keeps the seats a single step in the history.
  const opened = router.navigateByUrl(seats, { replaceUrl: true });
  loader.loading = true;
  const isStepBefore = () => location.path() === seats;
  expect(() => loader.processLoadingError('No flights', 'Please choose others.', 'booking', flights, isStepBefore)).toThrow('No flights');
  await opened;
  // The notification is the sign that the failure has been dealt with; the addresses are compared
  // only after it.
  await vi.waitUntil(() => showNotification.mock.calls.length);
  isAllowed = true;
  expect([router.url, location.path()]).toEqual([flights, flights]);
  location.back();
  await vi.waitUntil(() => router.url === '/tabs/home');
});

it('shows the current trip when another one could not be loaded', async () => {
  const { fixture, loader, router, text } = await start('/tabs/booking/seats');
  // With a booking in the store, the failed load leads to that trip: the traveller stays on the
  // seats, and the `flights` address passed to the call is not opened.
  TestBed.inject(StoreService).bookingSubject.next(aBooking());
  loader.loading = true;
  await fixture.whenStable();
  const flights = '/tabs/booking/availability/outbound?origin=BOS&destination=DEN';
  expect(() => loader.processLoadingError('No flights', "We couldn't load your selected flights.", 'booking', flights)).toThrow(
    'No flights',
  );
  await vi.waitUntil(() => !loader.loading);
  await fixture.whenStable();
  expect(router.url).toBe('/tabs/booking/seats');
  expect(text()).toBe('seats');
});
