/*
 * Plays whole cancellations against a simulated airline and checks what the summary page shows,
 * sends and opens next. The helper `open` builds the starting point step by step: a copied or
 * freshly booked trip, the airline's clock, a canceled car, a promo code, removed flights, and
 * only then the page. Each test reads prices from the rendered text, or presses a button and looks
 * at the airline's recorded calls, the notifications or the navigation. Booking, car, promo code
 * and page share one `TestBed`, so they work on the same session, and the order of the steps in
 * `open` matters.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { provideIonicAngular } from '@ionic/angular/provide';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { commitTrip, pollQuickly } from '../../../testing/commit-trip';
import { fillIn } from '../../../testing/fill-in';
import { nameGuests } from '../../../testing/name-guests';
import { offerRefund } from '../../../testing/offer-refund';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { sellTrip } from '../../../testing/sell-trip';
import { textWithPrices } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingService } from '../../core/booking/booking-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import { changeMemo, PendingCommit } from '../../core/booking/pending-commit';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { SpoilageDataService } from '../../core/booking/spoilage/spoilage-data-service';
import { addAmounts } from '../../core/model/money/amounts';
import { MobileCancelRoutes, MobileModifyRoutes } from '../../core/navigation/routes';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { PaymentService } from '../../payment/purchase/payment-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CancelCarService } from '../../travel-commerce/cars/cancel-car-service';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { CancelSummaryPage } from './cancel-summary-page';

/**
 * In milliseconds, while `DAY` below counts minutes. `DAY - 4` is therefore 1436 minutes, and
 * `(DAY + 4) * MINUTE` is 86,640,000 milliseconds.
 */
const MINUTE = 60_000;
const DAY = 24 * 60;

/** Books a trip for guests with this last name. With "Short", only half of it is paid. */
async function bookTrip(lastName: string) {
  // The trip has to be in the session before guests can be named, and the guests are named before
  // the commit. The record locator is read last, from the committed booking.
  await sellTrip();
  await nameGuests(lastName);
  await commitTrip();
  return TestBed.inject(StoreService).snapshot().booking!.recordLocator!;
}

/** Adds a rental car to the trip in the session. */
async function rentCar() {
  const cars = TestBed.inject(TravelCommerceService);
  // `firstValueFrom` subscribes at once, so the offers that `initialize` brings can't be missed.
  // Awaiting it here would block, because nothing has asked for them yet.
  const offers = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers;
  // An offer may lack one of the two availabilities, so the first one that exists is taken. If
  // both are missing, the test fails here.
  await firstValueFrom(cars.addCarToCart((offer!.budgetAvailability ?? offer!.avisAvailability)!));
  await firstValueFrom(cars.syncTravelCommerceOrder());
  await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  await commitTrip();
  await firstValueFrom(cars.clearOrderData());
}

/** Opens the summary for a trip that is being cancelled: a copy of a demo trip, or one that was booked so many minutes ago. */
async function open(
  copy: string | null,
  {
    hasCar = false,
    isSent = false,
    removesFlights = false,
    kept = 0,
    promoCode = '',
    isSummaryMissing = false,
    lastName = 'Walker',
    minutesAgo = 0,
    shareGivenBack = 1,
  } = {},
) {
  const airline = new TestAirline();
  pollQuickly(airline);
  const navigateBack = vi.fn(() => Promise.resolve(true));
  const showNotification = vi.fn<NotificationService['showNotification']>();
  // The real navigation, analytics and notifications are replaced. `NavController` only knows
  // `navigateBack`, which is the one call that the tests count.
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular({ animated: false }),
      { provide: NavController, useValue: { navigateBack } },
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification, dismiss: () => undefined } },
    ],
  });
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  // Without a copy, the trip is booked now, at the airline's present time. That gives the tests
  // with `minutesAgo` an exact booking time to count from.
  const recordLocator = copy ? await airline.copyTrip(copy, lastName) : await bookTrip(lastName);
  if (minutesAgo) {
    // Ages the trip by moving the airline's clock forward after the booking. With 1436 minutes,
    // the trip is still four minutes short of a full day old. The token dates from before the
    // jump, so a new one is fetched.
    await airline.setClock(Date.now() + minutesAgo * MINUTE);
    await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  }
  // A function, because the car below needs a new session, which must load the trip again.
  const takeUp = () => firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName }));
  await takeUp();
  if (hasCar) {
    await rentCar();
    // The next session has no order with the car.
    await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
    await takeUp();
    // Canceled before the page opens, so that the page finds the car in the original booking but
    // no longer in the current one.
    await firstValueFrom(TestBed.inject(CancelCarService).cancelTravelCommerceCar(recordLocator));
  }
  if (promoCode) {
    // The code is committed as part of the trip before any flight is removed, so the page meets it
    // as something already bought.
    await firstValueFrom(TestBed.inject(PromoCodeService).addPromoToBooking(promoCode, false));
    await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([]));
  }
  if (isSummaryMissing) await airline.trouble({ operation: `payment-summaries/${recordLocator}`, status: 503 });
  // The page is created by hand further down, but it reads the router's address for its way out,
  // so the address must already be that of the cancellation.
  await TestBed.inject(Router).navigateByUrl(`${MobileCancelRoutes.NewFlights}/${recordLocator}`);
  // The keys are noted before anything is deleted. `kept` counts from the start of the list: with
  // two flights and `kept = 1`, the first stays and the second goes. With 0, all go.
  const { booking } = TestBed.inject(StoreService).snapshot();
  const keys = booking!.journeys.map(({ journeyKey }) => journeyKey);
  if (removesFlights) await firstValueFrom(TestBed.inject(BookingService).deleteJourneys(keys.slice(kept)));
  if (shareGivenBack < 1) {
    // Every flight gets the same share. Anything below 1, such as 0.6, makes the page treat the
    // refund as partial. The spy must be in place before the page is created, because the page
    // reads the shares while it loads.
    const shares = Object.fromEntries(keys.map((key) => [key, shareGivenBack]));
    vi.spyOn(TestBed.inject(SpoilageDataService), 'getSpoilageForBooking').mockReturnValue(of(shares));
  }
  // Imitates a reload in the middle of a cancellation by leaving a note of a commit that was sent.
  // It must exist before the page loads, because the page looks for it when no flight is missing.
  if (isSent) TestBed.inject(PendingCommit).keep(`commit:token:${Date.now()}`, {}, changeMemo('cancellation', booking!, 'Not canceled.'));
  const fixture = TestBed.createComponent(CancelSummaryPage);
  fixture.componentRef.setInput('recordLocator', recordLocator);
  await enterPage(fixture);
  // Entering the page only starts the loading. Tests that read the text at once rely on this wait.
  await vi.waitFor(() => expect((fixture.nativeElement as HTMLElement).textContent).toContain('What you cancel'));
  return { airline, fixture, navigateBack, showNotification };
}

// No flight is removed in either case, so the page finds as many flights as before. Only the note
// of a sent commit decides whether it leads back.
it.each([
  ['back to the selection of flights if none was removed', false, 1],
  ['nowhere if a reload has cut off the cancellation, because its outcome opens the next page', true, 0],
])('leads %s', async (_, isSent, times) => {
  const { fixture, navigateBack } = await open('AHEADX', { isSent });
  expect(navigateBack).toHaveBeenCalledTimes(times);
  await leavePage(fixture);
});

it('lists what the airline keeps of a No Flex fare apart from the taxes, so that the parts add up', async () => {
  const { fixture } = await open('NOFLEX', { removesFlights: true });
  const text = textWithPrices(fixture.nativeElement as HTMLElement);
  // Reads each price with its sign, so "- $12.50" becomes -12.5. The first is the amount given
  // back, and all others are parts.
  const [given, ...parts] = [...text.matchAll(/([-+]?) ?\$([\d.]+)/g)].map(([, sign, dollars]) => Number(`${sign}${dollars}`));
  expect(given).toBeGreaterThan(0);
  // Parts are changes of the price, so their sign is opposite to the amount given back: parts of
  // -120 and +60 belong to 60 given back.
  expect(addAmounts(...parts)).toBe(-given!);
  // The airline keeps half of the price.
  expect(text).toContain(`Given Back + $${given!.toFixed(2)}`);
  expect(text).toMatch(/Taxes and Carrier Fees Of All Guests - /);
  await leavePage(fixture);
});

// The circumstances are spread over the same call. `kept: 1` leaves one flight in the trip,
// without which the page wouldn't explain the credit line by line.
it.each([
  ['', {}],
  [' and its rental car', { hasCar: true }],
  [' of which the airline keeps a part', { shareGivenBack: 0.6 }],
  [' bought with a promo code', { promoCode: 'SKY20' }],
  [' bought with a promo code, without the airline’s summary', { promoCode: 'SKY20', isSummaryMissing: true }],
])('explains the credit for one No Flex flight%s, with parts that add up', async (_, circumstances) => {
  const { fixture } = await open('NOFLEX', { removesFlights: true, kept: 1, ...circumstances });
  const page = fixture.nativeElement as HTMLElement;
  const text = textWithPrices(page.querySelector('app-overview')!);
  // Separates the lines from their total. If the wording doesn't match, `total` is undefined and
  // becomes `NaN`, so the next check fails instead of passing with no parts.
  const [, parts = '', total] = /back (.*) Total Credit \$([\d.]+)/.exec(text) ?? [];
  const amounts = [...parts.matchAll(/(-?)\$([\d.]+)/g)].map(([, sign, dollars]) => Number(`${sign}${dollars}`));
  expect(Number(total)).toBeGreaterThan(0);
  expect(addAmounts(...amounts)).toBe(Number(total));
  const canceled = textWithPrices(page.querySelector('[aria-label="What you cancel"]')!);
  // Tests for the key, not its value: only the case with a partial refund names `shareGivenBack`,
  // and there the single prices must be hidden.
  expect(canceled.includes('$'), 'the prices of the single parts').toBe(!('shareGivenBack' in circumstances));
  await leavePage(fixture);
});

// The last name "Short" leaves half of the price unpaid. The taxes are what remains after all
// other parts, so a debt without a line of its own would turn up there with a plus.
it('shows what was still owed as a part of its own, and not as a fee', async () => {
  const { fixture } = await open(null, { removesFlights: true, lastName: 'Short' });
  const text = textWithPrices(fixture.nativeElement as HTMLElement);
  const owed = TestBed.inject(PaymentService).owedBefore().toFixed(2);
  expect(text).toContain(`Not paid yet The Part That You Still Owed + $${owed}`);
  expect(text).not.toMatch(/Taxes and Carrier Fees Of All Guests \+/);
  await leavePage(fixture);
});

it('first shows the credit that the airline now gives instead of the refund, and cancels at the next press', async () => {
  const { airline, fixture, showNotification } = await open(null, { removesFlights: true, minutesAgo: DAY - 4 });
  const { press } = fillIn(fixture);
  const given = () => textWithPrices((fixture.nativeElement as HTMLElement).querySelector('app-given-back')!);
  expect(given()).toMatch(/^Refund/);
  // Counted from the real time, not from the earlier jump: the trip goes from 1436 to 1444 minutes
  // old and so passes 24 hours while the page is open.
  await airline.setClock(Date.now() + (DAY + 4) * MINUTE);
  await press('Refund Original Payment');
  await vi.waitFor(() => expect(given()).toMatch(/^Flight credit/));
  expect(showNotification.mock.lastCall?.[0]).toContain('What you get back has changed.');
  // The first press may only update the page. No refund has been requested yet, although the
  // button was pressed.
  expect(await airline.calls('addRefunds')).toEqual([]);
  await press('Get Flight Credit');
  await vi.waitFor(() => expect(showNotification.mock.lastCall?.[0]).toContain('successfully canceled'));
});

it('takes back the promised refund if the airline no longer says what it gives back, and cancels at the next press', async () => {
  const { airline, fixture, showNotification } = await open(null, { removesFlights: true, minutesAgo: DAY - 4 });
  const { press } = fillIn(fixture);
  // Searched for in the whole page, including the button, because no part of it may still promise
  // a refund.
  const promise = /Refund/;
  const page = fixture.nativeElement as HTMLElement;
  expect(page.textContent).toMatch(promise);
  await airline.setClock(Date.now() + (DAY + 4) * MINUTE);
  await airline.trouble({ operation: 'previewRefunds', status: 503, times: 4 });
  await press('Refund Original Payment');
  await vi.waitFor(() => expect(showNotification.mock.lastCall?.[0]).toContain("We couldn't check what you get back."));
  expect(page.textContent).not.toMatch(promise);
  expect(await airline.calls('addRefunds')).toEqual([]);
  await press('Cancel Now');
  await vi.waitFor(() => expect(showNotification.mock.lastCall?.[0]).toContain('successfully canceled'));
});

it('cancels nothing if the airline has offered a refund while the traveller was reading, but shows the choices', async () => {
  const { airline, fixture } = await open('AHEADX', { removesFlights: true });
  offerRefund();
  // Answers as if the news had been shown, so the test needs no dialog.
  const showNews = vi.spyOn(TestBed.inject(OutdatedTrip), 'showNews').mockResolvedValue(true);
  await fillIn(fixture).press('Get Flight Credit');
  await vi.waitFor(() => expect(showNews).toHaveBeenCalledExactlyOnceWith(TRIP_CHANGED, expect.anything()));
  // Lets pending work finish, so that a commit sent late would still be seen by the next check.
  await fixture.whenStable();
  expect(await airline.calls('commitBookingV2')).toEqual([]);
  await leavePage(fixture);
});

// `ONHOLD` with one flight kept leaves something to pay, so both cases start from the same button.
// Only the offer made after the page was opened differs.
it.each([
  ['asks for the payment of a cancellation that costs money', false],
  ['asks for no money if the airline has offered a refund while the traveller was reading, but shows the choices', true],
])('%s', async (_, isOffered) => {
  const { fixture } = await open('ONHOLD', { removesFlights: true, kept: 1 });
  if (isOffered) offerRefund();
  const showNews = vi.spyOn(TestBed.inject(OutdatedTrip), 'showNews').mockResolvedValue(true);
  // Set up after `open`, so navigation during the preparation isn't counted.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate');
  await fillIn(fixture).press('Continue To Payment');
  // Checks both counts together: the traveller gets either the news or the payment page, never
  // both.
  await vi.waitFor(() => expect([showNews.mock.calls.length, navigate.mock.calls.length]).toEqual(isOffered ? [1, 0] : [0, 1]));
  if (!isOffered) expect(navigate.mock.lastCall![0]).toEqual([MobileModifyRoutes.Payment]);
  await fixture.whenStable();
  await leavePage(fixture);
});
