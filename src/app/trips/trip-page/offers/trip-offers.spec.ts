/*
 * Runs the offers component against a simulated airline, with real trip services and fakes for
 * notifications, analytics, flags and navigation. `open` signs in, creates the component, applies
 * any requested trouble and then loads the FAMILY trip, handing back the spies and page helpers.
 * The tests wait for visible text or recorded calls, because the cards arrive asynchronously, and
 * cover upgrading, failures, switching trips and offers that the gateway selects.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { shownText } from '../../../../testing/shown-text';
import { signIn } from '../../../../testing/sign-in';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { TripService } from '../../trip/trip-service';
import { MANAGE_TRIP_PROVIDERS } from '../manage-trip-providers';
import { ManageTripService } from '../manage-trip-service';
import { TRIP_PAGE_PROVIDERS } from '../trip-page-providers';
import { TripOffers } from './trip-offers';

type Trouble = Parameters<TestAirline['trouble']>[0];

/**
 * With `isKnown` the booking is looked up once before the page loads it. `isDynamic` turns on the
 * single flag that lets the gateway select the offers.
 */
async function open({ isDynamic = false, isKnown = false, trouble }: { isDynamic?: boolean; isKnown?: boolean; trouble?: Trouble } = {}) {
  const airline = new TestAirline();
  const [showNotification, pushTag, navigateForward] = [vi.fn(() => Promise.resolve()), vi.fn(), vi.fn(() => Promise.resolve(true))];
  const flags = { isEnabled: (flag: FeatureFlag) => of(isDynamic && flag === FeatureFlag.DynamicAncillaryOffers) };
  const fakes = [
    { provide: NotificationService, useValue: { showNotification, showSticky: showNotification, dismiss: vi.fn() } },
    { provide: GoogleAnalyticsService, useValue: { pushTag } },
    { provide: AnalyticsService, useValue: { sendClickEvent: () => undefined } },
    { provide: BrowserService, useValue: {} },
    { provide: FeatureFlagService, useValue: flags },
    { provide: NavController, useValue: { navigateForward } },
  ];
  // The providers must be complete before anything is injected, because TestBed can't be
  // configured again once it has been instantiated.
  TestBed.configureTestingModule({ providers: [airline.providers, fakes, TRIP_PAGE_PROVIDERS, MANAGE_TRIP_PROVIDERS] });
  await signIn(airline, 'hana@tavro.example');
  const family = { recordLocator: 'FAMILY', lastName: 'Sato', isOffline: false };
  if (isKnown) await firstValueFrom(TestBed.inject(TripService).findBooking(family));
  const manage = TestBed.inject(ManageTripService);
  // Only subscribes and doesn't wait, so a test can look at the page while the trip is still
  // loading, or load another trip on top.
  const load = (code: string) => manage.initialize({ ...family, recordLocator: code, fallbackRoute: '' }).subscribe();
  const fixture = TestBed.createComponent(TripOffers);
  const page = fixture.nativeElement as HTMLElement;
  const titles = () => [...page.querySelectorAll('h2')].map(({ textContent }) => textContent);
  const press = (name: string) => [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name))!.click();
  // Set after the sign-in and the early lookup, so that the trouble affects only the requests made
  // for the page itself.
  if (trouble) await airline.trouble(trouble);
  load('FAMILY');
  return { airline, page, titles, press, load, showNotification, pushTag, navigateForward };
}

it('upgrades the trip’s bundle in the session, and opens the summary with the price', async () => {
  const { page, press, pushTag, navigateForward } = await open();
  await vi.waitFor(() => expect(shownText(page)).toContain('Upgrade to Qirer'));
  expect(pushTag.mock.calls.flat()).toContainEqual(expect.objectContaining({ event: 'view_promotion' }));
  press('Upgrade to Qirer');
  await vi.waitFor(() => expect(navigateForward).toHaveBeenCalled());
  const queryParams = expect.objectContaining({ flow: 'modifyBooking', recordLocator: 'FAMILY', showFareDiff: true }) as object;
  expect(navigateForward).toHaveBeenCalledExactlyOnceWith('/tabs/my-trips/trip/modify/summary', { queryParams });
  const { booking } = TestBed.inject(StoreService).snapshot();
  // The trip has three guests, and the upgrade has to reach each of them in the stored booking.
  expect(booking!.journeys[0]!.segments[0]!.passengerSegment.map(({ value }) => value.bundleCode)).toEqual(['BZU', 'BZU', 'BZU']);
  expect(booking!.breakdown!.balanceDue).toBeGreaterThan(0);
});

it('reports a failed upgrade and stays on the page', async () => {
  const { airline, page, press, showNotification, navigateForward } = await open();
  await vi.waitFor(() => expect(shownText(page)).toContain('Upgrade to Qirer'));
  // Set only once the card is visible, so that the offers load normally and just the upgrade
  // fails.
  await airline.trouble({ operation: 'bundleUpgrade', status: 500 });
  press('Upgrade to Qirer');
  const text = 'Could not upgrade your bundle at this time. Please try again later.';
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledExactlyOnceWith(text, { type: 'error' }));
  expect(navigateForward).not.toHaveBeenCalled();
});

it('cancels the selection of offers when another trip is opened', async () => {
  const { airline, page, titles, load } = await open({ trouble: { operation: 'offerCardInfo', late: 1500 } });
  // The second trip may be loaded only after the first request for offers has gone out; otherwise
  // there would be nothing to cancel.
  await vi.waitFor(async () => expect(await airline.calls('offerCardInfo')).toHaveLength(1));
  load('MOVEDX');
  await vi.waitFor(() => expect(titles()).toEqual(expect.arrayContaining(['Keep everything at your fingertips', 'Get some wheels'])));
  const before = titles();
  // Waits as long as the first reply is delayed, so that a reply that wasn't cancelled would have
  // arrived and changed the titles by now.
  await new Promise((resolve) => setTimeout(resolve, 1500));
  expect(titles()).toEqual(before);
  expect(shownText(page)).not.toContain('CHECKED BAG');
});

// The booking is already known, but its second lookup takes 500 ms. A single `offerCardInfo` call
// at the end shows that offers weren't requested for the known copy first and then again for the
// fresh one.
it('waits for the trip to be read again, because a flight may have been cancelled since', async () => {
  const { airline, page } = await open({ isKnown: true, trouble: { operation: 'lookupBooking', late: 500 } });
  await vi.waitFor(() => expect(TestBed.inject(ManageTripService).loading()).toBe(false));
  await vi.waitFor(() => expect(shownText(page)).toContain('Upgrade to Qirer'));
  expect(await airline.calls('offerCardInfo')).toHaveLength(1);
});

it('shows the gateway’s offers if the gateway selects them', async () => {
  const { titles } = await open({ isDynamic: true });
  // No car card is expected here, and the titles must match the gateway's in number and order.
  await vi.waitFor(() => expect(titles()).toEqual(['More room, more bags', 'Stretch out', 'Checked bag']));
});

// Waits for the failing call first, since the absence of skeletons proves nothing before the
// request was made. The text must then be empty, so neither placeholders nor a partial set of
// cards remain.
it.each(['offerCardInfo', 'seatMapStatelessBatch'])('reserves no space for offers when %s fails', async (operation) => {
  const { airline, page } = await open({ trouble: { operation, status: 500 } });
  await vi.waitFor(async () => expect(await airline.calls(operation)).toHaveLength(1));
  await vi.waitFor(() => expect(page.querySelector('app-skeleton')).toBeNull());
  expect(page.textContent.trim()).toBe('');
});
