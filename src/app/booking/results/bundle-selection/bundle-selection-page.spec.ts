import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { defer, EMPTY, lastValueFrom, NEVER, of, Subject, switchMap, throwError, timer } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import type { FlightForSale } from '../../../../testing/availability';
import { anAvailability } from '../../../../testing/availability';
import { aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { recordEvents } from '../../../../testing/recorded-events';
import { shownText, textWithPrices } from '../../../../testing/shown-text';
import { TestFlags } from '../../../../testing/test-flags';
import { LoyaltyService } from '../../../core/account/loyalty-service';
import { AvailabilityService } from '../../../core/availability/availability-service';
import type { TripToSell } from '../../../core/booking/trip-to-sell';
import { AuthService } from '../../../core/identity/auth-service';
import type { User } from '../../../core/model/account';
import type { Booking } from '../../../core/model/booking/booking';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { Availability } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { journeysOf } from '../../../core/model/flights/offered-journeys';
import { ServiceChargeType } from '../../../core/model/wire-enums';
import { StoreService } from '../../../core/state/store-service';
import { StationDataAccessService } from '../../../core/stations/station-data-access-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { BrowserService } from '../../../platform/browser/browser-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { ModalService } from '../../../ui/modal/modal-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { LowFareService } from '../low-fares/low-fare-service';
import { FLIGHT_GONE } from '../notices/changed-choice';
import { TAKES_ANOTHER } from '../sale/bundle-refusal';
import { TripSaleService } from '../sale/trip-sale-service';
import { BundleSelectionPage } from './bundle-selection-page';

const { MonetaryOnly, PointsOnly } = LoyaltyFilter;
const [results, outbound, inbound] = ['outbound', 'outbound/bundle', 'return/bundle'].map(
  (path) => `/tabs/booking/availability/${path}`,
) as [string, string, string];

const flight = (key: string, noFlex: number, hour: string): FlightForSale => ({
  key,
  noFlex,
  branded: noFlex + 15,
  bundles: { EZU: 0, BZU: 40 },
  departure: `2030-03-05T${hour}:00:00`,
});
const out = [flight('early', 60, '06'), flight('noon', 80, '12'), flight('late', 100, '17')];
const back = [{ ...flight('home', 200, '10'), origin: 'DEN', destination: 'BOS', departure: '2030-03-09T10:00:00' }];
const inPoints = (flights: FlightForSale[]) => flights.map((each) => ({ ...each, noFlex: 5.6, branded: 5.6, points: 9000 }));

function abroad(availability: Availability) {
  for (const segment of journeysOf(availability).flatMap(({ segments }) => segments)) segment.international = true;
  return availability;
}

/** A finished search, and a traveller who hasn't chosen a flight yet. */
async function start({ isRoundTrip = false, adultCount = 2, infantCount = 0, flags = new TestFlags() } = {}) {
  const found = ({ filters }: AvailabilityRequest) =>
    abroad(filters?.loyalty === PointsOnly ? anAvailability(inPoints(out), inPoints(back)) : anAvailability(out, back));
  const getBookingQuote = vi.fn<AvailabilityService['getBookingQuote']>();
  const sellAnew = vi.fn<TripSaleService['sellAnew']>(() => of(aBooking()));
  const showNotification = vi.fn<NotificationService['showNotification']>();
  const browserFinished$ = new Subject<void>();
  const auth = { loginUser: vi.fn(() => EMPTY), loggingIn: false };
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      recordEvents().provider,
      flags.provider,
      provideIonicAngular({ mode: 'ios', useSetInputAPI: true, animated: false }),
      provideRouter([
        { path: results.slice(1), children: [] },
        { path: 'tabs/booking/availability/return', children: [] },
        { path: 'tabs/booking/seats', children: [] },
        { path: outbound.slice(1), component: BundleSelectionPage },
        { path: inbound.slice(1), component: BundleSelectionPage },
      ]),
      {
        provide: AvailabilityService,
        useValue: {
          getAvailability: (request: AvailabilityRequest) => of(found(request)),
          clearAvailabilityCache: vi.fn(),
          getBookingQuote,
        },
      },
      { provide: LowFareService, useValue: { getLowFaresEstimate: () => of({ data: { lowfareEstimate: { lowFares: [] } } }) } },
      {
        provide: StationDataAccessService,
        useValue: { getStationInformation: () => of({}), getBookingStationInformation: () => of({}) },
      },
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
      { provide: TripSaleService, useValue: { sellAnew, sellBundles: (sold: Booking) => of(sold) } },
      { provide: NotificationService, useValue: { showNotification } },
      { provide: BrowserService, useValue: { browserFinished$ } },
      { provide: AuthService, useValue: auth },
    ],
  });
  const [search, store, router] = [TestBed.inject(AvailabilityHelperService), TestBed.inject(StoreService), TestBed.inject(Router)];
  const request: AvailabilityRequest = {
    origin: 'BOS',
    destination: 'DEN',
    beginDate: '2030-03-05',
    endDate: isRoundTrip ? '2030-03-09' : null,
    passengers: { types: [{ type: 'ADT', count: adultCount }] },
    infantCount,
  };
  await lastValueFrom(search.setUp(request));
  const harness = await RouterTestingHarness.create();
  const text = () => textWithPrices(harness.routeNativeElement!);
  const tellPage = async (event: string) => {
    harness.routeNativeElement!.dispatchEvent(new CustomEvent(event));
    await harness.fixture.whenStable();
  };
  const [enter, leave] = [() => tellPage('ionViewWillEnter'), () => tellPage('ionViewDidLeave')];
  /** Enters the page the way Ionic does. */
  const visit = async (url: string) => {
    await harness.navigateByUrl(url, BundleSelectionPage);
    await enter();
  };
  const choose = async (bundle: string) => {
    const cards = [...harness.routeNativeElement!.querySelectorAll('label')];
    cards.find((card) => shownText(card).includes(bundle))!.click();
    await harness.fixture.whenStable();
  };
  const press = async (name: string) => {
    const button = await vi.waitUntil(() =>
      [...document.querySelectorAll('button')].findLast(({ textContent }) => textContent.trim() === name),
    );
    button.click();
    await harness.fixture.whenStable();
  };
  const logIn = (points: number) => {
    store.userSubject.next({} as User);
    store.auth0TokenSubject.next('token');
    store.loyaltyPointsSubject.next(points);
  };
  const sold = () => sellAnew.mock.calls.map(([trip]) => trip.keys.map(({ fareAvailabilityKey }) => fareAvailabilityKey));
  const tapFlight = (key: string, isOutbound = true) => {
    const direction = search.direction(isOutbound);
    direction.choose(direction.journeys().find(({ journeyKey }) => journeyKey === key));
  };
  const shown = { text, visit, enter, leave, choose, press, tapFlight };
  return { ...shown, search, store, router, auth, browserFinished$, logIn, sellAnew, sold, showNotification, getBookingQuote };
}

async function close(icon: string) {
  (await vi.waitUntil(() => document.querySelector<HTMLElement>(icon))).click();
  await vi.waitUntil(() => !document.querySelector(icon));
}

it('sells the chosen flight, even after the traveller switched to points and back', async () => {
  const { visit, tapFlight, choose, press, text, search, sold, router } = await start();
  tapFlight('late');
  await visit(outbound);
  expect(text()).toMatch(/No Flex Fare \$100 .* Qira \+\$15 .* Qirer \+\$55 .* Qirest Not Available/);
  expect(text(), 'before there is a price').toContain('Trip Total · 2 Guests Select an option above. Continue');
  await choose('Qirer');
  expect(text()).toContain('Trip Total · 2 Guests $310.00 BOS to DEN TOTAL +$310');
  await press('TavroPoints');
  await vi.waitFor(() => expect(text()).toContain('Trip Total · 2 Guests 18,000 pts + $91.20 BOS to DEN TOTAL 18,000 pts'));
  await press('Dollars');
  await vi.waitFor(() => expect(text()).toContain('Trip Total · 2 Guests $310.00 BOS to DEN TOTAL +$310'));
  await press('Continue');
  expect(sold()).toEqual([['EZ late']]);
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/seats'));
  expect(search.outbound.fare()).toBeNull();
});

it.each([
  ['says', 430, ['Your trip now costs $430 instead of $310.']],
  ['doesn’t say, if only the cents differ,', 310.05, []],
])('%s on the next page that the fare has risen at the sale', async (_, balanceDue, told) => {
  const { visit, tapFlight, choose, press, sellAnew, showNotification, router } = await start();
  sellAnew.mockReturnValue(of(aBooking({ breakdown: { balanceDue } })));
  tapFlight('late');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/seats'));
  await vi.waitFor(() => expect(showNotification.mock.calls.map(([text]) => text)).toEqual(told));
});

it.each([
  ['says', 91.2, 20_000, ['Your trip now costs 28,000 TavroPoints +$12 instead of 26,000 TavroPoints +$12.']],
  [
    'says, if the airline charges the bundle in points too,',
    31.2,
    26_000,
    ['Your trip now costs 26,000 TavroPoints +$32 instead of 26,000 TavroPoints +$12.'],
  ],
  ['doesn’t say, if only the page has the bundle in points,', 91.2, 18_000, []],
  ['doesn’t say, if both have the bundle in points,', 11.2, 26_000, []],
])('%s on the next page that a trip in points has become dearer at the sale', async (_, balanceDue, pointsBalanceDue, told) => {
  const flags = new TestFlags({ [FeatureFlag.BundlePoints]: true });
  const { visit, tapFlight, choose, press, text, logIn, sellAnew, showNotification, router } = await start({ flags });
  logIn(50_000);
  sellAnew.mockReturnValue(of(aBooking({ breakdown: { balanceDue, pointsBalanceDue } })));
  tapFlight('late');
  await visit(outbound);
  await choose('Qirer');
  await press('TavroPoints');
  await vi.waitFor(() => expect(text()).toContain('Trip Total · 2 Guests 26,000 pts + $11.20'));
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/seats'));
  await vi.waitFor(() => expect(showNotification.mock.calls.map(([text]) => text)).toEqual(told));
});

it('shows the bundles of its own flight, whichever one was chosen last', async () => {
  const { visit, tapFlight, choose, press, text, router, sold } = await start({ isRoundTrip: true });
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/availability/return'));
  tapFlight('home', false);
  await visit(inbound);
  expect(text()).toContain('No Flex Fare $200');
  await visit(outbound);
  expect(text()).toContain('No Flex Fare $80');
  await visit(inbound);
  await choose('Qirer');
  expect(text(), 'what is sold next').toContain('Trip Total · 2 Guests $780.00 DEN to BOS TOTAL +$510');
  await press('Continue');
  expect(sold()).toEqual([['EZ noon', 'EZ home']]);
});

it.each([
  ['Qirer', 'No Flex Fare', true],
  ['No Flex Fare', 'Qirer', true],
  ['No Flex Fare', 'No Flex Fare', false],
  ['Qirer', 'Qira', false],
])('with %s out and %s back, warns that both flights follow the rules of No Flex: %s', async (first, second, isWarned) => {
  const warning = "you can't change either flight, and can only cancel both together.";
  const { visit, tapFlight, choose, text } = await start({ isRoundTrip: true });
  tapFlight('noon');
  await visit(outbound);
  await choose(first);
  tapFlight('home', false);
  await visit(inbound);
  expect(text(), 'before the second choice').not.toContain(warning);
  await choose(second);
  expect(text().includes(warning)).toBe(isWarned);
});

/** The traveller looks for another return flight on a booked trip with the same route and days. */
async function lookForOtherFlights(search: AvailabilityHelperService) {
  const request = search.availabilityRequest()!;
  search.resetValues();
  await lastValueFrom(
    search.setUp(request, {
      preselectedOutboundFare: { journeyKey: 'early' },
      preselectedInboundFare: { journeyKey: 'home', filter: true },
      passengerKeys: ['MCFBRFQ-'],
    }),
  );
}

it.each<[string, (search: AvailabilityHelperService) => void | Promise<void>]>([
  ['a reload', (search) => search.resetValues()],
  ['a look at other flights for a booked trip', lookForOtherFlights],
])('restores the flights and their bundles after %s, until they are sold', async (_, interrupt) => {
  const { leave, visit, tapFlight, choose, press, text, search, sold, router } = await start({ isRoundTrip: true });
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  tapFlight('home', false);
  await visit(inbound);
  await choose('Qirer');
  await leave();
  await interrupt(search);
  await visit(inbound);
  await vi.waitFor(() => expect(text()).toMatch(/No Flex Fare \$200 .* Trip Total · 2 Guests \$780\.00 DEN to BOS TOTAL \+\$510/));
  await press('Continue');
  expect(sold()).toEqual([['EZ noon', 'EZ home']]);
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/seats'));
  await visit(inbound);
  await vi.waitFor(() => expect(router.url).toBe(results));
});

it('says after a reload that the outbound flight is no longer available, and leads to the others', async () => {
  const { leave, visit, tapFlight, choose, press, search, router, showNotification } = await start({ isRoundTrip: true });
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  tapFlight('home', false);
  await visit(inbound);
  await leave();
  search.resetValues();
  vi.spyOn(TestBed.inject(AvailabilityService), 'getAvailability').mockReturnValue(of(anAvailability([out[0]!], back)));
  await visit(inbound);
  await vi.waitFor(() => expect(router.url).toBe(results));
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(FLIGHT_GONE, expect.anything());
});

it('remembers after a reload for which price the traveller chose the outbound flight', async () => {
  const { leave, visit, tapFlight, choose, press, search } = await start({ isRoundTrip: true });
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  const stored = await lastValueFrom(TestBed.inject(StorageService).getItem(AppStorageKey.OutboundAgreedFare));
  expect(stored, 'for the return flights').toEqual(search.outbound.selectedFare());
  tapFlight('home', false);
  await visit(inbound);
  await leave();
  search.resetValues();
  const dearer = out.map((each) => ({ ...each, branded: 195 }));
  vi.spyOn(TestBed.inject(AvailabilityService), 'getAvailability').mockReturnValue(of(anAvailability(dearer, back)));
  await visit(inbound);
  await vi.waitFor(() => expect(search.outbound.priceRise()).toMatchObject({ before: { dollars: 270 }, now: { dollars: 470 } }));
});

it("says that the flight isn't sold in points, and leads to the others", async () => {
  const { visit, tapFlight, search, router, showNotification } = await start();
  tapFlight('noon');
  await visit(outbound);
  vi.spyOn(TestBed.inject(AvailabilityService), 'getAvailability').mockReturnValue(of(anAvailability(inPoints([out[0]!]))));
  await lastValueFrom(search.changeLoyalty(PointsOnly, true));
  await vi.waitFor(() => expect(router.url).toBe(results));
  const text = "The flight you chose isn't sold in TavroPoints. Please choose another.";
  expect(showNotification).toHaveBeenCalledExactlyOnceWith(text, expect.anything());
});

it('uses the seats counted for its own flight', async () => {
  const { search, visit, tapFlight, text } = await start();
  search.keepOpenSeats('early', { EZU: 0, BZU: 0 });
  search.keepOpenSeats('noon', { EZU: 30, BZU: 12 });
  tapFlight('noon');
  await visit(outbound);
  expect(text()).not.toContain('Sold Out');
  tapFlight('early');
  await visit(outbound);
  expect(text()).toMatch(/Qira Sold Out .* Qirer Sold Out/);
});

it.each([
  ['Upgrade to Qira', [['EZ noon']]],
  ['Accept Restrictions', [['NO noon']]],
])("offers the next higher bundle, and sells the traveller's choice: %s", async (answer, expected) => {
  const { visit, tapFlight, choose, press, sold } = await start();
  tapFlight('noon');
  await visit(outbound);
  await choose('No Flex Fare');
  await press('Continue');
  // A second press while the offer is open must not bypass it.
  await press('Continue');
  expect(sold()).toEqual([]);
  await press(answer);
  await vi.waitFor(() => expect(sold()).toEqual(expected));
});

it.each([
  ['No Flex Fare', '+$15 per guest'],
  ['Qira', '+$40 per guest'],
])('says that the price of the bundle above %s is for each guest', async (bundle, price) => {
  const { visit, tapFlight, choose, press } = await start();
  tapFlight('noon');
  await visit(outbound);
  await choose(bundle);
  await press('Continue');
  const offer = await vi.waitUntil(() => document.querySelector<HTMLElement>('booking-mobile-modal-layout'));
  expect(shownText(offer)).toContain(price);
});

it('says that booking needs a login, until the traveller has logged in', async () => {
  const { visit, tapFlight, text, store } = await start();
  tapFlight('noon');
  store.authenticatedSubject.next(false);
  await visit(outbound);
  expect(text()).toContain('You’ll need to log in');
  store.authenticatedSubject.next(true);
  await vi.waitFor(() => expect(text()).not.toContain('You’ll need to log in'));
});

it('makes the offer only once: travellers who close it continue with their own choice', async () => {
  const { visit, tapFlight, choose, press, sold } = await start();
  tapFlight('noon');
  await visit(outbound);
  await choose('No Flex Fare');
  await press('Continue');
  await close('#ti-close-modal-button');
  expect(sold()).toEqual([]);
  await press('Continue');
  expect(sold()).toEqual([['NO noon']]);
});

it("continues with the traveller's choice when the offer can't be shown", async () => {
  const { visit, tapFlight, choose, press, sold } = await start();
  vi.spyOn(TestBed.inject(ModalService), 'createModalWithAnalyticsEvent').mockRejectedValue(new Error('offline'));
  tapFlight('noon');
  await visit(outbound);
  await choose('No Flex Fare');
  await press('Continue');
  await vi.waitFor(() => expect(sold()).toEqual([['NO noon']]));
});

describe('in points', () => {
  async function chooseInPoints(trip = {}) {
    const started = await start(trip);
    const { search, tapFlight, visit, choose, press } = started;
    await lastValueFrom(search.changeLoyalty(PointsOnly, true), { defaultValue: null });
    tapFlight('noon');
    await visit(outbound);
    await choose('Qirer');
    await press('Continue');
    return started;
  }

  it('opens the login, and continues automatically after it', async () => {
    const { press, auth, logIn, sold, sellAnew } = await chooseInPoints();
    await press('Log In');
    expect(auth.loginUser).toHaveBeenCalledExactlyOnceWith(outbound);
    logIn(20_000);
    await vi.waitFor(() => expect(sold()).toEqual([['EZ noon']]));
    expect((sellAnew.mock.calls[0] as [TripToSell])[0].loyalty).toBe(PointsOnly);
  });

  it('continues to the return flights after a login on the outbound page', async () => {
    const { press, logIn, router, sold } = await chooseInPoints({ isRoundTrip: true });
    await press('Log In');
    logIn(20_000);
    await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/availability/return'));
    expect(sold()).toEqual([]);
  });

  it.each(['closed', 'cancelled', 'left'])('sells nothing at a later login when the question or the login was %s', async (end) => {
    const { leave, press, logIn, sold, browserFinished$ } = await chooseInPoints();
    if (end === 'closed') await close('#modal-close-btn');
    else await press('Log In');
    vi.useFakeTimers({ shouldAdvanceTime: true });
    if (end === 'cancelled') browserFinished$.next();
    if (end === 'left') await leave();
    await vi.advanceTimersByTimeAsync(1500);
    logIn(20_000);
    await vi.advanceTimersByTimeAsync(100);
    expect(sold()).toEqual([]);
  });

  it('restores the trip after a login in the browser has cleared the memory', async () => {
    const { leave, press, logIn, search, visit, sold } = await chooseInPoints();
    await press('Log In');
    const session = { ...sessionStorage };
    await leave();
    search.resetValues();
    search.changeLoyalty(MonetaryOnly);
    Object.assign(sessionStorage, session);
    await visit(outbound);
    logIn(20_000);
    await vi.waitFor(() => expect(sold()).toEqual([['EZ noon']]));
  });

  it('sells nothing automatically if the traveller left while the trip was being restored', async () => {
    const { leave, press, logIn, search, visit, sold } = await chooseInPoints();
    await press('Log In');
    const [session, request] = [{ ...sessionStorage }, search.availabilityRequest()!];
    await leave();
    search.resetValues();
    Object.assign(sessionStorage, session);
    const answers = vi.spyOn(TestBed.inject(AvailabilityService), 'getAvailability').mockReturnValue(NEVER);
    await visit(outbound);
    const left = leave();
    answers.mockRestore();
    await lastValueFrom(search.setUp(request, { preselectedOutboundFare: { journeyKey: 'late', bundleCode: 'BZU' } }));
    await left;
    logIn(20_000);
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect(sold()).toEqual([]);
    expect(search.outbound.selectedFare(), 'chosen since').not.toBeNull();
  });

  it('reports insufficient points, and switches to dollars', async () => {
    const { press, logIn, search, text, sold } = await chooseInPoints();
    await close('#modal-close-btn');
    logIn(12_480);
    await press('Continue');
    const balance = await vi.waitUntil(() => document.querySelector('shared-insufficient-qp-modal b'));
    expect(balance.textContent).toBe('12,480 TavroPoints');
    await press('Switch to Dollars');
    expect(search.loyaltyType()).toBe(MonetaryOnly);
    await vi.waitFor(() => expect(text()).toContain('Trip Total · 2 Guests $270.00 BOS to DEN TOTAL +$270'));
    expect(sold()).toEqual([]);
  });

  it.each([
    ['continues if there are enough points', 20_000, [['EZ noon']], 0],
    ["says so if it still can't be read", null, [], 1],
  ])('reads an unknown balance again, and %s', async (_, points, trips, toasts) => {
    const { press, logIn, sold, showNotification } = await chooseInPoints();
    await close('#modal-close-btn');
    logIn(-1);
    const read = vi.spyOn(TestBed.inject(LoyaltyService), 'getRedeemablePoints').mockImplementation(() => {
      if (points) logIn(points);
      return of(points);
    });
    await press('Continue');
    await vi.waitFor(() => expect([sold(), showNotification.mock.calls.length]).toEqual([trips, toasts]));
    expect(read).toHaveBeenCalledOnce();
    expect(document.querySelector('shared-insufficient-qp-modal')).toBeNull();
  });

  it('counts only the outbound flight on its page, after a return flight that cost too many points', async () => {
    const { press, logIn, tapFlight, visit, choose, router } = await chooseInPoints({ isRoundTrip: true });
    await close('#modal-close-btn');
    logIn(20_000);
    tapFlight('home', false);
    await visit(inbound);
    await choose('No Flex Fare');
    await press('Continue');
    await press('Search New Flights');
    await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/availability/return'));
    await visit(outbound);
    await press('Continue');
    await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/availability/return'));
  });

  it('shows dollars even if the page that requested them is gone before they arrive', async () => {
    const { press, logIn, search, tapFlight, visit, choose, router, text } = await chooseInPoints({ isRoundTrip: true });
    await close('#modal-close-btn');
    logIn(20_000);
    await press('Continue');
    tapFlight('home', false);
    await visit(inbound);
    await choose('No Flex Fare');
    await press('Continue');
    const service = TestBed.inject(AvailabilityService);
    const answer = service.getAvailability.bind(service);
    service.getAvailability = (request) => timer(50).pipe(switchMap(() => answer(request)));
    await press('Switch to Dollars');
    await vi.waitFor(() => expect(router.url).toBe(outbound));
    await vi.waitFor(() => expect(search.outbound.selectedFare()?.farePrice).toBe(95));
    await visit(outbound);
    expect(text()).toContain('Trip Total · 2 Guests $270.00 BOS to DEN TOTAL +$270');
  });
});

/** Each lap infant pays $12.34 in taxes on every flight. */
const quote: AvailabilityService['getBookingQuote'] = (keys) => {
  const passengerFares = [{ passengerType: 'INFT', serviceCharges: [{ type: ServiceChargeType.Tax, code: 'MX', amount: 12.34 }] }];
  const journeys = keys.map(({ journeyKey }) => ({ journeyKey, segments: [{ segmentKey: '', fares: [{ passengerFares }] }] }));
  return of({ data: { bookingQuote: { quote: { journeys, breakdown: {} as never } } } });
};

it('adds the taxes on lap infants, and requests them only once per flight', async () => {
  const { visit, tapFlight, choose, text, getBookingQuote } = await start({ infantCount: 2 });
  getBookingQuote.mockImplementation(quote);
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  expect(text()).toContain('Trip Total · 2 Guests + 2 Infants $294.68 BOS to DEN TOTAL +$294.68');
  await choose('No Flex Fare');
  expect(text()).toContain('Trip Total · 2 Guests + 2 Infants $184.68 BOS to DEN TOTAL +$184.68');
  expect(getBookingQuote).toHaveBeenCalledExactlyOnceWith(
    [{ journeyKey: 'noon', fareAvailabilityKey: 'EZ noon' }],
    { residentCountry: 'US', types: [{ type: 'ADT', count: 2 }] },
    2,
  );
  tapFlight('late');
  await visit(outbound);
  await choose('Qirer');
  expect(getBookingQuote.mock.lastCall![0], 'another flight').toEqual([{ journeyKey: 'late', fareAvailabilityKey: 'EZ late' }]);
});

it('adds the taxes on lap infants for an outbound flight that was chosen before a restart', async () => {
  const { visit, tapFlight, choose, text, search, getBookingQuote } = await start({ isRoundTrip: true, infantCount: 1 });
  getBookingQuote.mockImplementation(quote);
  const preselectedOutboundFare = { journeyKey: 'noon', bundleCode: 'BZU' };
  await lastValueFrom(search.setUp(search.availabilityRequest()!, { preselectedOutboundFare }));
  tapFlight('home', false);
  await visit(inbound);
  expect(text()).toContain('Trip Total · 2 Guests + 1 Infant $282.34');
  await choose('Qirer');
  expect(text()).toContain('Trip Total · 2 Guests + 1 Infant $804.68');
});

it.each([
  ['says', 442.34, ['Your trip now costs $443 instead of $323.']],
  ['doesn’t say, if only the taxes on its lap infant are added,', 322.34, []],
])('%s that a trip has become dearer if it is sold before those taxes are known', async (_, balanceDue, told) => {
  const { visit, tapFlight, choose, press, sellAnew, getBookingQuote, showNotification, router } = await start({ infantCount: 1 });
  getBookingQuote.mockReturnValue(NEVER);
  const taxes = [{ type: ServiceChargeType.Tax, code: 'XY', amount: 12.34 }];
  const journeys = [
    aJourney({ segments: [aSegment({ fares: [{ passengerFares: [{ passengerType: 'INFT', serviceCharges: taxes }] }] })] }),
  ];
  sellAnew.mockReturnValue(of(aBooking({ journeys, guests: [{ infant: {} }, {}], breakdown: { balanceDue } })));
  tapFlight('late');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/seats'));
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual(told);
});

it.each([
  ['alone', 0, false],
  ['with a lap infant, who pays taxes', 1, true],
])('shows one adult %s the prices, and says that they are for one guest: %3$s', async (_, infantCount, isSaid) => {
  const { visit, tapFlight, text, search } = await start({ adultCount: 1, infantCount });
  tapFlight('noon');
  await visit(outbound);
  expect([search.hasSeveralPayers(), text().includes('per guest')]).toEqual([isSaid, isSaid]);
});

it('tries twice to load the taxes on lap infants, and says if the total excludes them', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { visit, tapFlight, choose, text, getBookingQuote } = await start({ infantCount: 1 });
  const asked = vi.fn();
  getBookingQuote.mockReturnValue(
    defer(() => {
      asked();
      return of({ data: { bookingQuote: null } });
    }),
  );
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  expect(asked).toHaveBeenCalledTimes(2);
  expect(text()).toContain('Trip Total · 2 Guests + 1 Infant $270.00 Taxes for lap infants are added.');
});

const failure = (code: string | number) => new Error(JSON.stringify({ report: false, error: { errors: [{ code }] } }));
it.each([
  ['a sold-out fare, which is reported elsewhere', failure('B13'), 0],
  ['a lost connection', failure(0), 1],
  ["the traveller\'s request for another flight", TAKES_ANOTHER, 0],
])('returns to the flights after %s', async (_, reason, toasts) => {
  const { visit, tapFlight, choose, press, sellAnew, router, showNotification } = await start();
  sellAnew.mockReturnValue(throwError(() => reason));
  tapFlight('noon');
  await visit(`${outbound}?origin=BOS`);
  await choose('Qirer');
  await press('Continue');
  await vi.waitFor(() => expect(router.url).toBe(`${results}?origin=BOS`));
  expect(showNotification).toHaveBeenCalledTimes(toasts);
});

it('sells once even if the traveller visits another tab in the meantime, and navigates only from its own tab', async () => {
  const { visit, enter, leave, tapFlight, choose, press, text, sellAnew, router } = await start();
  const sale = new Subject<Booking>();
  sellAnew.mockReturnValue(sale);
  tapFlight('noon');
  await visit(outbound);
  await choose('Qirer');
  await press('Continue');
  await leave();
  await enter();
  await vi.waitFor(() => expect(text()).toBe('Hang tight while we book your flights.'));
  await leave();
  sale.next(aBooking());
  sale.complete();
  await vi.waitFor(() => expect(TestBed.inject(AvailabilityHelperService).availabilityRequest()).toBeNull());
  expect(router.url).toBe(outbound);
  await enter();
  await vi.waitFor(() => expect(router.url).toBe('/tabs/booking/seats'));
  expect(sellAnew).toHaveBeenCalledOnce();
});

it.each([outbound, inbound])('redirects to the flights when none is chosen for %s', async (url) => {
  const { visit, router } = await start({ isRoundTrip: true });
  await visit(url);
  await vi.waitFor(() => expect(router.url).toBe(results));
});
