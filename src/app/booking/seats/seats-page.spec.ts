/*
 * Drives the seats page through a real router against a simulated airline, from choosing a seat to
 * saving it, logging in or losing the network. Each test calls start, which sells a trip and
 * returns helpers that share one airline, one harness and one list of notifications. A test must
 * call open before it presses buttons or takes seats, and must arrange trouble with an operation
 * before the step that calls it. Outcomes are read from the text on the page, from the booking in
 * the store, and from the calls and messages that were recorded.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { EMPTY, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { leaveFor } from '../../../testing/lost-network';
import { recordEvents } from '../../../testing/recorded-events';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { SeatsPage } from './seats-page';

/**
 * The wildcard route leads here, so that leaving for the bags page or the home page succeeds
 * without loading either of them.
 */
@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

/**
 * Has the leading slash that router.url reports. Route paths must not start with one, so the route
 * below cuts it off.
 */
const SEATS = '/tabs/booking/seats';

/** Two guests with a flight in their booking. */
async function start({ hasReturn = false } = {}) {
  const airline = new TestAirline();
  const told: string[] = [];
  // EMPTY completes without a value, so pressing Log In records the call but nothing follows from
  // it.
  const loginUser = vi.fn<IdentityTokens['loginUser']>(() => EMPTY);
  // Serves both kinds of notification, so the told list holds them together in the order they were
  // shown.
  const tell = (text: string) => Promise.resolve(told.push(text));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      recordEvents().provider,
      new TestFlags({}).provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        { path: SEATS.slice(1), component: SeatsPage },
        { path: '**', component: OtherPage },
      ]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }) } },
      { provide: BrowserService, useValue: {} },
      { provide: AuthService, useValue: {} },
      { provide: IdentityTokens, useValue: { loginUser } },
    ],
  });
  // A function rather than a promise, so that the search for a return flight runs only in tests
  // that ask for one.
  const findReturn = () => findJourney({ origin: 'LAS', destination: 'DEN', firstDay: 60 });
  await sellTrip(hasReturn ? { journeys: [await findJourney({}), await findReturn()] } : {});
  const router = TestBed.inject(Router);
  const harness = await RouterTestingHarness.create();
  const page = () => harness.routeNativeElement!;
  const open = async () => {
    await harness.navigateByUrl(SEATS);
    // The harness uses Angular's plain outlet, which doesn't send Ionic's lifecycle events.
    // Without this one, the page wouldn't learn that a visit has begun.
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
  };
  // Searches the whole document, so that dialogs outside the page count too, and prefers the last
  // match. It returns undefined if there is none, which lets press go on waiting.
  const find = (name: string) => [...document.querySelectorAll('button')].findLast((button) => shownText(button) === name);
  const press = async (name: string) => (await vi.waitUntil(() => find(name), 5000)).click();
  /** Takes one of the seats that are available to anybody, and returns its name. */
  const take = async (place: number) => {
    // Exit row seats are left out by their label. The place counts from 0 among the seats that
    // match at that moment, so the same number can mean another seat later in a test.
    const selector = '[status="available"] button:not([aria-label^="Exit"])';
    const seat = await vi.waitUntil(() => page().querySelectorAll<HTMLElement>(selector)[place], 10_000);
    seat.click();
    await harness.fixture.whenStable();
    // A label that contains "Seat 12A" gives "12A". It is read after the page has settled.
    return /Seat (\w+)/.exec(seat.getAttribute('aria-label')!)![1]!;
  };
  const held = () => {
    const [journey] = TestBed.inject(StoreService).snapshot().booking!.journeys;
    // Covers the first flight only. Guests without a seat add nothing to the list, so one seat
    // between two guests gives a list of one, and no seats give an empty list.
    return journey!.segments[0]!.passengerSegment.flatMap(({ value }) => value.seats?.[0]?.unitDesignator ?? []);
  };
  return { airline, router, told, loginUser, page, open, press, find, take, held, text: () => shownText(page()) };
}

it('loads again when asked, and saves only once when pressed twice', async () => {
  const { airline, router, open, press, find, take, held, text } = await start();
  // Makes the first load fail, so that the page offers Try Again. The second load is expected to
  // succeed.
  await airline.trouble({ operation: 'bookingApoSeatMap', status: 503 });
  await open();
  await press('Try Again');
  const seat = await take(0);
  expect(text()).toContain(`SELECTED SEAT ${seat}`);
  find('Continue to Bags')!.click();
  // Follows in the same turn, before the page can respond. A click() doesn't count as a double
  // tap, so press lets both through, and it is the busy check in reserveSeat that has to hold back
  // the second.
  find('Continue to Bags')!.click();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/bags'));
  expect(held()).toEqual([seat]);
  expect(await airline.calls('addSeat')).toHaveLength(1);
});

it('ignores a late press of a button whose step is over, and keeps the focus in its place', async () => {
  const { open, press, find, text } = await start({ hasReturn: true });
  await open();
  await press('Next Guest');
  // Kept from the second guest's step on the first flight, to be pressed once that step is over.
  const over = await vi.waitUntil(() => find('Previous Guest'));
  const next = find('Next Flight')!;
  // A click() doesn't move the focus as a real tap can, and turn works out which button to focus
  // next from document.activeElement.
  next.focus();
  next.click();
  await vi.waitFor(() => expect(document.activeElement).toBe(find('Next Guest')));
  over.click();
  // Starts from the first guest of the return flight. Had the late press changed the guest or the
  // flight, this wouldn't end at the second guest.
  await press('Next Guest');
  await vi.waitFor(() => expect(text()).toContain('Seat for Adult Guest 2, LAS to DEN'));
});

it('ignores the rest of a double tap on a button that another one has replaced', async () => {
  const { open, press, find, text } = await start({ hasReturn: true });
  await open();
  await press('Next Guest');
  await press('Next Flight');
  // Sends the event by hand because click() can't set the detail, which is the number of taps in a
  // row.
  const tap = async (detail: number) => (await vi.waitUntil(() => find('Next Guest'))).dispatchEvent(new MouseEvent('click', { detail }));
  // A detail of 2 on a button other than the one pressed last is the tail of a double tap, so the
  // guest stays the same. The detail of 1 below is a new tap and moves on.
  await tap(2);
  await vi.waitFor(() => expect(text()).toContain('Seat for Adult Guest 1, LAS to DEN'));
  await tap(1);
  await vi.waitFor(() => expect(text()).toContain('Seat for Adult Guest 2, LAS to DEN'));
});

it('saves the chosen seat before the login, even if another guest still needs one, and stays if that fails', async () => {
  const { airline, told, loginUser, open, press, take, held } = await start();
  TestBed.inject(StoreService).authenticatedSubject.next(false);
  await open();
  await take(0);
  // The save that comes before the login fails, so beforeLogin must not go on to the login.
  await airline.trouble({ operation: 'addSeat', status: 503 });
  await press('Log In');
  await vi.waitFor(() => expect(told).toHaveLength(1));
  expect(loginUser).not.toHaveBeenCalled();
  const seat = await take(1);
  // Checks the booking at the very moment the login starts. A check afterwards couldn't tell
  // whether the seat was saved before or after it.
  loginUser.mockImplementation(() => (expect(held()).toEqual([seat]), EMPTY));
  await press('Log In');
  await vi.waitFor(() => expect(loginUser).toHaveBeenCalledExactlyOnceWith(SEATS));
});

it('shows no seat after the old one was released and the new one was not available', async () => {
  const { airline, router, told, open, press, take, held, text } = await start();
  await open();
  await take(0);
  await press('Continue to Bags');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/bags'));
  await open();
  await take(2);
  // The guest already holds a saved seat. Releasing it works and adding the new one fails, which
  // leaves the booking with neither.
  await airline.trouble({ operation: 'addSeat', status: 503 });
  await press('Continue to Bags');
  await vi.waitFor(() => expect(told).toEqual(["We couldn't save all your seats. Please check them and choose the missing ones again."]));
  await vi.waitFor(() => expect(text()).toContain('Select your seat above'));
  expect([held(), router.url]).toEqual([[], SEATS]);
  const other = await take(1);
  await press('Continue to Bags');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/bags'));
  expect(held()).toEqual([other]);
});

it('keeps the chosen seat while the network is lost, but not after a visit to another page', async () => {
  const { airline, page, open, take, text } = await start();
  await open();
  const seat = await take(0);
  // The order matters: the first round must bring the seat back, so that the second has one to
  // lose. An undefined address stands for the lost network.
  for (const [url, expected] of [
    [undefined, `SELECTED SEAT ${seat}`],
    ['/tabs/home', 'Select your seat above'],
  ] as const) {
    // So late that the test sees the page load.
    await airline.trouble({ operation: 'bookingApoSeatMap', late: 300 });
    leaveFor(page(), url);
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    // The old text has to go first. Otherwise the next check could pass on what the page showed
    // before it was left.
    await vi.waitFor(() => expect(text()).not.toContain('Adult Guest 1'));
    await vi.waitFor(() => expect(text()).toContain(expected));
  }
});
