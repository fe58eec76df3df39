import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { EMPTY, firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip } from '../../../testing/commit-trip';
import { leaveFor } from '../../../testing/lost-network';
import { nameGuests } from '../../../testing/name-guests';
import { recordEvents } from '../../../testing/recorded-events';
import { findJourney, sellTrip } from '../../../testing/sell-trip';
import { shownText, textWithPrices } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { PressedPlaces } from '../../core/booking/pressed-places';
import { SpoilageDataService } from '../../core/booking/spoilage/spoilage-data-service';
import { AuthService } from '../../core/identity/auth-service';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { FeatureFlag } from '../../core/model/feature-flag';
import { getSoldBagSsrsPerJourney } from '../../core/requests/sold-bags';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { SessionJourneys } from '../../trips/change-flights/session-journeys';
import { BagsPage } from './bags-page';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class OtherPage {}

const [bookingTab, modify, checkIn] = ['/tabs/booking/bags', '/tabs/my-trips/trip/modify/bags', '/tabs/check-in/bags'] as const;
const change = '/tabs/my-trips/trip/adjust-journey/bags';
const NOT_SAVED = 'An error occurred while adding your bags. Please try again later.';
const NOT_LOADED = 'Unable to retrieve your bags. Please try again later.';

/** Two guests with a flight in their booking; by default the page shows one guest's bags at a time. */
async function start({ variant = 0, hasReturn = false } = {}) {
  const airline = new TestAirline();
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 4000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  const loginUser = vi.fn<AuthService['loginUser']>(() => EMPTY);
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      recordEvents().provider,
      new TestFlags({ [FeatureFlag.BagsRedesign]: variant }).provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        ...[bookingTab, modify, checkIn, change].map((path) => ({ path: path.slice(1), component: BagsPage })),
        { path: '**', component: OtherPage },
      ]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: true }) } },
      { provide: BrowserService, useValue: {} },
      { provide: AuthService, useValue: { loginUser } },
      { provide: IdentityTokens, useValue: { loginUser } },
    ],
  });
  const findReturn = () => findJourney({ origin: 'LAS', destination: 'DEN', firstDay: 60 });
  const { booking } = await sellTrip(hasReturn ? { journeys: [await findJourney({}), await findReturn()] } : {});
  const store = TestBed.inject(StoreService);
  const { journeyKey } = booking.journeys[0]!;
  const harness = await RouterTestingHarness.create();
  const router = TestBed.inject(Router);
  router.setUpLocationChangeListener();
  const page = () => harness.routeNativeElement!;
  const open = async (url: string) => {
    await harness.navigateByUrl(url);
    await enter();
  };
  const enter = async () => {
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await vi.waitFor(() => expect(page().querySelector('[role=progressbar]')).toBeNull());
  };
  const goBack = async () => {
    TestBed.inject(Location).back();
    await vi.waitFor(() => expect(router.url).toContain('/bags'));
    await enter();
  };
  const find = (name: string) =>
    [...document.querySelectorAll('button')].findLast((button) => shownText(button).includes(name) || button.ariaLabel === name);
  const press = async (name: string) => {
    (await vi.waitUntil(() => find(name))).click();
    await harness.fixture.whenStable();
  };
  const text = () => textWithPrices(page());
  /** The bags on the booking in the store, one string for each guest. */
  const bags = (key = journeyKey) =>
    Object.values(getSoldBagSsrsPerJourney(store.snapshot().booking!)[key]!).map((codes) => codes.join(' '));
  const writes = async () => (await airline.calls()).map(({ operation }) => operation).filter((name) => /^(add|remove)Ssrs$/.test(name));
  const settle = () => harness.fixture.whenStable();
  const shown = { page, open, goBack, find, press, settle, text, bags, writes };
  return { ...shown, airline, store, router, told, loginUser, journeyKey };
}

type Started = Awaited<ReturnType<typeof start>>;

/** For each flight, the keys with which the guests buy a first checked bag. */
async function findFirstBags() {
  const passengerKeys = getPassengerKeysFromBooking(TestBed.inject(StoreService).snapshot().booking!);
  const { data } = await firstValueFrom(TestBed.inject(SsrService).getSsrAvailability({ passengerKeys }));
  return data!.ssrAvailability!.journeySsrs.map(({ ssrs }) =>
    ssrs.find(({ ssrCode }) => ssrCode === 'CB1')!.passengersAvailability.map(({ value }) => value.ssrKey),
  );
}

function buyBags(...ssrKeys: string[]) {
  const { token } = TestBed.inject(StoreService).snapshot().token!;
  const keys = ssrKeys.map((ssrKey) => ({ ssrKey, count: 1 }));
  return firstValueFrom(TestBed.inject(SsrService).vexaAddSsrsGraph({ dotrezToken: token, ssrKeys: { keys } }));
}

/** Commits the booking. The first guest has paid for a checked bag, at today's price unless `dollars` says otherwise. */
async function commitWithBag({ store, journeyKey }: Started, hasBag = true, dollars?: number) {
  const ssrKey = (await findFirstBags())[0]![0]!;
  // The key contains the price in cents.
  if (hasBag) await buyBags(dollars ? ssrKey.replace(/\d+$/, `${dollars}00`) : ssrKey);
  await nameGuests();
  const card = { paymentMethodCode: 'VI', amount: store.snapshot().booking!.breakdown!.balanceDue, currencyCode: 'USD', installments: 1 };
  const payment = { ...card, paymentFields: { ACCTNO: '4111111111111111' } };
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
  const { recordLocator } = store.snapshot().booking!;
  return `?journeyKey=${encodeURIComponent(journeyKey)}&recordLocator=${recordLocator}&lastName=Kline`;
}

it('saves one guest’s bags, then asks a signed-out traveller to log in', async () => {
  const { open, press, text, bags, router, loginUser, store } = await start();
  const flights = store.snapshot().booking!.breakdown!.balanceDue;
  await open(bookingTab);
  expect(text()).toMatch(/Adult Guest 1 .* Add 1st Bag - \$40 /);
  expect(text()).toContain(`Trip Total · 2 Guests $${flights.toFixed(2)} BAGS TOTAL $0 Continue`);
  await press('Add 1st Bag');
  expect(text()).toContain('Total added (1x One way): $40');
  expect(text()).toContain(`Trip Total · 2 Guests $${(flights + 40).toFixed(2)} BAGS TOTAL +$40`);
  TestBed.inject(StoreService).authenticatedSubject.next(false);
  await press('Continue');
  await press('Sign Up');
  await vi.waitFor(() => expect(loginUser).toHaveBeenCalledExactlyOnceWith('/tabs/booking/passengers', true));
  expect(bags()).toEqual(['CB1', '']);
  expect(router.url).toBe(bookingTab);
});

it.each([
  { press: 'got', hadBag: false, shown: /Add 1st Bag Add 2nd Bag - / },
  { press: 'given up', hadBag: true, shown: /Add 1st Bag - / },
])('stays with the guest who has $press a bag if the question about the login is closed, although the bags load again', async (row) => {
  const { airline, open, press, text, page, store } = await start();
  const picker = () => page().querySelector('select')!;
  store.authenticatedSubject.next(false);
  if (row.hadBag) await buyBags((await findFirstBags())[0]![1]!);
  await open(bookingTab);
  if (!row.hadBag) {
    picker().selectedIndex = 1;
    picker().dispatchEvent(new Event('change'));
    TestBed.tick();
  }
  await press('Add 1st Bag');
  await press('Continue');
  await vi.waitFor(() => expect(document.body.textContent).toContain('Sign Up'));
  const reads = async () => (await airline.calls('ssrAvailability')).length;
  const before = await reads();
  await press('Close');
  await vi.waitFor(async () => expect(await reads()).toBeGreaterThan(before));
  await vi.waitFor(() => expect(text()).toMatch(row.shown));
  expect(picker().selectedIndex).toBe(1);
});

it('brings the card of the return flight into view if the address names it', async () => {
  const shown: string[] = [];
  vi.spyOn(Element.prototype, 'scrollIntoView').mockImplementation(function (this: Element) {
    shown.push(this.ariaLabel!);
  });
  const { open, store } = await start({ variant: 1, hasReturn: true });
  const [out, back] = store.snapshot().booking!.journeys.map(({ journeyKey }) => encodeURIComponent(journeyKey));
  await open(`${bookingTab}?flow=quickEdit&journeyKey=${back}`);
  await vi.waitFor(() => expect(shown).toEqual([expect.stringMatching(/^Return: /)]));
  await open(`${bookingTab}?flow=quickEdit&journeyKey=${out}`);
  expect(shown).toHaveLength(1);
});

it('adds every bag to the flight whose tab was pressed, and begins the next visit with the flight in the address, or with these bags', async () => {
  const { open, press, find, page, bags, store, router } = await start({ hasReturn: true });
  const [, back] = store.snapshot().booking!.journeys;
  const pressedTab = () => ['Outbound', 'Return'].filter((name) => find(name)!.ariaPressed === 'true');
  await open(`${bookingTab}?flow=quickEdit`);
  await press('Return');
  await press('Add 1st Bag');
  await press('Add 2nd Bag');
  expect(pressedTab()).toEqual(['Return']);
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect([bags(), bags(back!.journeyKey)]).toEqual([
    ['', ''],
    ['CB1 CB2', ''],
  ]);
  await open(`${bookingTab}?flow=quickEdit&journeyKey=${encodeURIComponent(back!.journeyKey)}`);
  expect(pressedTab()).toEqual(['Return']);
  await open(bookingTab);
  await press('Outbound');
  leaveFor(page(), '/tabs/home');
  page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await vi.waitFor(() => expect(pressedTab()).toEqual(['Return']));
});

it('begins with the guest who got the last bag, and on an unpaid trip with the one who has a bag', async () => {
  const started = await start();
  const { open, press, page, router } = started;
  const picker = () => page().querySelector('select')!;
  const pressBagOf = async (guest: number) => {
    picker().selectedIndex = guest;
    picker().dispatchEvent(new Event('change'));
    TestBed.tick();
    await press('Add 1st Bag');
  };
  const save = async () => {
    await press('Continue');
    await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  };
  const edit = `${bookingTab}?flow=quickEdit`;
  await open(edit);
  await pressBagOf(0);
  await pressBagOf(1);
  await save();
  await open(edit);
  expect(picker().selectedIndex).toBe(1);
  // Gives the first guest's bag up again.
  await pressBagOf(0);
  await save();

  const trip = await commitWithBag(started, false);
  await open(`${modify}${trip}`);
  expect(picker().selectedIndex).toBe(0);
  await open(`${modify}${trip}&showExistingCharges=true`);
  await vi.waitFor(() => expect(picker().selectedIndex).toBe(1));
});

it('shows the same total until the bags are saved', async () => {
  const { open, press, text, page, loginUser, store } = await start();
  store.authenticatedSubject.next(false);
  await open(bookingTab);
  await press('Add 1st Bag');
  const readTotal = () => /Trip Total · 2 Guests (\S+)/.exec(text())?.[1];
  const totals = new Set([readTotal()]);
  const changes = new MutationObserver(() => totals.add(readTotal()));
  changes.observe(page(), { subtree: true, childList: true, characterData: true });
  await press('Log In');
  await vi.waitFor(() => expect(loginUser).toHaveBeenCalled());
  changes.disconnect();
  expect([...totals]).toEqual([`$${store.snapshot().booking!.breakdown!.balanceDue.toFixed(2)}`]);
});

it('saves the chosen bags before the login', async () => {
  const { open, press, bags, loginUser, store } = await start();
  store.authenticatedSubject.next(false);
  await open(bookingTab);
  await press('Add 1st Bag');
  await press('Log In');
  await vi.waitFor(() => expect(loginUser).toHaveBeenCalledExactlyOnceWith(bookingTab));
  expect(bags()).toEqual(['CB1', '']);
});

it('keeps the chosen bags while the network is lost, but not after a visit to another page', async () => {
  const { open, press, text, page } = await start();
  const comeBackFrom = async (url?: string) => {
    leaveFor(page(), url);
    await vi.waitFor(() => expect(text()).not.toContain('1st Bag'));
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await vi.waitFor(() => expect(text()).toContain('1st Bag'));
  };
  await open(bookingTab);
  await press('Add 1st Bag');
  await comeBackFrom();
  expect(text()).toContain('BAGS TOTAL +$40');
  await comeBackFrom('/tabs/home');
  expect(text()).toContain('BAGS TOTAL $0');
});

it('asks once whether the guests really want no bags, and continues without writing', async () => {
  const { open, press, writes, router, store } = await start({ variant: 1 });
  store.authenticatedSubject.next(true);
  await open(bookingTab);
  await press('Continue');
  await press('I Need Bags');
  expect(router.url).toBe(bookingTab);
  await press('Continue');
  await press("I Don't Need Bags");
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/passengers'));
  expect(await writes()).toEqual([]);
});

it('sells a bag only once when the answer is lost, and keeps the choice', async () => {
  const { open, press, told, writes, bags, airline, router, store } = await start({ variant: 1 });
  store.authenticatedSubject.next(true);
  await open(`${bookingTab}?flow=quickEdit`);
  await press('Increase');
  await airline.trouble({ operation: 'addSsrs', lost: true });
  await press('Continue');
  await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
  expect(bags()).toHaveLength(2);
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/payment'));
  expect(await writes()).toEqual(['addSsrs']);
});

it.each([modify, checkIn])("leaves a paid bag alone when the offers can't be loaded: %s", async (path) => {
  const started = await start();
  const { open, press, find, text, writes, airline } = started;
  const query = await commitWithBag(started);
  const before = await writes();
  await airline.trouble({ operation: 'ssrAvailability', status: 503 });
  await open(path + query);
  expect(text()).toContain(NOT_LOADED);
  expect(find('Continue')!.disabled).toBe(true);
  await press('Continue');
  expect(await writes()).toEqual(before);
  await press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('Checked Bag'));
});

it('makes guests who check in without bags acknowledge that bags cost more later', async () => {
  const started = await start();
  const { open, press, find, writes } = started;
  await open(checkIn + (await commitWithBag(started, false)));
  await press('Continue');
  await vi.waitFor(() => expect(find('Continue Without Bags')!.disabled).toBe(true));
  document.querySelector<HTMLElement>('shared-bags-modal input')!.click();
  await vi.waitFor(() => expect(find('Continue Without Bags')!.disabled).toBe(false));
  await press('Continue Without Bags');
  await vi.waitFor(() => expect(document.querySelector('shared-bags-modal')).toBeNull());
  expect(await writes()).toEqual([]);
});

describe('on a booked trip', () => {
  it('shows the price difference, and leads to the summary with the balance due', async () => {
    const started = await start();
    const { open, press, find, text, router } = started;
    const query = await commitWithBag(started);
    await open(modify + query);
    expect(text()).toMatch(/Ada Kline .* Add 1st Bag Add 2nd Bag - \$50 .* Change so far · 2 Guests \$0 Bag Difference \$0 Continue/);
    expect(find('Continue')!.disabled).toBe(true);
    await press('Add 1st Bag');
    expect(text()).toContain('Change so far · 2 Guests $40 Credit Bag Difference $40 Credit');
    await press('Add 2nd Bag');
    expect(text()).toContain('Change so far · 2 Guests +$50 Bag Difference +$50');
    await press('Continue');
    await vi.waitFor(() => expect(router.url).toBe(`/tabs/my-trips/trip/modify/summary${query}`));
  });

  it('undoes saved but uncommitted changes, and returns to the trip', async () => {
    const started = await start();
    const { open, press, text, told, router, bags } = started;
    const query = await commitWithBag(started);
    await open(modify + query);
    await press('Add 2nd Bag');
    await press('Continue');
    await vi.waitFor(() => expect(router.url).toContain('summary'));
    expect(bags()).toEqual(['CB1 CB2', '']);
    await open(modify + query);
    await press('Add 2nd Bag');
    expect(text()).toContain('Change so far · 2 Guests $0 Bag Difference $0 Save Changes');
    await press('Save Changes');
    await vi.waitFor(() => expect(told).toEqual(['Reservation updated.']));
    expect(router.url).toMatch(/^\/tabs\/my-trips\/trip\/\w{6}\/.*lastName=Kline$/);
  });

  it('shows the same price as the airline for a bag that was returned and is added again', async () => {
    const started = await start();
    const { open, press, text, router, store } = started;
    const query = await commitWithBag(started, true, 25);
    const saveAfter = async (button: string, difference: string) => {
      await open(modify + query);
      expect(text()).toContain(`${button} Add 2nd Bag`);
      await press('Add 1st Bag');
      expect(text()).toContain(`Change so far · 2 Guests ${difference} Bag Difference ${difference}`);
      await press('Continue');
      await vi.waitFor(() => expect(router.url).toContain('summary'));
      return store.snapshot().booking!.breakdown!.balanceDue;
    };
    expect(await saveAfter('Add 1st Bag', '$25 Credit')).toBe(-25);
    expect(await saveAfter('Add 1st Bag - $40', '+$15')).toBe(15);
    await open(modify + query);
    expect(text()).toContain('Change so far · 2 Guests +$15 Bag Difference +$15');
  });

  it('stays with the guest in the address on the way back, although another one got a bag in an earlier change', async () => {
    const started = await start();
    const { open, goBack, page, store, router } = started;
    const query = await commitWithBag(started);
    const { journeys, passengers } = store.snapshot().booking!;
    const [ada, ben] = passengers.map(({ value }) => value.passengerKey);
    TestBed.inject(PressedPlaces).add('bags', store.snapshot().booking!, {
      segmentKey: journeys[0]!.segments[0]!.segmentKey,
      passengerKey: ada!,
    });
    await open(`${modify}${query}&passengerKey=${encodeURIComponent(ben!)}`);
    await router.navigateByUrl('/tabs/home');
    await goBack();
    expect(page().querySelector('select')!.selectedIndex).toBe(1);
  });

  it('returns to the trip when the address names a flight that the trip does not have', async () => {
    const started = await start();
    const { router } = started;
    await commitWithBag(started);
    await started.open(`${modify}?journeyKey=elsewhere`).catch(() => undefined);
    await vi.waitFor(() => expect(router.url).toMatch(/^\/tabs\/my-trips\/trip\/\w{6}.*lastName=Kline$/));
  });
});

describe('when both flights of a trip have changed', () => {
  const SWITCH = 'Apply Bag Selections to Return Flight';

  /** Before the change, the second guest has paid for a first bag on the flights named. On the first one, this share comes back. */
  async function startChange(paid: string, share = 1) {
    const started = await start({ hasReturn: true });
    const { store, open, find, press, page, settle, router } = started;
    const bags = (await findFirstBags()).filter((_, i) => paid === 'both' || paid === ['out', 'back'][i]);
    if (bags.length) await buyBags(...bags.map(([, second]) => second!));
    await nameGuests();
    const query = await commitTrip();
    const committed = store.snapshot().booking!;
    const factors = { [committed.journeys[0]!.journeyKey]: share };
    vi.spyOn(SpoilageDataService.prototype, 'getSpoilageForBooking').mockReturnValue(of(factors));
    const changes = await Promise.all(
      committed.journeys.map(async ({ journeyKey, designator: { origin, destination } }, i) => {
        const fits = (journey: { journeyKey: string }) => journey.journeyKey !== journeyKey;
        const other = await findJourney({ origin, destination, firstDay: [30, 60][i], fits });
        const fare = { fareKey: other.fares.at(-1)!.fareAvailabilityKey, bundleCode: 'EZU', bundlePrice: 0, farePrice: 0 };
        return { oldJourneyKey: journeyKey, newJourneyKey: other.journeyKey, fare, isMoved: false };
      }),
    );
    await firstValueFrom(TestBed.inject(SessionJourneys).adjustJourneys(committed, changes));

    const toggle = () => [...page().querySelectorAll('label')].find((label) => shownText(label) === SWITCH)!.querySelector('input')!;
    /** Presses the switch, a flight or a bag, or chooses a guest. */
    const pressAll = async (names: string) => {
      for (const name of names.split(', ')) {
        const picker = page().querySelector('select')!;
        const guest = ['Ada', 'Ben'].indexOf(name);
        if (guest >= 0) {
          picker.selectedIndex = guest;
          picker.dispatchEvent(new Event('change'));
        } else if (name === 'switch') toggle().click();
        else find(name)!.click();
        await settle();
      }
    };
    const goOn = async () => {
      await press('Continue');
      await vi.waitFor(() => expect(router.url).toContain('extras'));
    };
    /** The second guest's checked bags on each flight. */
    const checked = () =>
      store.snapshot().booking!.journeys.map(({ journeyKey }) => started.bags(journeyKey)[1]!.replace('COB', '').trim());
    await open(change + query);
    return { ...started, toggle, pressAll, goOn, checked, openAgain: () => open(change + query) };
  }

  it.each([
    { paid: 'out', pressed: 'switch, 2nd Bag', undoneBy: '2nd Bag', left: ['CB1', 'CB1'] },
    { paid: 'out', pressed: 'switch', undoneBy: '1st Bag', left: ['CB1', ''] },
    { paid: 'out', pressed: '2nd Bag, switch', undoneBy: '1st Bag', left: ['CB1 CB2', ''] },
    { paid: 'back', pressed: '1st Bag', undoneBy: '1st Bag', left: ['', 'CB1'] },
    { paid: 'back', pressed: 'switch', undoneBy: '1st Bag', left: ['', 'CB1'] },
    { paid: 'back', pressed: 'Return, 1st Bag', undoneBy: '1st Bag', left: ['', 'CB1'] },
    { paid: 'both', pressed: '1st Bag', undoneBy: '1st Bag', left: ['CB1', 'CB1'] },
    { paid: 'both', pressed: 'Return, 2nd Bag', undoneBy: '2nd Bag', left: ['CB1', 'CB1'] },
    { paid: 'none', pressed: '1st Bag, switch, switch', undoneBy: '1st Bag', left: ['', ''] },
    { paid: 'none', pressed: 'Return, 1st Bag, Outbound, 1st Bag', undoneBy: '1st Bag', left: ['', 'CB1'] },
    { paid: 'both', pressed: '1st Bag, Return, 1st Bag', undoneBy: 'Outbound, 1st Bag, 1st Bag', left: ['', 'CB1'] },
    // The last press has restored what was paid, so nothing or only another place differs from that.
    { paid: 'both', pressed: 'Return, 2nd Bag, 2nd Bag', undoneBy: '2nd Bag', left: ['CB1', 'CB1 CB2'] },
    { paid: 'none', pressed: 'Ada, 1st Bag, Ben, 1st Bag, 1st Bag', undoneBy: '1st Bag', left: ['CB1', 'CB1'] },
  ])('undoes $pressed with $undoneBy after Continue and Back (paid: $paid)', async ({ paid, pressed, undoneBy, left }) => {
    const { pressAll, goOn, goBack, checked } = await startChange(paid);
    await pressAll(`Ben, ${pressed}`);
    await goOn();
    await goBack();
    await pressAll(undoneBy);
    await goOn();
    expect(checked()).toEqual(left);
  });

  it('begins with the last changed bag, even one that was given up, when a link leads to the page', async () => {
    const { pressAll, goOn, openAgain, checked } = await startChange('both');
    await pressAll('Ada, 1st Bag, Ben, 1st Bag');
    await goOn();
    await openAgain();
    await pressAll('1st Bag');
    await goOn();
    expect(checked()).toEqual(['CB1', 'CB1']);
  });

  it.each([
    { steps: 'Ben, Return, 2nd Bag, 2nd Bag; continue; link; continue; back', shown: 'Outbound, Ada' },
    { steps: 'edit outbound flight; Ben, 2nd Bag, Return, 2nd Bag, 2nd Bag; leave; back', shown: 'Return, Ben' },
  ])('shows $shown after: $steps', async ({ steps, shown }) => {
    const { pressAll, goOn, goBack, open, openAgain, router, find, page, store } = await startChange('both');
    const ways: Partial<Record<string, () => Promise<unknown>>> = {
      continue: goOn,
      link: openAgain,
      leave: () => router.navigateByUrl('/tabs/home'),
      back: goBack,
      'edit outbound flight': () =>
        open(`${router.url}&toSummaryPage=true&journeyKey=${encodeURIComponent(store.snapshot().booking!.journeys[0]!.journeyKey)}`),
    };
    for (const step of steps.split('; ')) await (ways[step]?.() ?? pressAll(step));
    const flight = ['Outbound', 'Return'].find((name) => find(name)!.ariaPressed === 'true');
    expect(`${flight}, ${['Ada', 'Ben'][page().querySelector('select')!.selectedIndex]}`).toBe(shown);
  });

  it('stays on the same flight when saving fails, although the switch has changed the other one', async () => {
    const { pressAll, press, find, told, airline } = await startChange('out');
    await pressAll('Ben, switch');
    await airline.trouble({ operation: 'addSsrs', lost: true });
    await press('Continue');
    await vi.waitFor(() => expect(told).toEqual([NOT_SAVED]));
    expect(find('Outbound')!.ariaPressed).toBe('true');
  });

  it.each([
    { paid: 'out', pressed: 'switch', isOn: true },
    { paid: 'back', pressed: '1st Bag', isOn: false },
  ])('leaves the switch as it was when the network is lost after $pressed', async ({ paid, pressed, isOn }) => {
    const { pressAll, page, toggle } = await startChange(paid);
    await pressAll(`Ben, ${pressed}`);
    leaveFor(page());
    await vi.waitFor(() => expect(page().querySelector('select')).toBeNull());
    page().dispatchEvent(new CustomEvent('ionViewWillEnter'));
    await vi.waitFor(() => expect(toggle().checked).toBe(isOn));
  });

  it('promises no refund value for a bag if only a part of its price comes back', async () => {
    const { pressAll, text } = await startChange('out', 0.5);
    await pressAll('Ben');
    expect(text()).toMatch(/Ben Kline .* Add 1st Bag/);
    expect(text()).not.toContain('Total added');
  });
});
