import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney } from '../../../testing/bookings';
import { nameGuests } from '../../../testing/name-guests';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { sellTrip } from '../../../testing/sell-trip';
import { textWithPrices } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { LateCheckIn } from '../../check-in/flow/late-check-in';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import type { SentCommit } from '../../core/booking/pending-commit';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { SessionEnd, SessionLife } from '../../core/session/session-life';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { PlatformService } from '../../platform/device/platform-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { PaymentService } from '../purchase/payment-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { BookingPaymentPage } from './booking-payment-page';
import { SoldOutFareAlert } from './sold-out-fare-alert';

const PARTS = {
  form: 'shared-payment-methods-v2',
  dialogs: 'booking-mobile-payment-methods-card',
  costs: 'booking-mobile-payment-amount-breakdown-card',
  discounts: 'app-discounts',
  tripTotal: 'shared-trip-total-v2',
  drawer: 'shared-total-breakdown-drawer .page-bar',
  payWithForm: '.page-aside #submit-payment',
  payWithDialogs: '.page-aside #ti-pay-button',
};

const isNarrow = signal(true);

function setUp(flags: ConstructorParameters<typeof TestFlags>[0] = {}, isPhone = true) {
  isNarrow.set(isPhone);
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags(flags).provider,
      provideRouter([]),
      provideIonicAngular({ animated: false }),
      { provide: PlatformService, useValue: { isMobile: () => false, compactViewport: isNarrow, isCompactLayout: isNarrow } },
      { provide: AnalyticsService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: () => Promise.resolve() } },
      { provide: BrowserService, useValue: {} },
      { provide: SoldOutFareAlert, useValue: {} },
    ],
  });
  return airline;
}

async function open() {
  const fixture = TestBed.createComponent(BookingPaymentPage);
  await enterPage(fixture);
  return fixture;
}

it.each<[string, [form: boolean, drawer: boolean, isPhone: boolean], (keyof typeof PARTS)[]]>([
  ['the form, the costs, and the pay button in the bar', [true, false, true], ['form', 'costs', 'discounts', 'payWithForm']],
  ['dialogs, the costs, and the pay button in the bar', [false, false, true], ['dialogs', 'costs', 'discounts', 'payWithDialogs']],
  ['the form, and a drawer with the total and the pay button', [true, true, true], ['form', 'discounts', 'tripTotal', 'drawer']],
  ['dialogs, and a drawer with the total and the pay button', [false, true, true], ['dialogs', 'discounts', 'tripTotal', 'drawer']],
  ['the total with the pay button beside a form, on a wide screen', [true, true, false], ['form', 'discounts', 'tripTotal', 'payWithForm']],
  [
    'the total with the pay button beside dialogs, on a wide screen',
    [false, true, false],
    ['dialogs', 'discounts', 'tripTotal', 'payWithDialogs'],
  ],
])('shows %s', async (_, [hasForm, hasDrawer, isPhone], parts) => {
  setUp({ [FeatureFlag.PaymentRedesignPaymentMobile]: hasForm, [FeatureFlag.PaymentRedesignDrawer]: hasDrawer }, isPhone);
  await sellTrip();
  const fixture = await open();
  const page = fixture.componentInstance;
  await vi.waitFor(() => expect(page.load.state()).toBe('ready'));
  const element = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => {
    const shown = (Object.keys(PARTS) as (keyof typeof PARTS)[]).filter((part) => element.querySelector(PARTS[part]));
    expect(shown).toEqual(parts);
  });
});

it('keeps the typed card if the flag for its form changes, until the next visit', async () => {
  setUp({ [FeatureFlag.PaymentRedesignPaymentMobile]: true });
  await sellTrip();
  const fixture = await open();
  const name = () =>
    (fixture.nativeElement as HTMLElement).querySelector<HTMLInputElement>('shared-payment-methods-v2 [autocomplete=cc-name]');
  await vi.waitFor(() => expect(name()).toBeTruthy());
  name()!.value = 'Ada Kline';
  (TestBed.inject(FeatureFlagService) as unknown as TestFlags).switch({ [FeatureFlag.PaymentRedesignPaymentMobile]: false });
  await fixture.whenStable();
  expect(name()?.value).toBe('Ada Kline');
  await leavePage(fixture);
  await enterPage(fixture);
  await vi.waitFor(() => expect((fixture.nativeElement as HTMLElement).querySelector(PARTS.dialogs)).toBeTruthy());
});

it.each([
  ['in the bar', false, true, '.page-bar'],
  ['in the drawer', true, true, '.page-bar'],
  ['beside the form, on a wide screen', true, false, '.page-aside'],
])('says above the pay button that nobody may pay again while the outcome of a payment is unknown: %s', async (...layout) => {
  const [, hasDrawer, isPhone, place] = layout;
  setUp({ [FeatureFlag.PaymentRedesignDrawer]: hasDrawer }, isPhone);
  Object.assign(TestBed.inject(PaymentSubmission), { phase: signal('unknown') });
  await sellTrip();
  const element = (await open()).nativeElement as HTMLElement;
  await vi.waitFor(() => expect(element.querySelector(`${place} [role=alert]`)?.textContent).toContain("Please don't pay again"));
  if (!hasDrawer) await vi.waitFor(() => expect(element.querySelector<HTMLButtonElement>('.page-bar [type=submit]')?.disabled).toBe(true));
});

it.each([false, true])('takes points and credits, but not for a travel agency, if the flag for the drawer is %s', async (hasDrawer) => {
  await signIn(setUp({ [FeatureFlag.PaymentRedesignDrawer]: hasDrawer }));
  await sellTrip();
  const fixture = await open();
  const element = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(fixture.componentInstance.load.state()).toBe('ready'));
  TestBed.inject(StoreService).creditShellSubject.next(129.2);
  await vi.waitFor(() => expect(element.querySelector('app-discounts')?.textContent).toContain('TavroPoints or Flight Credits'));
  const total = () =>
    Number(
      textWithPrices(element.querySelector('.page-bar')!)
        .match(/\$([\d,.]+)/)?.[1]
        ?.replace(',', ''),
    );
  const before = total();
  fixture.componentInstance.payment.updateFlightCreditsAndTotal(50);
  await fixture.whenStable();
  expect(total()).toBeCloseTo(before - 50);

  // This code sells a travel agency's fare.
  await firstValueFrom(TestBed.inject(PromoCodeService).addPromoToBooking('CORPORATE', true));
  await fixture.whenStable();
  expect(element.querySelector('app-discounts')?.textContent).not.toMatch(/TavroPoints|Flight Credits/);
});

it.each([true, false])('offers a field for a promo code, and the link to it, only if the trip takes one: %s', async (takesCode) => {
  setUp({ [FeatureFlag.PaymentRedesignDrawer]: true });
  Object.assign(TestBed.inject(PaymentService), { showPromoCodeForm: signal(takesCode) });
  await sellTrip();
  const element = (await open()).nativeElement as HTMLElement;
  await vi.waitFor(() => expect(element.querySelector('app-discounts button')).toBeTruthy());
  const shown = ['app-discounts', '.page-bar'].map((place) => element.querySelector(place)!.textContent.includes('Promo Code'));
  expect(shown).toEqual([takesCode, takesCode]);
});

it('keeps the typed promo code and the open lines when the window becomes wider, and the trip moves beside the form', async () => {
  setUp();
  await sellTrip();
  const element = (await open()).nativeElement as HTMLElement;
  const code = () => element.querySelector<HTMLInputElement>('shared-promo-code input');
  const openLines = () => [...element.querySelectorAll('app-summary-main [aria-expanded=true]')].map((line) => line.textContent.trim());
  await vi.waitFor(() => expect(code()).toBeTruthy());
  for (const line of element.querySelectorAll<HTMLElement>('app-summary-main [aria-expanded]')) {
    if (/Guests|Promo Code/.test(line.textContent)) line.click();
  }
  code()!.value = 'SKY2';
  code()!.dispatchEvent(new Event('input', { bubbles: true }));
  isNarrow.set(false);
  await vi.waitFor(() => expect(element.querySelector('.page-aside app-summary-main')).toBeTruthy());
  await vi.waitFor(() => expect(openLines()).toEqual(['Guests', expect.stringContaining('Promo Code')]));
  expect(code()!.value).toBe('SKY2');
});

it('names a fare once if all flights have the same one', async () => {
  setUp();
  const { booking } = await sellTrip();
  const element = (await open()).nativeElement as HTMLElement;
  const fares = () => [...element.querySelectorAll('booking-mobile-payment-ticket-summary p')].at(-1)?.textContent;
  await vi.waitFor(() => expect(fares()).toMatch(/· [\w ]+ (Fare|Bundle)\s*$/));
  const name = fares();
  TestBed.inject(StoreService).bookingSubject.next({ ...booking, journeys: [booking.journeys[0]!, booking.journeys[0]!] });
  await vi.waitFor(() => expect(element.textContent).toContain('Roundtrip'));
  expect(fares()).toBe(name);
});

/** Opens the page with the question about trip protection. */
async function openWithProtection(flags?: ConstructorParameters<typeof TestFlags>[0]) {
  const airline = setUp(flags);
  await signIn(airline);
  await sellTrip({ destination: 'LAS' });
  await nameGuests();
  const store = TestBed.inject(StoreService);
  store.travelCommerceOrderSubject.next({ orderItemList: [], total: 0 });
  const fixture = await open();
  const element = fixture.nativeElement as HTMLElement;
  const answers = () => [...element.querySelectorAll<HTMLInputElement>('shared-insurance-card input[type=radio]')];
  await vi.waitFor(() => expect(answers()).toHaveLength(2));
  return { airline, store, fixture, element, answers };
}

it('focuses the question about trip protection if the traveller wants to pay without an answer', async () => {
  const { element, answers } = await openWithProtection({ [FeatureFlag.PaymentRedesignPaymentMobile]: true });
  const pay = element.querySelector<HTMLElement>('#submit-payment')!;
  pay.focus();
  pay.click();
  expect(document.activeElement).toBe(answers()[0]);
  const about = answers()[0]!.closest('fieldset')!.getAttribute('aria-describedby')!;
  expect(document.getElementById(about)?.textContent).toContain('Required: Select Yes or No');
});

it('tells travellers when the trip protection that they have chosen is withdrawn, and asks again once it is back', async () => {
  const { store, fixture, element, answers } = await openWithProtection();
  answers()[0]!.click();
  const { payment } = fixture.componentInstance;
  expect(payment.isPurchasingInsurance()).toBe(true);
  store.appliedTavroPointsSubject.next(Math.round(store.snapshot().booking!.breakdown!.totalAmount! * 100));
  await vi.waitFor(() => expect(element.textContent).toContain('Trip protection is no longer available for this trip'));
  store.appliedTavroPointsSubject.next(0);
  await vi.waitFor(() => expect(answers().map(({ checked }) => checked)).toEqual([false, false]));
  expect(payment.isPurchasingInsurance()).toBe(false);
});

it('says when the price of the chosen trip protection can’t be read, and asks again when the traveller tries again', async () => {
  const { airline, store, element, answers } = await openWithProtection();
  answers()[0]!.click();
  await airline.trouble({ operation: 'quote', status: 503, times: 4 });
  store.appliedTavroPointsSubject.next(1000);
  const notice = () => element.querySelector('app-load-failure');
  const isShown = () => expect(notice()?.textContent).toContain('We couldn’t load the price of trip protection');
  await vi.waitFor(isShown, 8000);
  expect(element.textContent).not.toContain('no longer available');
  notice()!.querySelector('button')!.click();
  await vi.waitFor(() => expect(answers().map(({ checked }) => checked)).toEqual([false, false]));
}, 15_000);

it.each([
  ['offers trip protection', 'is late', { late: 5500 }, true],
  ['stops waiting for an offer of trip protection', 'can’t be read', { status: 503 }, false],
])(
  '%s when the rental car’s order %s',
  async (_, __, trouble, isOffered) => {
    const airline = setUp();
    await signIn(airline);
    await sellTrip({ destination: 'LAS' });
    await nameGuests();
    await airline.trouble({ operation: 'v1/order', ...trouble });
    const fixture = await open();
    const has = (selector: string) => !!(fixture.nativeElement as HTMLElement).querySelector(selector);
    await vi.waitFor(() => expect(fixture.componentInstance.load.state()).toBe('ready'), 8000);
    await fixture.whenStable();
    await vi.waitFor(() =>
      expect([has('shared-insurance-card'), has('[aria-label="Loading trip protection"]')]).toEqual([isOffered, false]),
    );
  },
  15_000,
);

it('leads to the confirmation of a trip that is already paid for and no longer in hand', async () => {
  setUp();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  writeSession(StorageKey.CommittedTrip, { recordLocator: 'PAID01', lastName: 'Kline', isInHand: false });
  const router = TestBed.inject(Router);
  vi.spyOn(router, 'url', 'get').mockReturnValue('/tabs/booking/payment');
  const navigate = vi.spyOn(router, 'navigate').mockResolvedValue(true);
  await open();
  await vi.waitFor(() => expect(navigate).toHaveBeenCalledOnce());
  expect(navigate.mock.calls[0]).toMatchObject([['/tabs/booking/success'], { queryParams: { recordLocator: 'PAID01' } }]);
});

it.each([
  ['opens the trip during a change', '/tabs/my-trips/trip/modify/payment', [1, 0]],
  ['leaves it to the check-in during one', '/tabs/check-in/payment', [0, 1]],
  ['stays on the page for a new booking', '/tabs/booking/payment', [0, 0]],
])('when a payment is refused because somebody else has changed the trip, %s', async (_, url, calls) => {
  setUp();
  await sellTrip();
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(url);
  const openTrip = vi.spyOn(TestBed.inject(OutdatedTrip), 'openAnew').mockResolvedValue(true);
  const checkIn = vi.spyOn(TestBed.inject(LateCheckIn), 'leadOnUnpaid').mockResolvedValue(true);
  await open();
  TestBed.inject(PaymentSubmission).tell({ is: 'refused', code: 'B36' }, { url } as SentCommit);
  expect([openTrip.mock.calls.length, checkIn.mock.calls.length]).toEqual(calls);
});

it.each([
  ['opens the trip instead of taking money for a change', '/tabs/my-trips/trip/modify/payment', 1, 'loading'],
  ['still takes the rest of a new booking’s price', '/tabs/booking/payment', 0, 'ready'],
])('%s when a flight of the trip is gone since the traveller began', async (_, url, times, state) => {
  const airline = setUp();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const request = { recordLocator: await airline.copyTrip('AHEADX', 'Walker'), lastName: 'Walker' };
  const bookings = TestBed.inject(BookingDataService);
  const { data } = await firstValueFrom(bookings.retrieveBooking(request));
  const { journeys, ...trip } = data!.booking!;
  bookings.beginAnew({ ...trip, journeys: [...journeys, aJourney({ journeyKey: 'gone' })] });
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(url);
  // This copy is already paid for, so the page for a new booking opens the confirmation.
  vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  const showNews = vi.spyOn(TestBed.inject(OutdatedTrip), 'showNews').mockResolvedValue(true);
  const { componentInstance: page } = await open();
  await vi.waitFor(() => expect([showNews.mock.calls.length, page.load.state()]).toEqual([times, state]));
  if (times) expect(showNews).toHaveBeenCalledWith(TRIP_CHANGED, request);
});

it('opens the trip when nothing is left of its change, because the traveller has removed the car again and not saved that', async () => {
  const airline = setUp();
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const request = { recordLocator: await airline.copyTrip('AHEADX', 'Walker'), lastName: 'Walker' };
  const [bookings, cars] = [TestBed.inject(BookingDataService), TestBed.inject(TravelCommerceService)];
  await firstValueFrom(bookings.retrieveBooking(request));
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers;
  const car = (offer!.budgetAvailability ?? offer!.avisAvailability)!;
  await firstValueFrom(cars.addCarToCart(car));
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(bookings.getBookingFromState());
  await firstValueFrom(cars.removeCarFromCart(car));
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/modify/payment');
  const showNews = vi.spyOn(TestBed.inject(OutdatedTrip), 'showNews').mockResolvedValue(true);
  await open();
  await vi.waitFor(() => expect(showNews).toHaveBeenCalledExactlyOnceWith('', request));
});

it('leads to a half-paid trip, where the rest can be paid, when the session ends', async () => {
  setUp();
  await sellTrip();
  const { componentInstance: page } = await open();
  await vi.waitFor(() => expect(page.load.state()).toBe('ready'));
  const leave = vi.spyOn(TestBed.inject(FreeCommit), 'leave').mockResolvedValue(true);
  const trip = aBooking({ recordLocator: 'HALF01' });
  TestBed.inject(StoreService).bookingCommittedSubject.next(true);
  page.payment.takeOver(trip);
  TestBed.inject(SessionLife).end(SessionEnd.TimeOver);
  expect(leave).toHaveBeenCalledExactlyOnceWith(trip);
});
