/*
 * Drives the wifi payment page against a simulated airline, from typing a card to the address the
 * router ends on. The shared start function signs a traveller in, takes the trip on board, puts
 * the wifi in the cart, enters the page and fills in the form, but leaves the card unapplied. The
 * tests then cause trouble in named operations and judge the result by the calls that reached the
 * airline, the text on the page, the notifications and the router. Each test leaves the page
 * itself, because leaving is what releases the trip.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { lastValueFrom, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { fillIn } from '../../../testing/fill-in';
import { knowTheWorld, takeOnBoard } from '../../../testing/on-board';
import { enterPage, leavePage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { MobileOnboardExperienceRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { PaymentService } from '../../payment/purchase/payment-service';
import { PaymentSubmission } from '../../payment/submission/payment-submission';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { WifiService } from '../access/wifi-service';
import { OnboardNetworkService } from '../portal/onboard-network-service';
import type { OnboardFlightInfo } from '../portal/portal-records';
import { OnboardPaymentPage } from './onboard-payment-page';

/**
 * The order of the steps matters. The testing module has to be configured before the first service
 * is injected, and the wifi has to be in the cart before the page is created, because the page
 * pays for whatever the cart holds. The defaults give a trip on which only the wifi is owed; the
 * test about the unpaid trip passes another traveller and record locator.
 */
async function start(traveller = 'grace', recordLocator = 'FLYING') {
  // The previous test left in the middle of a payment, and may have saved that since.
  sessionStorage.clear();
  const airline = new TestAirline();
  Object.assign(airline.environment.viasatConfig, { pollingDelayMilliseconds: 400 });
  // The wildcard route accepts any address without a real page behind it, so tests can check where
  // the router went. The notification service is a set of mocks, whose calls are the only trace of
  // a message here.
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([{ path: '**', children: [] }]),
      provideIonicAngular({ animated: false }),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: vi.fn(), showSticky: vi.fn(), dismiss: vi.fn() } },
    ],
  });
  knowTheWorld();
  await signIn(airline, `${traveller}@tavro.example`);
  await takeOnBoard(airline, recordLocator);
  const wifi = TestBed.inject(WifiService);
  await lastValueFrom(wifi.setInitialWifiState());
  await lastValueFrom(wifi.sellWifi());
  const fixture = TestBed.createComponent(OnboardPaymentPage);
  await enterPage(fixture);
  const element = fixture.nativeElement as HTMLElement;
  // Entering the page starts an asynchronous load, so the pay button has to appear before anything
  // is typed.
  await vi.waitFor(() => expect(element.textContent).toContain('Pay & Connect Now'));
  const form = fillIn(fixture);
  const typed = { 'Name on Card': 'Grace Whitfield', 'Card Number': '4111 1111 1111 1111', 'Expiration Date': '12/40', 'CVV Code': '123' };
  const address = { 'Address Line 1': '12 Pier Road', City: 'Denver', 'ZIP Code': '80201' };
  for (const [label, text] of Object.entries({ ...typed, ...address })) await form.type(label, text);
  const state = element.querySelector<HTMLSelectElement>('select[autocomplete=address-level1]')!;
  state.value = 'CO';
  // Setting the value from code fires no event, so without this one Angular would not notice the
  // chosen state.
  state.dispatchEvent(new Event('change'));
  return { airline, wifi, fixture, element, form };
}

it('pays with the card that was applied, and with none that is no longer on the page', async () => {
  const { airline, fixture, element, form } = await start();
  // Typed, but not applied yet.
  await form.press('Pay & Connect Now');
  await form.press('Apply Payment Method');
  expect(element.textContent).toContain('****1111');
  // Opened again, but not applied again.
  element.querySelector<HTMLElement>('[alt="Payment Method"]')!.click();
  await fixture.whenStable();
  await form.press('Close');
  expect(element.textContent).not.toContain('****1111');
  await form.press('Pay & Connect Now');
  // The button was pressed twice by now, once before a card was applied and once after opening the
  // drawer again had cleared it. Neither press may reach the airline.
  expect(await airline.calls('addPayments')).toEqual([]);
  await form.press('Apply Payment Method');
  await form.press('Pay & Connect Now');
  await vi.waitFor(async () => expect(await airline.calls('addPayments')).toHaveLength(1));
  await leavePage(fixture);
});

it('keeps the typed security code when the member’s cards are read again', async () => {
  const { fixture, element } = await start();
  const store = TestBed.inject(StoreService);
  const card = { storedPaymentKey: 'visa', accountNumber: 'XXXXXXXXXXXX1111', paymentMethodCode: 'VI', expiration: '2099-08-31' };
  const readCards = async () => {
    // The spread makes a new object with the same contents, as a fresh answer from the airline
    // would be. A form that compared cards by identity would take it for another card and drop the
    // code.
    store.personSubject.next({ personKey: 'grace', storedPayments: [{ ...card }] });
    await fixture.whenStable();
  };
  store.selectedStoredPayment.next(card);
  await readCards();
  const code = element.querySelector<HTMLInputElement>('#cvvInputV2')!;
  code.value = '123';
  // The form only learns of the typed code through this event.
  code.dispatchEvent(new Event('input'));
  await readCards();
  expect(code.value).toBe('123');
  await leavePage(fixture);
});

it('charges nobody who is no longer in the aircraft’s network, or leaves the page before that is known', async () => {
  const { airline, fixture, form } = await start();
  const tell = vi.mocked(TestBed.inject(NotificationService).showNotification);
  const paid = () => airline.calls('addPayments');
  const text = "You aren't connected to the aircraft's WiFi. Nothing was charged.";
  await form.press('Apply Payment Method');
  // The page looks for the flight before it hands anything to the submission, so this failure has
  // to end in one message and no payment.
  await airline.trouble({ operation: 'v1/flight', status: 503, times: 2 });
  await form.press('Pay & Connect Now');
  await vi.waitFor(() => expect(tell).toHaveBeenCalledExactlyOnceWith(text, expect.anything()));
  expect(await paid()).toEqual([]);

  // A subject holds the answer back until the test wants it. Waiting for it to be observed makes
  // sure that the page is really in the middle of the check when the traveller leaves.
  const answer = new Subject<OnboardFlightInfo>();
  vi.spyOn(TestBed.inject(OnboardNetworkService), 'findFlightAgain').mockReturnValue(answer);
  await form.press('Pay & Connect Now');
  await vi.waitFor(() => expect(answer.observed).toBe(true));
  await leavePage(fixture);
  // Even an empty object counts as a flight, because the page only tests for a missing one. So it
  // is the leaving alone that keeps the phase idle here.
  answer.next({} as OnboardFlightInfo);
  answer.complete();
  expect([TestBed.inject(PaymentSubmission).phase(), await paid()]).toEqual(['idle', []]);
});

it('shows what has been charged and what is left when the airline has taken only half of the price', async () => {
  const { fixture, element } = await start();
  const [store, payment] = [TestBed.inject(StoreService), TestBed.inject(PaymentService)];
  // The wifi costs $8.00, so half is $4.00. The charges then read 8.00 for the wifi and -4.00 as
  // paid, which leaves 4.00. The booking is rebuilt from its parts, so the object in the store
  // isn't changed in place.
  const { breakdown, payments, ...booking } = store.snapshot().booking!;
  const half = breakdown!.balanceDue / 2;
  const charged = [...(payments ?? []), { paymentKey: 'half', code: 'VI', amounts: { amount: half } }];
  const halfPaid = { ...booking, breakdown: { ...breakdown, balanceDue: half }, payments: charged };
  store.bookingSubject.next(halfPaid);
  payment.takeOver(halfPaid);
  await fixture.whenStable();
  expect(shownText(element.querySelector('shared-payment-summary')!)).toMatch(/WiFi \$8.00 Paid -\$4.00 .* Total Due \$4.00$/);
  await leavePage(fixture);
});

it('shows what is still owed for the trip, because it is paid together with the wifi', async () => {
  const { fixture, element } = await start('nora', 'ONHOLD');
  // The last line is called Total Due and not WiFi, because the wifi is no longer the only charge.
  // The pattern leaves the fare open and only asks for three digits and the cents.
  expect(shownText(element.querySelector('shared-payment-summary')!)).toMatch(
    /WiFi \$8.00 Not Paid Yet \$\d{3}\.\d\d Total Due \$\d{3}\.\d\d$/,
  );
  await leavePage(fixture);
});

it('sends a traveller who wants to pay with another card than in a refused try back to the wifi, because My Trips is closed', async () => {
  const { airline, fixture, form } = await start();
  // The page is created directly and not by the router, whose address would otherwise still be the
  // root.
  await TestBed.inject(Router).navigateByUrl(MobileOnboardExperienceRoutes.Payment);
  const { showNotification } = TestBed.inject(NotificationService);
  await airline.trouble({ operation: 'commitBookingV2', code: 'B37' });
  await form.press('Apply Payment Method');
  await form.press('Pay & Connect Now');
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  await form.type('Card Number', '5555 5555 5555 4444');
  // A refused payment takes back the applied card and forgets the security codes, so the code has
  // to be typed and the card applied once more.
  await form.type('CVV Code', '123');
  await form.press('Apply Payment Method');
  await form.press('Pay & Connect Now');
  // These are the last digits of the first card, which was refused, and not of the one just typed.
  const words = 'choose the card ending in 1111 again, or go back and choose the wifi again.';
  await vi.waitFor(() => expect(showNotification).toHaveBeenLastCalledWith(expect.stringContaining(words), expect.anything()));
  await leavePage(fixture);
});

/** Pays without learning the outcome. */
async function payInTheDark({ airline, element, form }: Awaited<ReturnType<typeof start>>) {
  // One question every 20 ms for 2400 ms makes about 120 at most, so the 1000 failures below
  // outlast the polling and the outcome stays unknown until a test ends the trouble.
  const settings = { maxPollDurationMilliseconds: 2400, startPollDelayMilliseconds: 0, pollIntervalMilliseconds: 20 };
  airline.environment.kvqConfig.bookingCommitPollSettings = settings;
  await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
  await airline.trouble({ operation: 'bookingFromState', status: 503 });
  await form.press('Apply Payment Method');
  await form.press('Pay & Connect Now');
  await vi.waitFor(() => expect(element.textContent).toContain("Please don't pay again"));
}

it('lets go of the trip once the airline reports the outcome of its payment, even if the traveller has left', async () => {
  const started = await start();
  await payInTheDark(started);
  const store = TestBed.inject(StoreService);
  await started.airline.endTrouble();
  // The end of the trouble alone releases nothing. The page only starts the background question,
  // which lets go of the trip, when it is left while the outcome is unknown.
  expect(store.snapshot().booking).not.toBeNull();
  await TestBed.inject(Router).navigateByUrl(MobileOnboardExperienceRoutes.Base);
  await leavePage(started.fixture);
  await vi.waitFor(() => expect(store.snapshot().booking).toBeNull());
  expect(await started.airline.calls('addPayments')).toHaveLength(1);
});

it('finds out how an earlier payment went before anybody can pay again, even if the traveller has left', async () => {
  const started = await start();
  const { airline, wifi, fixture } = started;
  await payInTheDark(started);
  const router = TestBed.inject(Router);
  await router.navigateByUrl(MobileOnboardExperienceRoutes.Base);
  await leavePage(fixture);
  await airline.endTrouble();

  await lastValueFrom(wifi.sellWifi());
  // The new visit stops the background question and asks for itself, which leads to the
  // confirmation instead of a second form.
  await enterPage(fixture);
  await vi.waitFor(() => expect(router.url).toBe(MobileOnboardExperienceRoutes.Success));
  // One sale from the start and one payment in the dark. Selling the wifi again and coming back
  // added nothing at the airline.
  expect([await airline.calls('addSsrs'), await airline.calls('addPayments')].map(({ length }) => length)).toEqual([1, 1]);
  await leavePage(fixture);
});

it('keeps trying to open while the outcome of the last payment is unknown, and then opens the page that confirms it', async () => {
  const started = await start();
  const { airline, fixture } = started;
  const router = TestBed.inject(Router);
  // The page recognises its own open payment by this address, so the router has to be there before
  // the payment begins.
  await router.navigateByUrl(MobileOnboardExperienceRoutes.Payment);
  await payInTheDark(started);
  await leavePage(fixture);
  // The payment has already made such calls, so only a higher number shows that the new visit is
  // asking too.
  const before = (await airline.calls('bookingFromState')).length;
  await airline.trouble({ operation: 'bookingFromState', status: 503, times: 1000 });
  await enterPage(fixture);
  await vi.waitFor(async () => expect((await airline.calls('bookingFromState')).length).toBeGreaterThan(before));
  await airline.endTrouble();
  await vi.waitFor(() => expect(router.url).toBe(MobileOnboardExperienceRoutes.Success));
  expect(await airline.calls('addPayments')).toHaveLength(1);
  await leavePage(fixture);
});

it('says that the wifi is paid for if the aircraft stops answering, and connects later without another payment', async () => {
  const { airline, fixture, element, form } = await start();
  // The grants fail, and after that there is no answer about the flight either.
  await airline.trouble({ operation: 'guestWifiAccess', status: 503, times: 3 });
  // The first request is let through, because the page checks the flight before it pays. Those
  // after it fail, including the one that asks whether the aircraft still answers once access
  // wasn't granted.
  await airline.trouble({ operation: 'v1/flight', status: 503, times: 1000, after: 1 });
  await form.press('Apply Payment Method');
  await form.press('Pay & Connect Now');
  await vi.waitFor(() => expect(element.textContent).toContain('You have paid, but you aren’t connected yet'));
  await airline.endTrouble();
  await form.press('Connect Now');
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(MobileOnboardExperienceRoutes.Success));
  expect(await airline.calls('addPayments')).toHaveLength(1);
  await leavePage(fixture);
});

it('leads back to the start page if the connection takes longer than half a minute, and goes on connecting there', async () => {
  const { airline, wifi, fixture, form } = await start();
  await airline.trouble({ operation: 'guestWifiAccess', late: 10_000 });
  await form.press('Apply Payment Method');
  // RxJS waits with these.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  // The subject is taken out and not its value, so each call of the state function reads the
  // current one.
  const [router, { commitUnderWay }] = [TestBed.inject(Router), TestBed.inject(StoreService)];
  const state = () => [router.url, commitUnderWay.value, wifi.isGranting()];
  // Not awaited yet, because the state in the middle of connecting is checked first. The timers
  // are faked before this press, so the page's time limit runs on the fake clock.
  const pressed = form.press('Pay & Connect Now');
  await vi.waitFor(() => expect(state()).toEqual(['/', true, true]));
  // The requests before this one have short limits, which would pass as well.
  await vi.waitFor(async () => expect(await airline.calls('guestWifiAccess')).toHaveLength(1));
  await vi.advanceTimersByTimeAsync(30_000);
  // After 30,000 ms the page gives up waiting, which ends the commit and opens the start page. The
  // last value is still true, because the request for access goes on without the page.
  await vi.waitFor(() => expect(state()).toEqual([MobileOnboardExperienceRoutes.Base, false, true]));
  vi.useRealTimers();
  await pressed;
  await leavePage(fixture);
});
