import type { Provider } from '@angular/core';
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom, of, Subject, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aJourney } from '../../../testing/bookings';
import { aCard, aHotel, findHotels } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { TestFlags } from '../../../testing/test-flags';
import { PersonService } from '../../core/account/person-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { leaveCommitsTo } from '../../core/booking/last-sent-commit';
import { OutdatedTrip } from '../../core/booking/outdated-trip';
import type { PaymentInput } from '../../core/booking/payment-documents';
import { PendingCommit } from '../../core/booking/pending-commit';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import type { ExtraState } from '../../core/booking/purchase-record';
import { NOTHING_OPEN } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { Journey } from '../../core/model/booking/booking';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { SsrCode } from '../../core/model/booking/ssr-codes';
import { FeatureFlag } from '../../core/model/feature-flag';
import { ApplePayCardType } from '../../core/model/forms/card-types';
import { addAmounts } from '../../core/model/money/amounts';
import { PaymentType } from '../../core/model/payment/payment-type';
import { amountsDue } from '../../core/model/payment/uncharged-payments';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { getAvailableSsrs } from '../../core/requests/ssr-availability';
import { SsrService } from '../../core/requests/ssr-service';
import { NavLoginService } from '../../core/session/nav-login-service';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { PlatformService } from '../../platform/device/platform-service';
import { ErrorService } from '../../platform/errors/error-service';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { CatalogueMessages } from '../../platform/notifications/catalogue-messages';
import type { ToastReference } from '../../platform/notifications/notification-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { ExpediaService } from '../../travel-commerce/hotels/expedia-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { InternationalConsentService } from '../consent/international-consent-service';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import { BookingPayment } from './booking-payment';
import {
  AMOUNT_MISMATCH,
  CARD_NOT_SAVED,
  DO_NOT_PAY_AGAIN,
  LATER_UNPAID,
  PREMIUM_CHANGED,
  REWARDS_CHANGED,
  roomUncheckedWords,
  TRY_AGAIN,
  halfPaidWords,
} from './failure-words';
import type { Outcome, PaymentHandler } from './payment-handler';
import { PaymentSubmission } from './payment-submission';

const NO_ROOM = 'Your flight is booked, but not the hotel that you chose with it. Nothing was charged for it.';

/** A member with cards, points and flight credits. */
const MAYA = 'maya@tavro.example';
/** A member with enough points for a whole trip. */
const GRACE = 'grace@tavro.example';

const card = (number?: string, save = false): PaymentMeans => ({ by: 'card', info: aCard(number), save });

const inApplePay = (name: string): PaymentMeans => ({
  by: 'applePay',
  info: {
    token: 'T',
    paymentMethodCode: ApplePayCardType.AppleVisa,
    card: name,
    name: { first: 'A', last: 'K' },
    address: aCard().address!,
  },
});
const applePay = inApplePay('Visa 1111');

const handlerOf = (means: PaymentMeans) => ({
  showMissing: () => false,
  authorise: vi.fn(() => of(means)),
  finish: vi.fn<NonNullable<PaymentHandler['finish']>>(),
});

/** Adds a checked bag for the first guest to the session's booking. */
async function addBag() {
  const ssrs = TestBed.inject(SsrService);
  const { passengers } = TestBed.inject(StoreService).snapshot().booking!;
  const offers = await firstValueFrom(ssrs.getSsrAvailability({ passengerKeys: [passengers[0]!.value.passengerKey] }));
  const [bag] = getAvailableSsrs(offers.data!.ssrAvailability, { ssrCodes: [SsrCode.CheckedBag1] });
  await firstValueFrom(ssrs.addSsrs([{ ssrKey: bag!.passengersAvailability[0]!.value.ssrKey, count: 1 }]));
}

/** A new trip for two on the payment page. `patience` is how long to wait for a commit, in milliseconds. */
async function start({ lastName = 'Kline', patience = 3000, member = '', providers = [] as Provider[] } = {}) {
  const airline = new TestAirline();
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: patience,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const pushTag = vi.fn();
  const told: string[] = [];
  const show = (words: string) => Promise.resolve({ toastId: told.push(words) });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags({ [FeatureFlag.HotelsMain]: true }).provider,
      { provide: PlatformService, useValue: { isMobile: () => true } },
      { provide: GoogleAnalyticsService, useValue: { pushTag } },
      { provide: NotificationService, useValue: { showSticky: show, showNotification: show, dismiss: () => undefined } },
      providers,
    ],
  });
  // The shell shows these errors with the catalogue's text.
  TestBed.inject(ErrorService).error$.subscribe(({ message }) => told.push(message));
  const store = TestBed.inject(StoreService);
  if (member) {
    await signIn(airline, member);
    await firstValueFrom(TestBed.inject(PersonService).getPerson());
  }
  await sellTrip();
  if (member) await firstValueFrom(TestBed.inject(NavLoginService).navLogin(store.snapshot().token!));
  await nameGuests(lastName);
  const payments = TestBed.inject(PaymentService);
  const submission = TestBed.inject(PaymentSubmission);
  const outcomes: Outcome[] = [];
  submission.outcome$.subscribe((outcome) => outcomes.push(outcome));

  /** Presses Pay once on the open page and waits for the outcome. */
  const press = async (means = card()) => {
    const outcome = firstValueFrom(submission.outcome$);
    submission.press(handlerOf(means));
    return outcome;
  };
  /** Opens the page, which reads the trip again after a commit, and presses Pay. */
  const pay = async (means = card()) => {
    await firstValueFrom(payments.initialize());
    submission.enter();
    return press(means);
  };
  const count = async (operation: string) => (await airline.calls(operation)).length;
  /** What the airline has charged for the trip, and keeps. */
  const taken = async () => {
    const bookings = TestBed.inject(BookingDataService);
    const { data: session } = await firstValueFrom(bookings.getBookingFromState());
    const recordLocator = session?.booking?.recordLocator;
    if (!recordLocator) return 0;
    const { data } = await firstValueFrom(bookings.getBooking({ recordLocator, lastName }));
    return Math.round(data!.booking!.payments!.reduce((sum, { amounts }) => sum + amounts!.amount! * 100, 0)) / 100;
  };
  await firstValueFrom(payments.initialize());
  return { airline, store, payments, submission, outcomes, told, pushTag, press, pay, count, taken, said: payments.totalDue() };
}

it('charges the typed card what the page showed, and tells the handler once', async () => {
  const { store, submission, told, count, taken, said } = await start();
  const handler = handlerOf(card());
  const end = firstValueFrom(submission.outcome$);
  submission.press(handler);
  const outcome = await end;
  expect(outcome).toMatchObject({ is: 'booked', recordLocator: store.snapshot().booking!.recordLocator });
  expect(submission.phase()).toBe('booked');
  expect([store.commitUnderWay.value, told]).toEqual([false, []]);
  expect(handler.finish).toHaveBeenCalledExactlyOnceWith(outcome);
  expect([await taken(), await count('addPayments')]).toEqual([said, 1]);
});

it.each([
  ['part', MAYA, 1234, 45.1, card()],
  ['all', GRACE, Infinity, 0, { by: 'nothing' } satisfies PaymentMeans],
])('pays %s of the price with points and flight credits, and updates their balances', async (_, member, points, credits, means) => {
  const { airline, payments, pay, taken, said } = await start({ member });
  const { pointBalance } = payments;
  const before = pointBalance();
  payments.updatePointsAndTotal(points);
  payments.updateFlightCreditsAndTotal(credits);
  const [given, left] = [payments.appliedPoints(), payments.totalDue()];
  expect((await pay(means)).is).toBe('booked');
  expect(await taken()).toBe(said);
  const [sent] = await airline.calls('addPayments');
  const list = (sent!.body as { variables: { input: { payments: PaymentInput[] } } }).variables.input.payments;
  const amount = (code: string) => list.find((each) => each.paymentMethodCode === code)?.amount ?? 0;
  expect([amount('LY'), amount('CF'), amount('VI')]).toEqual([given / 100, credits, left]);
  await vi.waitFor(() => expect(pointBalance()).toBe(before - given));
});

it.each([
  ['a card', card()],
  ['a wallet', applePay],
])('pays once with %s however often the traveller presses Pay, and a later press confirms the trip', async (_, means) => {
  const { submission, outcomes, count } = await start();
  const end = firstValueFrom(submission.outcome$);
  for (let i = 0; i < 3; i++) submission.press(handlerOf(means));
  await end;
  submission.press(handlerOf(means));
  submission.resetProcessing();
  submission.press(handlerOf(means));
  expect(outcomes.map(({ is }) => is)).toEqual(['booked', 'booked']);
  expect([await count('addPayments'), await count('commitBookingV2')]).toEqual([1, 1]);
});

it.each<[string, () => unknown, string[]]>([
  [
    'the page shows a refund that has changed',
    () => vi.spyOn(TestBed.inject(PaymentService), 'confirmRefunds').mockReturnValueOnce(of(false)),
    [],
  ],
  [
    'there is no network',
    () => vi.spyOn(TestBed.inject(NetworkService), 'connectivityState').mockReturnValueOnce(ConnectivityState.NoNetwork),
    [TRY_AGAIN],
  ],
])('sends nothing while %s, and goes on at the next press', async (_, stop, words) => {
  const { submission, told, press, count } = await start();
  stop();
  const handler = handlerOf({ by: 'nothing' });
  submission.press(handler);
  expect([submission.phase(), told, handler.authorise.mock.calls.length, await count('addPayments')]).toEqual(['idle', words, 0, 0]);
  expect((await press()).is).toBe('booked');
});

it('pays on board although the phone reports no network', async () => {
  const { press } = await start();
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/onboard-experience/payment');
  vi.spyOn(TestBed.inject(NetworkService), 'connectivityState').mockReturnValue(ConnectivityState.NoNetwork);
  expect((await press()).is).toBe('booked');
});

it.each([
  ['takes no money for a cancellation once the airline has offered a refund, but opens the trip', [SelfServableChoice.REFUND], 'idle', 1],
  ['takes the money for a cancellation if the airline offers nothing', [], 'booked', 0],
])('%s', async (_, selfServableChoices, phase, times) => {
  const { store, payments, submission, count } = await start();
  const booking = payments.booking()!;
  vi.spyOn(payments, 'originalBooking').mockReturnValue({ ...booking, bookingKey: 'key', journeys: [...booking.journeys, aJourney()] });
  store.authenticatedSubject.next(true);
  const offers = new Map([['key', { ...NOTHING_OPEN, selfServableChoices }]]);
  vi.spyOn(TestBed.inject(SelfServeApiService), 'getBookingSelfServableInfo').mockReturnValue(of(offers));
  const showNews = vi.spyOn(TestBed.inject(OutdatedTrip), 'showNews').mockResolvedValue(true);
  const handler = handlerOf(card());
  submission.press(handler);
  await vi.waitFor(() => expect(handler.finish).toHaveBeenCalledOnce());
  expect([submission.phase(), showNews.mock.calls.length, await count('addPayments')]).toEqual([phase, times, 1 - times]);
});

it.each<[string, { operation: string; [kind: string]: string | number | boolean }]>([
  ['the answer to the commit is lost', { operation: 'commitBookingV2', lost: true }],
  ['the airline never reports how the commit went', { operation: 'bookingStatus', status: 503, times: 200 }],
  ['the status request is refused', { operation: 'bookingStatus', code: 'B0' }],
])('leads to the confirmation when %s, because the trip is booked', async (_, trouble) => {
  const { airline, told, pay, count, taken, said } = await start({ patience: 2400 });
  await airline.trouble(trouble);
  expect((await pay()).is).toBe('booked');
  expect(told).toEqual([]);
  expect([await count('addPayments'), await count('commitBookingV2'), await taken()]).toEqual([1, 1, said]);
});

describe('when nobody knows how the commit went', () => {
  it('takes no second payment, and after a reload first asks what became of the commit', async () => {
    const { airline, submission, told, pay, count, taken, said } = await start({ patience: 2400 });
    await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
    await airline.trouble({ operation: 'bookingFromState', status: 503 });
    vi.spyOn(TestBed.inject(ExpediaService), 'getSelectedHotelIfEnabled').mockReturnValue(aHotel());
    expect((await pay()).is).toBe('unknown');
    expect([submission.phase(), told]).toEqual(['unknown', [DO_NOT_PAY_AGAIN]]);
    submission.press(handlerOf(card()));
    await airline.endTrouble();

    const end = firstValueFrom(submission.outcome$);
    submission.enter();
    submission.press(handlerOf(card()));
    expect((await end).is).toBe('booked');
    expect([await count('addPayments'), await count('commitBookingV2'), await taken()]).toEqual([1, 1, said]);
    // A reload before the next page has opened still leads to the confirmation.
    const reloaded = TestBed.runInInjectionContext(() => new PaymentSubmission());
    reloaded.enter();
    expect((await firstValueFrom(reloaded.outcome$)).is).toBe('booked');
    await TestBed.inject(Router).navigateByUrl('/');
    expect(TestBed.inject(PendingCommit).sent).toBeUndefined();
    // The card is forgotten, so nobody has booked the room.
    expect(told.at(-1)).toBe(NO_ROOM);
  });

  it('says that the extras aren’t bought when a reload leads to a half-paid trip, and again when the rest is paid', async () => {
    const { airline, payments, told, pay } = await start({ lastName: 'Short', patience: 2400 });
    await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
    await airline.trouble({ operation: 'bookingFromState', status: 503 });
    vi.spyOn(TestBed.inject(ExpediaService), 'getSelectedHotelIfEnabled').mockReturnValue(aHotel());
    expect((await pay()).is).toBe('unknown');
    payments.destroy(payments.initialize());
    await firstValueFrom(payments.initialize());
    await airline.endTrouble();
    const reloaded = TestBed.runInInjectionContext(() => new PaymentSubmission());
    const outcome = firstValueFrom(reloaded.outcome$);
    reloaded.enter();
    expect(await outcome).toMatchObject({ is: 'refused', code: 'B3' });
    expect(told).toEqual(expect.arrayContaining([NO_ROOM, halfPaidWords(true)]));
    told.length = 0;
    payments.destroy(payments.initialize());
    expect((await pay()).is).toBe('booked');
    expect(told).toEqual([NO_ROOM]);
  });

  it('calls no payment refused when only its status request was refused, and finds out the outcome by itself', async () => {
    const { airline, outcomes, pay, taken, said } = await start();
    await airline.trouble({ operation: 'bookingStatus', code: 'B36' });
    await airline.trouble({ operation: 'bookingFromState', status: 503 });
    await pay();
    await vi.waitFor(() => expect(outcomes.map(({ is }) => is)).toEqual(['unknown', 'booked']));
    expect(await taken()).toBe(said);
  });

  it('still knows what has paid, although the wallet’s token is forgotten', async () => {
    const { payments, pay } = await start({ lastName: 'Forever', patience: 200 });
    expect((await pay(applePay)).is).toBe('unknown');
    expect([payments.means().by, TestBed.inject(PendingCommit).last?.purchase?.method]).toEqual(['nothing', PaymentType.ApplePay]);
  });

  it('lets the app go on asking when the traveller leaves the page', async () => {
    const { store, pay } = await start({ lastName: 'Forever', patience: 200 });
    const leftOpen = vi.fn();
    store.commitLeftOpen$.subscribe(leftOpen);
    expect((await pay()).is).toBe('unknown');
    expect(leftOpen).not.toHaveBeenCalled();
    await TestBed.inject(Router).navigateByUrl('/');
    expect(leftOpen).toHaveBeenCalledOnce();
  });

  it('still asks about it after the card for the next trip was declined', async () => {
    const { pay } = await start({ lastName: 'Forever', patience: 200 });
    expect((await pay()).is).toBe('unknown');
    await TestBed.inject(Router).navigateByUrl('/');
    const pending = TestBed.inject(PendingCommit);
    const { redisKey } = pending.last!;
    await sellTrip({ destination: 'CUN' });
    await nameGuests();
    expect((await pay(card('4000000000000002'))).is).toBe('refused');
    expect(pending.last?.redisKey).toBe(redisKey);
  });

  it('takes no second payment for the same flights from a member who has logged out and in again, until the outcome is known', async () => {
    const { store, payments, submission, told, pay, count } = await start({ lastName: 'Forever', patience: 200 });
    store.customerNumberSubject.next('maya');
    expect((await pay()).is).toBe('unknown');
    leaveCommitsTo('maya');
    store.bookingResetSubject.next(null);
    store.customerNumberSubject.next(null);
    await sellTrip();
    await nameGuests();
    told.length = 0;
    await firstValueFrom(payments.initialize());
    submission.enter();
    expect(submission.phase()).toBe('idle');

    // The page may open before the app knows who is here.
    store.customerNumberSubject.next('maya');
    submission.press(handlerOf(card()));
    submission.enter();
    expect([submission.phase(), told, await count('addPayments')]).toEqual(['unknown', [DO_NOT_PAY_AGAIN], 1]);
    const [earlier] = TestBed.inject(PendingCommit).earlier;
    TestBed.inject(PendingCommit).forget(earlier);
    await submission.tellLater(false);
    expect([submission.phase(), told.at(-1)]).toEqual(['idle', LATER_UNPAID]);
  });

  it('leads to the confirmation when a reload returns to a trip that is already paid', async () => {
    const { payments, pay } = await start();
    const { recordLocator } = (await pay()) as Outcome & { is: 'booked' };
    TestBed.inject(PendingCommit).forget();
    await firstValueFrom(payments.initialize());
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/booking/payment');
    const reloaded = TestBed.runInInjectionContext(() => new PaymentSubmission());
    const outcome = firstValueFrom(reloaded.outcome$);
    reloaded.enter();
    expect([await outcome, reloaded.phase()]).toEqual([{ is: 'booked', recordLocator }, 'booked']);
  });

  it('lets the traveller pay for the next trip once this one is discarded', async () => {
    const { store, submission, pay } = await start({ lastName: 'Forever', patience: 200 });
    expect((await pay()).is).toBe('unknown');
    store.bookingResetSubject.next(null);
    expect(submission.phase()).toBe('idle');
  });
});

it.each([
  ['the bank declines the card', '4000000000000002', 'B37', 'Oops! Looks like your payment didn’t go through.'],
  ['another payment is under way', '4000000000000028', 'P7', 'P7'],
  ['the fare is sold out', '4000000000000010', 'B13', undefined],
])('reports once that %s, and accepts another card', async (_, number, code, words) => {
  const { airline, told, pushTag, pay, taken, said } = await start();
  expect(await pay(card(number))).toMatchObject({ is: 'refused', code });
  expect(told).toEqual(words ? [expect.stringContaining(words)] : []);
  expect(pushTag).toHaveBeenCalledExactlyOnceWith({ event: 'tavro_error', error_type: 'payment_failed', error_details: code });
  expect(TestBed.inject(PaymentTimerService).isFareSoldOut()).toBe(code === 'B13');
  expect(airline.reportsText).not.toContain(number);
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(said);
});

it.each<[string, PaymentMeans?]>([['a new trip'], ['a trip that is on hold', { by: 'later' }], ['a bag on a paid trip', card()]])(
  'asks for the same amount after the card for %s was declined, also after a reload, and charges it once',
  async (_, booksWith) => {
    const { store, payments, pay, taken } = await start({ member: MAYA });
    const reload = async () => {
      payments.destroy(payments.initialize());
      await firstValueFrom(payments.initialize());
      return payments.totalDue();
    };
    if (booksWith) {
      vi.spyOn(TestBed.inject(TravelProService), 'isTravelPro', 'get').mockReturnValue(true);
      await pay(booksWith);
      vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/modify/payment');
      const { recordLocator } = store.snapshot().booking!;
      await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: recordLocator!, lastName: 'Kline' }));
    }
    if (booksWith?.by === 'card') await addBag();
    const [before, due] = [await taken(), await reload()];
    expect(due).toBeGreaterThan(0);
    expect((await pay(card('4000000000000002'))).is).toBe('refused');
    expect([payments.totalDue(), await reload()]).toEqual([due, due]);
    payments.updatePointsAndTotal(1234);
    expect((await pay()).is).toBe('booked');
    expect(await taken()).toBe(addAmounts(before, due));
  },
);

it.each([
  ['', false],
  [', also if a reload has cut off the payment', true],
])('calls a trip paid although the airline first shows it as it was on hold%s', async (_, isCutOff) => {
  const { airline, store, payments, submission, pay, taken, said } = await start({ patience: 2400 });
  vi.spyOn(TestBed.inject(TravelProService), 'isTravelPro', 'get').mockReturnValue(true);
  await pay({ by: 'later' });
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/modify/payment');
  payments.destroy(payments.initialize());
  await firstValueFrom(payments.initialize());
  if (isCutOff) {
    await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
    await airline.trouble({ operation: 'bookingFromState', status: 503 });
    expect((await pay()).is).toBe('unknown');
    await airline.endTrouble();
  }
  await airline.trouble({ operation: 'bookingRetrieve', old: true, times: 2 });
  const outcome = firstValueFrom(submission.outcome$);
  if (isCutOff) submission.enter();
  else void pay();
  expect((await outcome).is).toBe('booked');
  const booking = store.snapshot().booking!;
  // The next change is compared with the paid trip.
  const comparedWith = TestBed.inject(BookingDataService).startOf(booking);
  expect([booking.breakdown!.balanceDue, comparedWith?.breakdown!.balanceDue, await taken()]).toEqual([0, 0, said]);
});

it.each([
  ['closes the message about a refused card', 'Kline', '4000000000000002', ['Oops! Looks like']],
  ['keeps the message about a half-paid trip', 'Short', undefined, []],
])('%s when the next press lacks a field', async (_, lastName, number, closed) => {
  const shown: string[] = [];
  const dismissed: string[] = [];
  const show = (text: string) => Promise.resolve({ toastId: shown.push(text) });
  const notifications = {
    showNotification: show,
    showSticky: show,
    dismiss: ({ toastId }: ToastReference) => dismissed.push(shown[toastId - 1]!),
  };
  const { submission, pay } = await start({ lastName, providers: [{ provide: NotificationService, useValue: notifications }] });
  expect(await pay(card(number))).toMatchObject({ is: 'refused' });
  expect(shown).toHaveLength(1);
  submission.press({ ...handlerOf(card()), showMissing: () => true });
  await new Promise((resolve) => setTimeout(resolve));
  expect(dismissed).toEqual(closed.map((text) => expect.stringContaining(text) as string));
});

it('closes the catalogue’s message about a refused payment at the next press, too', async () => {
  const { submission, pay } = await start({ lastName: 'Fail' });
  const close = vi.spyOn(TestBed.inject(CatalogueMessages), 'close');
  expect(await pay()).toMatchObject({ is: 'refused', code: 'B2' });
  expect(close).not.toHaveBeenCalled();
  submission.press({ ...handlerOf(card()), showMissing: () => true });
  expect(close).toHaveBeenCalledExactlyOnceWith('B2');
});

it.each([
  ['Fail', 'B2', 'B2'],
  ['Error', 'B3', 'B3'],
  ['Duplicate', 'DuplicateBooking', 'You already have a booking for this flight.'],
])('charges nothing, and buys neither room nor trip protection, when the commit ends in "%s"', async (lastName, code, words) => {
  const { submission, told, pay, count, taken } = await start({ lastName });
  const purchase = vi.spyOn(TestBed.inject(TcInsuranceService), 'purchase');
  expect(await pay()).toMatchObject({ is: 'refused', code });
  expect(told).toEqual([expect.stringContaining(words)]);
  expect([submission.phase(), await taken(), await count('book')]).toEqual(['idle', 0, 0]);
  expect(purchase).not.toHaveBeenCalled();
});

it('still owes the full amount after a refused commit, and pays it only once', async () => {
  const { airline, store, told, pay, count, taken, said } = await start();
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect(await pay()).toMatchObject({ is: 'refused', code: 'B36' });
  expect(told).toEqual(['B36']);
  const { booking } = store.snapshot();
  expect([booking!.breakdown!.balanceDue, amountsDue(booking, null).dollars]).toEqual([0, said]);
  expect((await pay()).is).toBe('booked');
  expect([await count('addPayments'), await taken()]).toEqual([1, said]);
});

it.each<[string, PaymentMeans, PaymentMeans, string, { operation: string; [kind: string]: string | number | boolean }[]]>([
  ['another card', card(), card('4242424242424242'), 'the card ending in 1111', [{ operation: 'commitBookingV2', code: 'B36' }]],
  [
    'another card, although the first payment went unnoticed',
    card(),
    card('4242424242424242', true),
    'the card ending in 1111',
    [
      { operation: 'addPayments', lost: true },
      { operation: 'bookingFromState', status: 503 },
    ],
  ],
  ['a card instead of a wallet', applePay, card(), 'Apple Pay (Visa 1111)', [{ operation: 'commitBookingV2', code: 'B36' }]],
  [
    'another card in the wallet',
    applePay,
    inApplePay('Visa 2222'),
    'Apple Pay (Visa 1111)',
    [{ operation: 'commitBookingV2', code: 'B36' }],
  ],
  ['a wallet instead of a card', card(), applePay, 'the card ending in 1111', [{ operation: 'commitBookingV2', code: 'B36' }]],
])('books nothing after a refused commit when the traveller then chooses %s', async (_, first, other, name, troubles) => {
  const { airline, told, pay, count, taken, said } = await start();
  for (const trouble of troubles) await airline.trouble(trouble);
  expect((await pay(first)).is).toBe('refused');
  const commits = await count('commitBookingV2');
  expect((await pay(other)).is).toBe('refused');
  expect(told.at(-1)).toContain(`Please choose ${name} again, or start a new booking.`);
  expect([await count('commitBookingV2'), await taken()]).toEqual([commits, 0]);
  expect((await pay(first)).is).toBe('booked');
  expect([await count('addPayments'), await count('commitBookingV2'), await taken()]).toEqual([1, commits + 1, said]);
});

it('asks for a new booking after a refused commit with a monthly plan, whose card is good for one try', async () => {
  const { airline, told, pay, count, taken } = await start();
  const plan = (number: string): PaymentMeans => {
    return { by: 'card', info: { ...aCard(number), selectedPaymentMethod: PaymentType.Uplift }, save: false };
  };
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await pay(plan('5555555555554444'))).is).toBe('refused');
  expect((await pay(plan('5105105105105100'))).is).toBe('refused');
  expect(told.at(-1)).toContain("with your monthly plan, and we can't exchange that. Please start a new booking.");
  expect([await count('commitBookingV2'), await taken()]).toEqual([1, 0]);
});

it('recognises another card in the wallet even after a reload', async () => {
  const { airline, told, pay, count } = await start();
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await pay(applePay)).is).toBe('refused');
  const reloaded = createEnvironmentInjector([BookingPayment, PaymentSubmission], TestBed.inject(EnvironmentInjector)).get(
    PaymentSubmission,
  );
  const outcome = firstValueFrom(reloaded.outcome$);
  reloaded.press(handlerOf(inApplePay('Visa 2222')));
  expect([(await outcome).is, await count('commitBookingV2')]).toEqual(['refused', 1]);
  expect(told.at(-1)).toContain('Please choose Apple Pay (Visa 1111) again');
});

it('uses no points that were taken back after a refused commit, and charges the card no more than the page showed', async () => {
  const { airline, payments, told, pay, count, taken, said } = await start({ member: MAYA });
  payments.updatePointsAndTotal(1234);
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await pay()).is).toBe('refused');
  payments.updatePointsAndTotal(0);
  expect((await pay()).is).toBe('refused');
  expect([told.at(-1), await count('commitBookingV2')]).toEqual([expect.stringContaining('1,234 points and the card ending in 1111'), 1]);
  payments.updatePointsAndTotal(1234);
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(said);
});

it.each([
  ['the old price on the card', 'SKY20', 0, 'the card ending in 1111'],
  ['flight credits that the page no longer shows', 'CORPORATE', 50, '$50.00 in flight credits and the card ending in 1111'],
])('doesn’t charge %s after a refused commit and a promo code, but the new price for a new booking', async (_, code, credits, names) => {
  const { airline, payments, told, pay, count, taken, said } = await start({ member: MAYA });
  payments.updateFlightCreditsAndTotal(credits);
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await pay()).is).toBe('refused');
  const enterCode = () => firstValueFrom(TestBed.inject(PromoCodeService).addPromoToBooking(code, true));
  await enterCode();
  // After a reload, the page promises no refund either, because nothing has been charged.
  payments.destroy(payments.initialize());
  await firstValueFrom(payments.initialize());
  const shown = payments.totalDue();
  expect([payments.appliedFlightCredits(), payments.refundsAndCredits(), shown < said]).toEqual([0, [], true]);
  expect((await pay()).is).toBe('refused');
  expect(told.at(-1)).toContain(`with ${names}, and we can't lower that. Please start a new booking.`);
  expect([await count('addRefunds'), await count('commitBookingV2'), await taken()]).toEqual([0, 1, 0]);

  await sellTrip();
  await nameGuests('Kline');
  await enterCode();
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(shown);
});

it('takes no points for a trip that has become cheaper since, because another member on it might get the rest', async () => {
  const { airline, payments, told, pay, count, taken, said } = await start({ member: GRACE });
  payments.updatePointsAndTotal(Infinity);
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await pay({ by: 'nothing' })).is).toBe('refused');
  await firstValueFrom(TestBed.inject(PromoCodeService).addPromoToBooking('SKY20', true));
  expect([payments.totalAmount() < said, payments.totalDue()]).toEqual([true, 0]);
  expect((await pay({ by: 'nothing' })).is).toBe('refused');
  expect(told.at(-1)).toMatch(/with [\d,]+ points, and we can't lower that. Please start a new booking./);
  expect([await count('addRefunds'), await count('commitBookingV2'), await taken()]).toEqual([0, 1, 0]);
});

describe('after the refused commit of a change', () => {
  /** Opens the trip that was just paid, to change it. */
  const openPaid = async () => {
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/modify/payment');
    const { recordLocator } = TestBed.inject(StoreService).snapshot().booking!;
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator: recordLocator!, lastName: 'Kline' }));
  };
  const removeBags = async () => {
    const { booking, token } = TestBed.inject(StoreService).snapshot();
    const ssrKeys = getSsrs(booking, { ssrCodes: [SsrCode.CheckedBag1] }).map(({ ssrKey }) => ssrKey);
    await firstValueFrom(TestBed.inject(SsrService).vexaRemoveSsrsGraph({ dotrezToken: token!.token, ssrKeys }));
  };

  it('charges nothing for a bag that was removed again, instead of giving its price back as a flight credit', async () => {
    const { airline, payments, told, pay, count, taken, said } = await start();
    await pay();
    await openPaid();
    await addBag();
    await airline.trouble({ operation: 'commitBookingV2', code: 'B2' });
    expect((await pay()).is).toBe('refused');

    // The traveller leaves the page to remove the bag.
    payments.destroy(payments.initialize());
    await removeBags();
    await firstValueFrom(payments.initialize());
    expect([payments.totalAmount(), payments.refundsAndCredits()]).toEqual([0, []]);
    expect((await pay({ by: 'nothing' })).is).toBe('refused');
    expect(told.at(-1)).toContain("we can't lower that. Please open your trip again from My Trips and start the change anew.");
    expect([await count('addRefunds'), await taken()]).toEqual([0, said]);
  });

  it('takes no flight credits for a removed bag, whose price the airline would refund to the card that paid for the trip', async () => {
    const { airline, payments, told, pay, count, taken, said } = await start({ member: MAYA });
    await pay();
    await openPaid();
    await addBag();
    await firstValueFrom(payments.initialize());
    payments.updateFlightCreditsAndTotal(Infinity);
    await airline.trouble({ operation: 'commitBookingV2', code: 'B2' });
    expect([payments.totalDue(), (await pay({ by: 'nothing' })).is]).toEqual([0, 'refused']);

    payments.destroy(payments.initialize());
    await removeBags();
    expect((await pay({ by: 'nothing' })).is).toBe('refused');
    expect(told.at(-1)).toMatch(/with \$[\d.]+ in flight credits, and we can't lower that. Please open your trip again from My Trips/);
    expect([await count('addRefunds'), await taken()]).toEqual([0, said]);

    payments.destroy(payments.initialize());
    await openPaid();
    await addBag();
    await firstValueFrom(payments.initialize());
    payments.updateFlightCreditsAndTotal(Infinity);
    const bag = payments.totalAmount();
    expect((await pay({ by: 'nothing' })).is).toBe('booked');
    expect(await taken()).toBe(addAmounts(said, bag));
  });

  it('charges nothing for another bag while the session still has the refund for the first, which the page subtracts', async () => {
    const { airline, payments, told, pay, count, taken } = await start();
    await addBag();
    await pay();
    const paid = await taken();
    await openPaid();
    await removeBags();
    await airline.trouble({ operation: 'commitBookingV2', code: 'B2' });
    expect((await pay({ by: 'nothing' })).is).toBe('refused');

    payments.destroy(payments.initialize());
    await addBag();
    expect((await pay()).is).toBe('refused');
    expect(told.at(-1)).toContain('Please open your trip again from My Trips and start the change anew.');
    expect([await count('addRefunds'), await count('addPayments'), await taken()]).toEqual([1, 1, paid]);
  });
});

it('takes no points or credits for the fare of an agency’s promo code, before a declined card, after it and after a reload', async () => {
  const { store, payments, told, pay } = await start({ member: MAYA });
  const promoCodes = TestBed.inject(PromoCodeService);
  const balances = () => [payments.pointBalance(), payments.creditBalance(), payments.appliedPoints()];
  const [points, credits] = balances();
  payments.updatePointsAndTotal(1234);
  await firstValueFrom(promoCodes.addPromoToBooking('CORPORATE', true));
  expect([balances(), told]).toEqual([[0, 0, 0], [REWARDS_CHANGED]]);
  expect((await pay(card('4000000000000002'))).is).toBe('refused');
  expect(balances()).toEqual([0, 0, 0]);
  payments.destroy(payments.initialize());
  store.bookingSubject.next(null);
  await firstValueFrom(payments.initialize());
  expect(balances()).toEqual([0, 0, 0]);
  await firstValueFrom(promoCodes.addPromoToBooking('SKY20', true));
  await vi.waitFor(() => expect(balances()).toEqual([points, credits, 0]));
});

it('pays the rest when the airline charged too little for a booking that it has made', async () => {
  const { payments, told, pay, taken, said } = await start({ lastName: 'Short' });
  expect(payments.amountPaid()).toBe(0);
  expect(await pay()).toMatchObject({ is: 'refused', code: 'B3' });
  expect(told).toEqual([halfPaidWords(true)]);
  expect(payments.amountPaid()).toBe(await taken());
  expect(addAmounts(payments.amountPaid(), payments.totalDue())).toBe(said);
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(said);
});

it.each([
  ['half-paid purchase', 0],
  ['half-paid purchase whose status never arrived', 1000],
])('still owes the rest of a %s after a refusal without a reload, and charges no other card unannounced', async (_, times) => {
  const { airline, payments, told, press, count, taken, said } = await start({ lastName: 'Short', member: MAYA });
  if (times) await airline.trouble({ operation: 'bookingStatus', status: 503, times });
  expect((await press()).is).toBe('refused');
  await airline.endTrouble();
  const paid = await taken();
  expect(addAmounts(paid, payments.totalDue())).toBe(said);

  payments.updatePointsAndTotal(1234);
  const rest = payments.totalDue();
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await press()).is).toBe('refused');
  expect([payments.amountPaid(), payments.appliedPoints(), payments.totalDue()]).toEqual([paid, 1234, rest]);
  expect((await press(card('4242424242424242'))).is).toBe('refused');
  expect(told.at(-1)).toMatch(/choose .*the card ending in 1111 again, or open your trip again from My Trips and pay the rest there/);
  expect([await count('commitBookingV2'), await taken()]).toEqual([2, paid]);
  expect((await press()).is).toBe('booked');
  expect([payments.originalBooking(), await taken()]).toEqual([null, said]);
});

it('promises no refund of a refused payment for the rest when a promo code has made a half-paid purchase cheaper', async () => {
  const { airline, payments, told, press, count, taken } = await start({ lastName: 'Short', member: GRACE });
  expect((await press()).is).toBe('refused');
  const paid = await taken();
  payments.updatePointsAndTotal(Infinity);
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect([payments.totalDue(), (await press({ by: 'nothing' })).is]).toEqual([0, 'refused']);
  await firstValueFrom(TestBed.inject(PromoCodeService).addPromoToBooking('SKY20', true));
  expect([await firstValueFrom(payments.confirmRefunds()), payments.refundsAndCredits()]).toEqual([true, []]);
  expect((await press({ by: 'nothing' })).is).toBe('refused');
  expect(told.at(-1)).toContain("we can't lower that");
  expect([await count('addRefunds'), await taken()]).toEqual([0, paid]);
});

it('shows the whole price of a half-paid purchase after a reload, and still owes the rest after a refusal', async () => {
  const { airline, payments, pay, taken, said } = await start({ lastName: 'Short' });
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/booking/payment');
  expect((await pay()).is).toBe('refused');
  payments.destroy(payments.initialize());
  await firstValueFrom(payments.initialize());
  const [paid, rest] = [await taken(), payments.totalDue()];
  expect([payments.originalBooking(), payments.amountPaid(), addAmounts(paid, rest)]).toEqual([null, paid, said]);

  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect((await pay()).is).toBe('refused');
  expect([payments.amountPaid(), payments.totalDue()]).toEqual([paid, rest]);
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(said);
});

it('says that the extras aren’t bought if a half-paid trip was loaded anew before the rest was paid', async () => {
  const { payments, told, press, count } = await start({ lastName: 'Short' });
  vi.spyOn(TestBed.inject(ExpediaService), 'getSelectedHotelIfEnabled').mockReturnValue(aHotel());
  expect((await press()).is).toBe('refused');
  expect(told).toEqual([halfPaidWords(true)]);
  payments.destroy(payments.initialize());
  await firstValueFrom(payments.initialize());
  expect((await press()).is).toBe('booked');
  expect([told.at(-1), await count('book')]).toEqual([NO_ROOM, 0]);
});

it('books for a travel agent without a payment, and says what isn’t booked, also after a reload', async () => {
  const { submission, told, pay, count, taken } = await start();
  vi.spyOn(TestBed.inject(TravelProService), 'isTravelPro', 'get').mockReturnValue(true);
  vi.spyOn(TestBed.inject(ExpediaService), 'getSelectedHotelIfEnabled').mockReturnValue(aHotel());
  expect((await pay({ by: 'later' })).is).toBe('booked');
  const reloaded = TestBed.runInInjectionContext(() => new PaymentSubmission());
  reloaded.enter();
  expect((await firstValueFrom(reloaded.outcome$)).is).toBe('booked');
  const words = "Your flight is on hold. The hotel that you chose with it isn't booked.";
  expect([submission.phase(), told, await count('addPayments'), await taken()]).toEqual(['booked', [words, words], 0, 0]);
});

it('forgets a promo code that somebody else has redeemed, and books at the full price', async () => {
  const { told, pay, count, taken, said } = await start();
  const promoCodes = TestBed.inject(PromoCodeService);
  await firstValueFrom(promoCodes.addPromoToBooking('LASTONE', true));
  expect(await pay()).toMatchObject({ is: 'refused', code: 'PC2' });
  expect([told, promoCodes.getUserAppliedPromoCode()]).toEqual([['This promo code has already been redeemed.'], '']);
  expect(await count('addPayments')).toBe(0);
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(said);
});

it('charges nothing but the amount that the page showed, even if a promo code lowers the price at the last moment', async () => {
  const { payments, told, pay, count, taken, said } = await start();
  TestBed.inject(PromoCodeService).setUserAppliedPromoCode('SKY20');
  expect((await pay()).is).toBe('refused');
  expect([told, await count('addPayments')]).toEqual([[AMOUNT_MISMATCH], 0]);
  const lower = payments.totalDue();
  expect(lower).toBeLessThan(said);
  expect((await pay()).is).toBe('booked');
  expect(await taken()).toBe(lower);
});

it.each<[string, string, { protection: Exclude<ExtraState, 'chosen'>; room: ExtraState }, { operation: string; lost: boolean }?]>([
  ['the hotel refuses the card', '4000000000000044', { protection: 'bought', room: 'refused' }],
  ['the insurer refuses the card', '4000000000000051', { protection: 'refused', room: 'bought' }],
  ['the hotel’s answer is lost', '4111111111111111', { protection: 'bought', room: 'ordered' }, { operation: 'book', lost: true }],
  ['the insurer’s answer is lost', '4111111111111111', { protection: 'ordered', room: 'bought' }, { operation: 'purchase', lost: true }],
])('books the flight even if %s, and knows what else was bought', async (_, number, states, trouble) => {
  const { airline, told, pay, count, taken } = await start({ member: MAYA });
  const [hotels, insurance] = [TestBed.inject(ExpediaService), TestBed.inject(TcInsuranceService)];
  const hotel = (await findHotels())('The Juniper');
  hotels.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  const rental = { itemTypeCode: 'CAR', itemId: 'Standard SUV|IFAR', orderItemParticipantList: [{ firstName: 'Driver' }] };
  TestBed.inject(StoreService).travelCommerceOrderSubject.next({ orderItemList: [rental], total: 0 });
  const offer = insurance.insuranceIsAvailable$.subscribe();
  await vi.waitFor(() => expect(insurance.totalPremium()).toBeGreaterThan(0));
  insurance.isPurchasingInsurance = true;
  const prices = [insurance.totalPremium(), hotel.rooms[0]!.totalInclusivePrice];
  const { balanceDue } = TestBed.inject(StoreService).snapshot().booking!.breakdown!;

  if (trouble) await airline.trouble(trouble);
  expect((await pay(card(number))).is).toBe('booked');
  expect([await count('addPayments'), await count('purchase'), await count('book'), await taken()]).toEqual([1, 1, 1, balanceDue]);
  const { protection, room, car } = TestBed.inject(PendingCommit).last!.purchase!;
  expect({ protection: protection!.state, room: room!.state }).toEqual(states);
  expect([protection!.price, room!.price]).toEqual(prices);
  expect(car).toMatchObject({ itemId: rental.itemId, orderItemParticipantList: null });
  expect(told).toEqual(states.protection === 'bought' ? [] : [expect.stringMatching('trip protection')]);
  expect(airline.reportsText).not.toContain(number);
  offer.unsubscribe();

  // A reload removes the insurer's message. The confirmation asks the hotel itself.
  told.length = 0;
  const reloaded = TestBed.runInInjectionContext(() => new PaymentSubmission());
  reloaded.enter();
  expect((await firstValueFrom(reloaded.outcome$)).is).toBe('booked');
  const words = { ordered: 'check your email to see whether your trip protection', refused: 'not the trip protection' };
  expect(told).toEqual(states.protection === 'bought' ? [] : [expect.stringContaining(words[states.protection])]);
});

it.each([
  ['is reported', undefined],
  ['is never reported', { operation: 'bookingStatus', status: 503, times: 1000 }],
])('charges a booked trip only for the change, and sends the notes for the crew, when the outcome %s', async (_, trouble) => {
  const { airline, store, payments, told, pay, count, taken, said } = await start({ patience: 2400 });
  await pay();
  const bookings = TestBed.inject(BookingDataService);
  const { recordLocator, passengers, journeys } = store.snapshot().booking!;
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/tabs/my-trips/trip/modify/payment');
  await firstValueFrom(bookings.retrieveBooking({ recordLocator: recordLocator!, lastName: 'Kline' }));
  const ssrs = TestBed.inject(SsrService);
  const offers = await firstValueFrom(ssrs.getSsrAvailability({ passengerKeys: passengers.map(({ value }) => value.passengerKey) }));
  const [{ journeyKey }] = journeys as [Journey];
  const keyOf = (code: SsrCode) =>
    getAvailableSsrs(offers.data!.ssrAvailability, { journeyKeys: [journeyKey], ssrCodes: [code] })[0]!.passengersAvailability[0]!.value
      .ssrKey;
  const keys = [
    { ssrKey: keyOf(SsrCode.CheckedBag1), count: 1 },
    { ssrKey: keyOf(SsrCode.VisuallyImpaired), count: 1, note: 'Reads braille' },
  ];
  await firstValueFrom(ssrs.vexaAddSsrsGraph({ dotrezToken: store.snapshot().token!.token, ssrKeys: { keys } }));
  vi.spyOn(TestBed.inject(ExpediaService), 'getSelectedHotelIfEnabled').mockReturnValue(aHotel());
  if (trouble) await airline.trouble(trouble);

  await firstValueFrom(payments.initialize());
  const added = payments.totalDue();
  expect(added).toBeGreaterThan(0);
  expect((await pay()).is).toBe('booked');
  expect([told, await taken(), await count('book')]).toEqual([[], Math.round((said + added) * 100) / 100, 0]);
  const [, commit] = await airline.calls('commitBookingV2');
  expect((commit!.body as { variables: { input: object } }).variables.input).toMatchObject({
    manifestComment: expect.stringContaining('Reads braille') as string,
    externalReferral: null,
  });
});

it("stops and says so when the consent can't be recorded", async () => {
  const { submission, told, count } = await start();
  vi.spyOn(TestBed.inject(InternationalConsentService), 'submitConsent').mockReturnValue(throwError(() => new Error('lost')));
  const handler = handlerOf(card());
  submission.press(handler);
  expect([submission.phase(), told]).toEqual(['idle', [TRY_AGAIN]]);
  expect(handler.finish).toHaveBeenCalledExactlyOnceWith();
  expect(await count('addPayments')).toBe(0);
});

it('charges nothing if the trip is discarded while the sheet is open', async () => {
  const { store, submission, count } = await start();
  const sheet = new Subject<PaymentMeans>();
  submission.press({ ...handlerOf(card()), authorise: () => sheet });
  store.bookingResetSubject.next(null);
  sheet.next(card());
  expect([submission.phase(), await count('addPayments')]).toEqual(['idle', 0]);
});

it('charges nothing if the points that were to pay a part are spent elsewhere while the sheet is open', async () => {
  const { store, payments, submission, told, count } = await start({ member: MAYA });
  payments.updatePointsAndTotal(5000);
  const sheet = new Subject<PaymentMeans>();
  submission.press({ ...handlerOf(applePay), authorise: () => sheet });
  store.loyaltyPointsSubject.next(100);
  sheet.next(applePay);
  await vi.waitFor(() => expect(submission.phase()).toBe('idle'));
  expect([told, await count('addPayments')]).toEqual([[REWARDS_CHANGED, TRY_AGAIN], 0]);
});

it('charges nothing if the price of the room can’t be checked, and names the hotel', async () => {
  const { airline, submission, told, count } = await start();
  const hotel = (await findHotels())('The Juniper');
  TestBed.inject(ExpediaService).selectHotelAndRoom(hotel, hotel.rooms[0]!);
  await airline.trouble({ operation: 'price_check', status: 503 });
  submission.press(handlerOf(card()));
  await vi.waitFor(() => expect(submission.phase()).toBe('idle'));
  expect([told, await count('addPayments')]).toEqual([[roomUncheckedWords('The Juniper')], 0]);
});

it('charges nothing if the new price of trip protection arrives while the room is being checked, and then charges what the page shows', async () => {
  const { airline, payments, submission, told, press, count } = await start({ member: MAYA });
  const [hotels, insurance] = [TestBed.inject(ExpediaService), TestBed.inject(TcInsuranceService)];
  const hotel = (await findHotels())('The Juniper');
  hotels.selectHotelAndRoom(hotel, hotel.rooms[0]!);
  payments.updatePointsAndTotal(10_000);
  const offer = insurance.insuranceIsAvailable$.subscribe();
  await vi.waitFor(() => expect(insurance.totalPremium()).toBeGreaterThan(0));
  insurance.isPurchasingInsurance = true;

  payments.updatePointsAndTotal(0);
  const shown = payments.totalDue();
  await airline.trouble({ operation: 'price_check', late: 800 });
  submission.press(handlerOf(card()));
  await vi.waitFor(() => expect(submission.phase()).toBe('idle'), 3000);
  expect(payments.totalDue()).toBeGreaterThan(shown);
  expect([told, await count('addPayments')]).toEqual([[PREMIUM_CHANGED], 0]);

  const premium = payments.insurancePrice();
  expect((await press()).is).toBe('booked');
  expect(TestBed.inject(PendingCommit).last!.purchase!.protection).toEqual({ state: 'bought', price: premium });
  offer.unsubscribe();
});

describe('a card to be saved', () => {
  it('still pays when the account refuses to store it, and the traveller is told', async () => {
    const { told, pay, count } = await start({ member: MAYA });
    expect((await pay(card('4000000000000036', true))).is).toBe('booked');
    expect([told, await count('AddStoredPayment')]).toEqual([[CARD_NOT_SAVED], 1]);
  });

  it('pays nothing while storing it gets no answer, and is stored only once', async () => {
    const { airline, told, pay, count } = await start({ member: MAYA });
    await airline.trouble({ operation: 'AddStoredPayment', status: 503 });
    await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
    expect((await pay(card('4242424242424242', true))).is).toBe('refused');
    expect([told, await count('addPayments')]).toEqual([['B2'], 0]);
    expect((await pay(card('4242424242424242', true))).is).toBe('refused');
    expect((await pay(card('4242424242424242', true))).is).toBe('booked');
    expect(await count('AddStoredPayment')).toBe(2);
  });
});
