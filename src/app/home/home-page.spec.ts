/*
 * Renders the real HomePage with its services replaced by mocks, and checks which parts appear and
 * when the trip and the points are requested. Each test calls open, which signs the traveller in,
 * creates the page and enters it, and then sends trips through show. The page's time limits decide
 * the trips used: 96 hours for showing a trip and 48 for refreshing it. Some tests also leave the
 * page, return to the app or cut the network, because those events start and stop the requests.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { BehaviorSubject, EMPTY, firstValueFrom, NEVER, ReplaySubject, Subject } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../testing/bookings';
import { comeBackAfter, enterPage, leavePage } from '../../testing/page-visit';
import { TestFlags } from '../../testing/test-flags';
import { LoyaltyService } from '../core/account/loyalty-service';
import { AppUpdateService } from '../core/app-links/app-update-service';
import { NOTHING_OPEN } from '../core/booking/self-service/self-servable-info';
import { HomeCmsService } from '../core/cms/home-cms-service';
import { BundleCode } from '../core/model/booking/booking-codes';
import { SelfServableChoice } from '../core/model/booking/request-codes';
import { FeatureFlag } from '../core/model/feature-flag';
import { LiftStatus } from '../core/model/wire-enums';
import { OPEN_TRIP } from '../core/navigation/open-trip';
import { StoreService } from '../core/state/store-service';
import { PrimaryResourcesService } from '../core/stations/primary-resources-service';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { nextTripData } from '../flight-status/next-trip/next-trip-data';
import { NextTripService } from '../flight-status/next-trip/next-trip-service';
import { AnalyticsService } from '../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../platform/analytics/google-analytics-service';
import { BrowserService } from '../platform/browser/browser-service';
import { PlatformService } from '../platform/device/platform-service';
import { ErrorService } from '../platform/errors/error-service';
import { NetworkService } from '../platform/network/network-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { ResolutionHooks } from '../trips/changed-flight/resolution-hooks';
import { HomePage } from './home-page';

const HOUR = 3_600_000;

/**
 * Builds a one-leg trip of three hours that departs the given number of hours from now. It goes
 * through nextTripData, so the page receives data of the same form as in the app.
 */
function tripIn(hours: number, bundleCode = BundleCode.QIRA) {
  // The first 19 characters end with the seconds, as in 2030-01-31T08:15:00. The milliseconds and
  // the Z are dropped, but the digits remain those of UTC.
  const at = (more: number) => new Date(Date.now() + (hours + more) * HOUR).toISOString().slice(0, 19);
  const designator = { origin: 'BOS', destination: 'SAN', departure: at(0), arrival: at(3) };
  const leg = aLeg({ designator, legInfo: { departureTimeVariant: 0, arrivalTimeVariant: 0 } });
  const segment = aSegment({ designator, passengerSegment: aboard({ liftStatus: LiftStatus.Default, bundleCode }), legs: [leg] });
  const booking = aBooking({ recordLocator: 'AHEADX', journeys: [aJourney({ journeyKey: 'next', designator, segments: [segment] })] });
  const stations = { SAN: { iataStationCode: 'SAN', locationName: 'San Diego' } };
  const data = nextTripData(booking, NOTHING_OPEN, stations, Date.now())!;
  // The opening test expects this last name to be passed on with the record locator.
  return { ...data, retrieveBookingRequest: { recordLocator: 'AHEADX', lastName: 'Kline' } };
}

/**
 * Opens the page as a signed-in member with variant 2 unless told otherwise. No trip has been
 * emitted when it returns, so the page is still waiting for one.
 */
async function open({ variant = 2, isSignedIn = true }: { variant?: number | null; isSignedIn?: boolean } = {}) {
  // Unlike a BehaviorSubject this has no first value, which keeps the page's trip undefined until
  // show is called. It repeats the latest trip to later subscribers, as the page subscribes more
  // than once.
  const trips$ = new ReplaySubject<Partial<NextTripDisplayData>>(1);
  const network$ = new BehaviorSubject({ connected: true });
  // An age of 4 minutes is above 0, so entering the page again triggers a search, and below 5, so
  // no age is displayed.
  const nextTrips = {
    nextTripDisplayData$: trips$,
    minutesAgo: signal(4),
    findNextTrip: vi.fn(),
    safeStartBackgroundRefresh: vi.fn(),
    safeStopBackgroundRefresh: vi.fn(),
  };
  const openTrip = vi.fn();
  // The proxy returns a function for whatever property is read, and that function returns a stream
  // that never emits, so no editorial content arrives. The services given as empty objects would
  // throw if a test caused one of their methods to be called.
  TestBed.configureTestingModule({
    imports: [HomePage],
    providers: [
      new TestAirline().providers,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      new TestFlags({ [FeatureFlag.AppHomeScreenMultivariantTest]: variant }).provider,
      { provide: NextTripService, useValue: nextTrips },
      { provide: NetworkService, useValue: { networkConnection$: network$, offlineToOnline$: new Subject() } },
      { provide: OPEN_TRIP, useValue: openTrip },
      { provide: AppUpdateService, useValue: { updateAvailable$: NEVER } },
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: HomeCmsService, useValue: new Proxy({}, { get: () => () => NEVER }) },
      ...[AnalyticsService, BrowserService, ErrorService, GoogleAnalyticsService, NotificationService].map((provide) => ({
        provide,
        useValue: {},
      })),
    ],
  });
  const store = TestBed.inject(StoreService);
  // Set before the page is entered, because a page entered by someone who isn't signed in doesn't
  // search for a trip.
  store.authenticatedSubject.next(isSignedIn);
  if (isSignedIn) store.userSubject.next({ id: '1', profile: { id: '1', firstName: 'Maya' } });
  // The page has its template and styles in separate files, which must be resolved before the
  // component can be created.
  await TestBed.compileComponents();
  const fixture = TestBed.createComponent(HomePage);
  await enterPage(fixture);
  const page = fixture.nativeElement as HTMLElement;
  const press = async (name: string) => {
    // Matches the whole trimmed label. If no button has it, the click throws and the test fails
    // here.
    [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === name)!.click();
    await fixture.whenStable();
  };
  const show = async (trip: Partial<NextTripDisplayData>) => {
    trips$.next(trip);
    await fixture.whenStable();
  };
  // The result follows the order of this list, not the order on the page, so comparisons with it
  // say nothing about the layout.
  const parts = () =>
    ['booking-mobile-next-trip', 'app-skeleton', 'app-mini-flight-search', 'app-welcome-aboard'].filter((part) => page.querySelector(part));
  return { fixture, nextTrips, network$, openTrip, page, parts, press, show };
}

// An empty object counts as an answer without a trip, so it ends the waiting at once. Of the
// trips, the one 100 hours ahead is beyond the limit of 96 and the one at 90 is within it. Variant
// 2 puts a search in place of a missing trip and has no greeting card; 0 and null have the
// greeting and no search.
it.each([
  ['a search for guests', 2, false, {}, ['app-mini-flight-search']],
  ['a greeting for guests, without the experiment', null, false, {}, ['app-welcome-aboard']],
  ['a search for members without a trip', 2, true, {}, ['app-mini-flight-search']],
  ['a search while the trip is far ahead', 2, true, tripIn(100), ['app-mini-flight-search']],
  ['the trip in its last days', 2, true, tripIn(90), ['booking-mobile-next-trip']],
  ['the trip and a greeting, without the experiment', 0, true, tripIn(90), ['booking-mobile-next-trip', 'app-welcome-aboard']],
])('shows %s', async (_, variant, isSignedIn, trip, shown) => {
  const { parts, show } = await open({ variant, isSignedIn });
  await show(trip);
  expect(parts()).toEqual(shown);
});

it('reserves space for a member’s trip for a while, but not for ever', async () => {
  // RxJS schedules its timers with setInterval, so faking these two functions is enough to control
  // the wait of three seconds. Promises, setTimeout and the date stay real.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { parts } = await open();
  expect(parts()).toEqual(['app-skeleton']);
  await vi.advanceTimersByTimeAsync(3000);
  await vi.waitFor(() => expect(parts()).toEqual(['app-mini-flight-search']));
});

it('keeps a search that the traveller has begun when their trip is found late, until they open home again', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const { fixture, page, parts, show } = await open();
  await vi.advanceTimersByTimeAsync(3000);
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  await vi.waitFor(() => expect(parts()).toEqual(['app-mini-flight-search']));
  // Looks the inputs up at each call, so that the comparison after the trip's arrival reads those
  // on the page at that moment. A search that had been built anew would have lost the cities.
  const cities = () => [...page.querySelectorAll<HTMLInputElement>('app-mini-flight-search input')];
  // Chooses the first option offered for each of the two cities. The options have to be rendered
  // before one can be clicked, hence the wait in between.
  for (const index of [0, 1]) {
    cities()[index]!.focus();
    cities()[index]!.click();
    await fixture.whenStable();
    page.querySelector<HTMLElement>('app-mini-flight-search [role=option]')!.click();
    await fixture.whenStable();
  }
  const chosen = cities().map(({ value }) => value);
  expect(chosen.every(Boolean)).toBe(true);
  await show(tripIn(30));
  expect(parts()).toEqual(['booking-mobile-next-trip', 'app-mini-flight-search']);
  expect(cities().map(({ value }) => value)).toEqual(chosen);
  await leavePage(fixture);
  // Entering resets the begun search only because a trip is on the card by now.
  await enterPage(fixture);
  expect(parts()).toEqual(['booking-mobile-next-trip']);
});

it('refreshes the trip every minute when it is near and the phone is online', async () => {
  const { nextTrips, network$, show } = await open();
  // At 50 hours the trip is on the page but still outside the 48 hours in which it is refreshed.
  await show(tripIn(50));
  expect(nextTrips.safeStartBackgroundRefresh).not.toHaveBeenCalled();
  await show(tripIn(30));
  expect(nextTrips.safeStartBackgroundRefresh).toHaveBeenCalledOnce();
  // Stop is also called when a trip isn't near, as at 50 hours. Clearing leaves only the call that
  // the lost network causes.
  nextTrips.safeStopBackgroundRefresh.mockClear();
  network$.next({ connected: false });
  expect(nextTrips.safeStopBackgroundRefresh).toHaveBeenCalledOnce();
});

it('asks for the trip and the points only while the traveller sees them, and once when they come back', async () => {
  const { fixture, nextTrips, show } = await open();
  await show(tripIn(30));
  // With a balance of 0 or more, the page may read the points again without waiting three seconds
  // for the login's first load.
  TestBed.inject(StoreService).redeemablePointsSubject.next(1200);
  const readPoints = vi.spyOn(TestBed.inject(LoyaltyService), 'getRedeemablePoints').mockReturnValue(EMPTY);
  const { findNextTrip, safeStartBackgroundRefresh, safeStopBackgroundRefresh } = nextTrips;
  safeStopBackgroundRefresh.mockClear();
  findNextTrip.mockClear();
  comeBackAfter(2);
  expect(safeStopBackgroundRefresh).toHaveBeenCalledOnce();
  // The start mock wasn't cleared, so its call for the first display still counts: 1 before, 2
  // after the return. The search was cleared and stands at 1.
  expect([findNextTrip.mock.calls.length, safeStartBackgroundRefresh.mock.calls.length]).toEqual([1, 2]);
  expect(readPoints).toHaveBeenCalledOnce();

  await leavePage(fixture);
  expect(safeStopBackgroundRefresh).toHaveBeenCalledTimes(2);
  // The app comes back with another page open, so the trip remains unseen and none of the counts
  // may change.
  comeBackAfter(2);
  expect([findNextTrip.mock.calls.length, safeStartBackgroundRefresh.mock.calls.length]).toEqual([1, 2]);
  expect(readPoints).toHaveBeenCalledOnce();
  // This depends on the trip alone and not on whether the page is seen, so it still holds after
  // leaving.
  expect(TestBed.inject(StoreService).homeWorksOffline.value).toBe(true);
  await enterPage(fixture);
  expect([findNextTrip.mock.calls.length, safeStartBackgroundRefresh.mock.calls.length]).toEqual([2, 3]);
});

it('searches for the trip again at the next visit if the first search failed', async () => {
  const { fixture, nextTrips, show } = await open();
  // With an age of 0, only a missing trip can be the reason for a search on entering.
  nextTrips.minutesAgo.set(0);
  const searchesAtNextVisit = async () => {
    await leavePage(fixture);
    nextTrips.findNextTrip.mockClear();
    await enterPage(fixture);
    return nextTrips.findNextTrip.mock.calls.length;
  };
  expect(await searchesAtNextVisit()).toBe(1);
  await show(tripIn(30));
  expect(await searchesAtNextVisit()).toBe(0);
});

it('shows how old its data is from five minutes on', async () => {
  // The age starts at 4 minutes, so the test covers the last value without a note and the first
  // with one.
  const { nextTrips, page, show } = await open();
  await show(tripIn(30));
  expect(page.textContent).not.toContain('Updated');
  nextTrips.minutesAgo.set(5);
  await show(tripIn(30));
  expect(page.textContent).toContain('Updated: 5 min ago');
});

it('opens the trip with the guest’s last name, and the offline page without a network', async () => {
  const { network$, openTrip, press, show } = await open();
  // A trip with money owed to the airline has the payment button that is pressed next.
  await show({ ...tripIn(30), owedTo: 'airline' });
  await press('Pay Now');
  expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'AHEADX', lastName: 'Kline', journeyKey: 'next' });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  network$.next({ connected: false });
  await press('Edit Flight Options');
  expect(navigate).toHaveBeenCalledExactlyOnceWith('/tabs/offline', expect.anything());
  // Still the one call from before: the second button led to the offline page instead of the trip.
  expect(openTrip).toHaveBeenCalledOnce();
});

// Both rows receive the same refund choice and differ only in the bundle code, which therefore
// decides whether the button appears.
it.each([
  ['a member', BundleCode.QIRA, true],
  ['a group', BundleCode.GROUP, false],
])('offers %s (%s) a refund of changed flights: %s', async (_, bundleCode, isOffered) => {
  const { page, show } = await open();
  await show({ ...tripIn(30, bundleCode), selfServableChoices: [SelfServableChoice.REFUND] });
  expect(page.textContent.includes('Refund or Rebook')).toBe(isOffered);
});

it('stops waiting for the airline’s answer when that came while another page was open', async () => {
  const { fixture, nextTrips, page, show } = await open();
  await show({ ...tripIn(30), selfServableChoices: [SelfServableChoice.REFUND] });
  const button = () => [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Refund or Rebook')!;
  TestBed.inject(ResolutionHooks).resolveStarted();
  await fixture.whenStable();
  expect(button().ariaDisabled).toBe('true');
  await leavePage(fixture);
  TestBed.inject(ResolutionHooks).resolveFinished();
  // The page ends its waiting in the callback it passes to the search, so the mock has to call it.
  // Other searches pass none.
  nextTrips.findNextTrip.mockImplementation((done?: () => void) => done?.());
  await enterPage(fixture);
  expect(button().ariaDisabled).toBeNull();
});
