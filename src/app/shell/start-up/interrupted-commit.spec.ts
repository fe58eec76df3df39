/*
 * Plays through what happens to a commit whose outcome the app never heard, because the page was
 * reloaded, the traveller went on or a member logged out. A test usually opens the app, sends a
 * commit, cuts the answer off, perhaps opens the app again, and then lets InterruptedCommit find
 * out. Each open() replaces all injected services, while the test airline and the session storage
 * carry over. What the traveller gets to read is collected in `told`, and the router and the store
 * show whether the app has led them away or touched the trip in hand.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { Observable } from 'rxjs';
import { firstValueFrom, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { pollQuickly } from '../../../testing/commit-trip';
import { aHotel } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { recordEvents } from '../../../testing/recorded-events';
import { sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { FreeCommit } from '../../booking/free-commit/free-commit';
import { CheckInService } from '../../check-in/flow/check-in-service';
import { failureOf } from '../../core/api/failure';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { BookingService } from '../../core/booking/booking-service';
import { CommittedBooking } from '../../core/booking/committed-booking';
import { leaveCommitsTo } from '../../core/booking/last-sent-commit';
import { NewTrip } from '../../core/booking/new-trip';
import { changeMemo, PendingCommit } from '../../core/booking/pending-commit';
import type { PurchaseRecord } from '../../core/booking/purchase-record';
import { ChangeAcceptance } from '../../core/booking/self-service/change-acceptance';
import { ApiErrorCode } from '../../core/model/api-errors';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { StoreService } from '../../core/state/store-service';
import { DO_NOT_PAY_AGAIN, LATER_HELD, LATER_PAID, LATER_UNPAID } from '../../payment/submission/failure-words';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { writeSession } from '../../platform/storage/session-storage';
import { StorageKey } from '../../platform/storage/storage-keys';
import { TravelCommerceService } from '../../travel-commerce/cars/travel-commerce-service';
import { CancellationCommit } from '../../trips/cancel/cancellation-commit';
import { adjustJourneySuccessGuard } from '../../trips/change-flights/adjust-journey-guards';
import { AdjustJourneyService } from '../../trips/change-flights/adjust-journey-service';
import { ChangeSettlement } from '../../trips/change-flights/change-settlement';
import { InterruptedCommit } from './interrupted-commit';

/** The app as it starts, in a session without a booking and without a login. */
async function open(airline: TestAirline, url = '/') {
  // A second call within a test acts as a reload: the services are new, but the airline that is
  // passed in still has its trips and its record of calls.
  TestBed.resetTestingModule();
  const told: string[] = [];
  // Passing and sticky notices go into one list, in the order in which they appear. push() returns
  // the new length, which serves as a distinct toast id.
  const tell = (text: string) => Promise.resolve({ toastId: told.push(text) });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([
        { path: 'tabs/my-trips/trip/adjust-journey/success', canActivate: [adjustJourneySuccessGuard], children: [] },
        { path: '**', children: [] },
      ]),
      provideIonicAngular(),
      new TestFlags().provider,
      recordEvents().provider,
      { provide: AnalyticsService, useValue: {} },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss: () => undefined } },
      { provide: TravelCommerceService, useValue: { clearOrderData: () => of(null) } },
    ],
  });
  TestBed.inject(StoreService).authenticatedSubject.next(false);
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  await TestBed.inject(Router).navigateByUrl(url);
  // learn() of the service resolves to a second function that leads the traveller on. Tests that
  // must check something between the two steps, or can't wait for the second one, call them
  // separately instead of using this helper.
  const learn = async () => {
    const leadOn = await TestBed.inject(InterruptedCommit).learn();
    await leadOn();
    return decodeURIComponent(TestBed.inject(Router).url);
  };
  return { told, learn };
}

/** Waits until the airline has the commit. The app never hears of the outcome, because its page is reloaded. */
async function cutOff(airline: TestAirline, commit$: Observable<unknown>) {
  // A test may commit more than once with the same airline, so the new commit is counted on top of
  // the earlier ones: with 1 before, 2 are expected at the end.
  const before = (await airline.calls('commitBookingV2')).length;
  // Only the status query is held up, by 60 seconds. The commit itself reaches the airline, while
  // the app is kept waiting for the outcome until unsubscribing ends its wait as a reload would.
  await airline.trouble({ operation: 'bookingStatus', late: 60_000 });
  const waiting = commit$.subscribe();
  await vi.waitFor(async () => expect(await airline.calls('bookingStatus')).not.toHaveLength(0));
  waiting.unsubscribe();
  await airline.endTrouble();
  expect(await airline.calls('commitBookingV2')).toHaveLength(before + 1);
}

/**
 * `patience` is the longest time in milliseconds that the app polls for an outcome. Tests that
 * keep the outcome unknown can pass 1000, so that the app gives up after a second.
 */
const start = (patience?: number) => {
  const airline = new TestAirline();
  pollQuickly(airline);
  if (patience) airline.environment.kvqConfig.bookingCommitPollSettings!.maxPollDurationMilliseconds = patience;
  return airline;
};

/** Pays for a new trip, and cuts the answer off. */
async function payInterrupted(airline: TestAirline, isPaidLater = false, purchase?: PurchaseRecord) {
  await sellTrip();
  await nameGuests('Kline');
  // The card pays exactly the balance due, so the trip must have been sold and be in the store
  // before this line.
  const amount = TestBed.inject(StoreService).snapshot().booking!.breakdown!.balanceDue;
  const card = { paymentMethodCode: 'VI', amount, currencyCode: 'USD', installments: 1, paymentFields: { ACCTNO: '4111111111111111' } };
  // This memo is what remains of the commit after a reload. `isPaidLater` decides whether the trip
  // is later reported as paid or as still to be paid, and `purchase` holds what was chosen along
  // with it, such as a hotel room.
  const remember = { kind: 'payment', isPaidLater, purchase } as const;
  const paid$ = TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([card], { remember });
  await cutOff(airline, paid$);
}

it('leads to the confirmation of a trip that was paid before the login and its session ended', async () => {
  const airline = start();
  await open(airline, '/tabs/booking/payment');
  await payInterrupted(airline);

  // The app starts again at the root, so only the outcome can bring it to the confirmation page.
  const { learn } = await open(airline);
  const url = await learn();
  const { recordLocator, lastName } = TestBed.inject(CommittedBooking).trip!;
  expect([url, lastName]).toEqual([`/tabs/booking/success?recordLocator=${recordLocator}`, 'Kline']);
  // The memo must be gone once the outcome is known, or the next start would report it again. The
  // single commit shows that finding out doesn't pay a second time.
  expect(TestBed.inject(PendingCommit).last).toBeUndefined();
  expect(await airline.calls('commitBookingV2')).toHaveLength(1);
});

it('tells travellers on any other page that they have paid for wifi, and leaves them there', async () => {
  const airline = start();
  await open(airline, '/tabs/onboard-experience/payment');
  await payInterrupted(airline);

  const { told, learn } = await open(airline, '/tabs/onboard-experience');
  expect(await learn()).toBe('/tabs/onboard-experience');
  // The notice may follow after learn() has finished, so it is waited for. Since the traveller
  // isn't led to a confirmation, the paid trip must not turn up in the store either.
  await vi.waitFor(() => expect(told).toEqual([LATER_PAID]));
  expect([TestBed.inject(PendingCommit).last, TestBed.inject(StoreService).snapshot().booking]).toEqual([undefined, null]);
});

it('calls no payment refused while its outcome is unknown, even without its booking, and tells the outcome later', async () => {
  const airline = start(1000);
  await open(airline, '/tabs/booking/payment');
  await payInterrupted(airline);

  const { told } = await open(airline);
  // With 503 for up to 1000 status queries, the outcome stays unknown until endTrouble(). The app
  // gives up its first attempt after one second of patience.
  await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
  const leadOn = await TestBed.inject(InterruptedCommit).learn();
  // Not awaited, because the airline gives no outcome before the trouble ends further down, and
  // waiting here could block the test.
  void leadOn();
  // The memo has to stay after the warning. Without it, the app couldn't ask again and lead to the
  // confirmation once the airline answers.
  expect([told, TestBed.inject(PendingCommit).last?.kind]).toEqual([[DO_NOT_PAY_AGAIN], 'payment']);
  await airline.endTrouble();
  await vi.waitFor(() => expect(TestBed.inject(Router).url).toContain('/tabs/booking/success'), 15_000);
});

it('tells travellers who have left the payment page that the fare was sold out', async () => {
  const airline = start();
  await open(airline, '/tabs/booking/payment');
  await payInterrupted(airline);

  const { told, learn } = await open(airline);
  const refused$ = throwError(() => failureOf({ code: ApiErrorCode.FareSoldOut }));
  // The airline has in fact accepted this payment, so the refusal is put in place of the real
  // outcome. The spy must be set after the second open(), which creates a new service, and before
  // learn() asks.
  vi.spyOn(TestBed.inject(BookingCommitService), 'learnOutcome').mockReturnValue(refused$);
  await learn();
  expect([told, TestBed.inject(PendingCommit).last]).toEqual([[LATER_UNPAID], undefined]);
});

it('tells travellers that a payment never arrived when its session has ended since', async () => {
  const airline = start(1000);
  await open(airline, '/tabs/booking/payment');
  await sellTrip();
  await nameGuests('Kline');
  // No commit is sent here. The memo with a made-up key makes the app look for a payment of which
  // the airline knows nothing.
  TestBed.inject(PendingCommit).keep('commit:gone:' + Date.now(), {}, { kind: 'payment' });

  const { told } = await open(airline);
  const leadOn = await TestBed.inject(InterruptedCommit).learn();
  void leadOn();
  // The order matters: the warning comes while the outcome is still open, and the statement that
  // nothing was paid follows only after further asking, hence the long wait.
  await vi.waitFor(() => expect(told).toEqual([DO_NOT_PAY_AGAIN, LATER_UNPAID]), 15_000);
});

describe('after the cancellation of a whole trip', () => {
  const cancelWhole = async (airline: TestAirline) => {
    const recordLocator = await airline.copyTrip('AHEADX', 'Walker');
    await open(airline, '/tabs/my-trips/trip/cancel/new-flights');
    const request = { recordLocator, lastName: 'Walker' };
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request));
    // Taken before the journeys are cancelled, because the commit needs the trip as it was and the
    // test compares these journey keys with the confirmation.
    const before = TestBed.inject(StoreService).snapshot().booking!;
    const keys = before.journeys.map(({ journeyKey }) => journeyKey);
    await firstValueFrom(TestBed.inject(BookingService).cancelJourneys(keys, false, before));
    await cutOff(airline, TestBed.inject(CancellationCommit).commit(before));
    return { recordLocator, keys };
  };

  it('confirms the flights and the sums, which the airline no longer has', async () => {
    const airline = start();
    const { recordLocator, keys } = await cancelWhole(airline);
    const { told, learn } = await open(airline);
    expect(await learn()).toContain(`/tabs/my-trips/trip/cancel/success/${recordLocator}`);
    // The flights and the amount must come from what the app kept about the trip before the
    // cancellation, so the keys have to be the same ones in the same order.
    const { journeys, dollars } = TestBed.inject(CommittedBooking).trip!.canceled!;
    expect([journeys.map(({ journeyKey }) => journeyKey), dollars > 0]).toEqual([keys, true]);
    expect(told).toEqual(['Your Flight has been successfully canceled.']);
  });

  it('doesn’t mistake another trip for the cancelled one, and leaves it in hand', async () => {
    const airline = start();
    await cancelWhole(airline);
    const recordLocator = await airline.copyTrip('DEARER', 'Walker');
    const { told, learn } = await open(airline);
    // Loaded before the outcome is asked for, so the trip in hand has another record locator than
    // the cancelled one. The app may then only show the notice, without leaving the page or
    // replacing this trip.
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Walker' }));
    expect(await learn()).toBe('/');
    await vi.waitFor(() => expect(told).toEqual(['Your Flight has been successfully canceled.']));
    expect(TestBed.inject(Router).url).toBe('/');
    expect(TestBed.inject(StoreService).snapshot().booking?.recordLocator).toBe(recordLocator);
  });
});

it('confirms a free flight change, and tells the airline which waiver it has used up', async () => {
  const airline = start();
  const request = { recordLocator: await airline.copyTrip('AHEADX', 'Walker'), lastName: 'Walker' };
  const url = '/tabs/my-trips/trip/adjust-journey/new-flights';
  await open(airline, url);
  await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request));
  const before = TestBed.inject(StoreService).snapshot().booking!;
  const waiver = { travelWaiverId: 'storm', travelWaiverOptionTypeId: 'move' };
  // No flight is really exchanged in this test, so the journey that the trip already has is named
  // as the new one.
  const sold = { movedFlags: [true], newJourneyKeys: [before.journeys[0]!.journeyKey] };
  // Kept before the commit is cut off, since the change can't be settled until after the reload.
  // The airline must then hear exactly once that this waiver is used up.
  TestBed.inject(ChangeSettlement).keep({ bookingKey: 'key', waiver, reason: null, journeyKeys: [] }, request.recordLocator, sold);
  const remember = changeMemo('flightChange', before, 'Unable to adjust journey.');
  await cutOff(airline, TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([], { remember }));
  // The page for changing flights never runs here, so the test writes its session entry itself,
  // before the app is opened again.
  writeSession(StorageKey.AdjustJourneyConfig, { getBookingRequest: request, bookingKey: 'key', isAdjustingJourneyFlags: [true], sold });

  const { learn } = await open(airline, url);
  // The page finds no new flights in the session any more.
  expect(await firstValueFrom(TestBed.inject(AdjustJourneyService).resume())).toBe(false);
  expect(await learn()).toBe('/tabs/my-trips/trip/adjust-journey/success');
  expect(await airline.calls('bookings/key/redeemed-travel-waivers')).toHaveLength(1);
});

it('checks guests in whose changes were being saved, and tells them if they have gone on instead', async () => {
  const airline = start();
  const request = { recordLocator: await airline.copyTrip('CHECKN', 'Walker'), lastName: 'Walker' };
  const cutOffAt = async (url: string) => {
    const before = await firstValueFrom(TestBed.inject(CheckInService).retrieveBooking(request));
    const { journeyKey } = before.journeys[0]!;
    // The journey key is part of the page's address, and the later check-in has to end at the
    // boarding passes of that same journey.
    await TestBed.inject(Router).navigate([url], { queryParams: { journeyKey } });
    const remember = changeMemo('checkIn', before, 'Unable to check in.');
    await cutOff(airline, TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([], { remember }));
    return journeyKey;
  };
  await open(airline);
  await cutOffAt('/tabs/check-in/bags');
  // This marks the commit as one whose outcome the traveller didn't wait for. After the reload the
  // app therefore only says that the changes are saved, and checks nobody in.
  TestBed.inject(PendingCommit).leaveOpen();
  const gone = await open(airline);
  await TestBed.inject(InterruptedCommit).keepAsking();
  expect(gone.told).toEqual(['Your changes are saved, but you aren’t checked in yet.']);

  // This commit isn't left open, so learn() goes on to check the guest in. One `checkin` call in
  // total shows that the first round made none.
  const journeyKey = await cutOffAt('/tabs/check-in/bags');
  const { told, learn } = await open(airline);
  expect([await learn(), told]).toEqual([`/tabs/check-in/boarding-passes/${journeyKey}`, ['Check-in Complete']]);
  expect(await airline.calls('checkin')).toHaveLength(1);
});

describe('when the traveller goes on without knowing the outcome', () => {
  const UNKNOWN = "We couldn't confirm your change yet. Please check your trip before you try again.";

  /** Changes nothing about a booked trip, free of charge, while the airline doesn't answer. `trouble` is that of the commit. */
  const changeInTheDark = async (trouble: Parameters<TestAirline['trouble']>[0]) => {
    const airline = start(1000);
    const request = { recordLocator: await airline.copyTrip('AHEADX', 'Walker'), lastName: 'Walker' };
    const { told } = await open(airline, '/tabs/my-trips/trip/modify/bags');
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request));
    const store = TestBed.inject(StoreService);
    // Nothing else in this test calls keepAsking(). Without this subscription, the outcome would
    // never be told after the traveller has gone on.
    store.commitLeftOpen$.subscribe(() => void TestBed.inject(InterruptedCommit).keepAsking());
    await airline.trouble(trouble);
    // The status query fails in addition to the commit, so finish() can't learn the outcome and
    // gives up after one second of patience. endTrouble() lifts both troubles.
    await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
    await TestBed.inject(FreeCommit).finish({ refused: 'Not changed.', before: store.snapshot().booking! });
    expect(told).toEqual([UNKNOWN]);
    await airline.endTrouble();
    return { airline, told, store, request };
  };

  // With `lost`, the airline makes the change but its answer goes missing; with 503, the change
  // isn't made. The app can't tell the two apart until the status query works again, so both begin
  // with the same UNKNOWN notice.
  it.each([
    ['was made', { operation: 'commitBookingV2', lost: true }, 'Reservation updated.'],
    ['never arrived', { operation: 'commitBookingV2', status: 503 }, 'Not changed.'],
  ])('tells them later that the change %s, and leaves the next trip in hand', async (_, trouble, outcome) => {
    const { airline, told, store } = await changeInTheDark(trouble);
    const recordLocator = await airline.copyTrip('DEARER', 'Walker');
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking({ recordLocator, lastName: 'Walker' }));
    const { url } = TestBed.inject(Router);
    await vi.waitFor(() => expect(told).toEqual([UNKNOWN, outcome]), 15_000);
    expect([store.snapshot().booking?.recordLocator, TestBed.inject(Router).url]).toEqual([recordLocator, url]);
    expect(TestBed.inject(PendingCommit).last).toBeUndefined();
    // By now the next trip is in hand, and a reset at the airline would hit that one.
    expect(await airline.calls('bookingReset')).toEqual([]);
  });

  it.each([
    ['', false],
    [', also after a reload', true],
  ])('tells them later that they have paid, even if they have paid for another trip since then%s', async (_, isReloaded) => {
    const airline = start();
    let { told } = await open(airline, '/tabs/booking/payment');
    await payInterrupted(airline);
    await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
    TestBed.inject(PendingCommit).leaveOpen();
    void TestBed.inject(InterruptedCommit).keepAsking();
    await sellTrip({ destination: 'CUN' });
    // The later payment becomes `last`, so the first one must live on separately among `earlier`.
    // At the end only the later one is left, because the first has been told.
    TestBed.inject(PendingCommit).keep('commit:next:' + Date.now(), {}, { kind: 'payment' });
    if (isReloaded) {
      // The new app collects its notices in a new list, so `told` must be replaced. The old app's
      // questions don't count any more, and askEarlier() has to take up the first payment from
      // what was kept.
      ({ told } = await open(airline));
      void TestBed.inject(InterruptedCommit).askEarlier();
    }
    await airline.endTrouble();
    await vi.waitFor(() => expect(told).toEqual([LATER_PAID]), 15_000);
    const { last, earlier } = TestBed.inject(PendingCommit);
    expect([last?.redisKey, earlier]).toEqual([expect.stringContaining('next'), []]);
  });

  it.each([
    ['they have paid', false, LATER_PAID],
    ['they still have to pay', true, LATER_HELD],
  ])('tells them later that %s, before they buy the next trip', async (_, isPaidLater, outcome) => {
    const airline = start();
    const { told } = await open(airline, '/tabs/booking/payment');
    // The payment itself is the same in both cases. Only the flag in its memo makes the difference
    // between LATER_PAID and LATER_HELD.
    await payInterrupted(airline, isPaidLater);
    TestBed.inject(PendingCommit).leaveOpen();
    await sellTrip({ destination: 'CUN' });
    // Remembered before the outcome is asked for, to show that the notice leaves the trip that is
    // being bought as it is.
    const { booking } = TestBed.inject(StoreService).snapshot();
    await TestBed.inject(InterruptedCommit).keepAsking();
    await vi.waitFor(() => expect(told).toEqual([outcome]));
    expect([TestBed.inject(StoreService).snapshot().booking, TestBed.inject(Router).url]).toEqual([booking, '/tabs/booking/payment']);
  });
});

describe('when the traveller looks at flights for the next trip before the outcome is known', () => {
  const searchAnew = async () => {
    // The commit is marked as left open while its trip is still in hand. Then the booking is let
    // go and the new trip ended, so the flight list opens last and without a trip.
    TestBed.inject(PendingCommit).leaveOpen();
    await TestBed.inject(BookingResetService).letGo();
    TestBed.inject(NewTrip).end();
    await TestBed.inject(Router).navigateByUrl('/tabs/booking/outbound');
  };

  const payAndSearchAnew = async () => {
    const airline = start();
    const { told } = await open(airline, '/tabs/booking/payment');
    await payInterrupted(airline);
    // Read before the new search, which takes the booking out of the store.
    const { journeyKey } = TestBed.inject(StoreService).snapshot().booking!.journeys[0]!;
    await searchAnew();
    return { told, journeyKey };
  };

  it('tells them that they have paid, and leaves them there', async () => {
    const { told } = await payAndSearchAnew();
    await TestBed.inject(InterruptedCommit).keepAsking();
    await vi.waitFor(() => expect(told).toEqual([LATER_PAID]));
    expect([TestBed.inject(Router).url, TestBed.inject(PendingCommit).last]).toEqual(['/tabs/booking/outbound', undefined]);
  });

  /** Pays for something on a booked trip at this address, and cuts the answer off. */
  const payForBooked = async (url: string) => {
    const airline = start();
    const request = { recordLocator: await airline.copyTrip('AHEADX', 'Walker'), lastName: 'Walker' };
    const { told } = await open(airline, url);
    await firstValueFrom(TestBed.inject(BookingDataService).retrieveBooking(request));
    // Unlike the memo of payInterrupted(), this one names the trip, because a booked trip already
    // has a record locator and a last name by which it can be found again.
    const remember = { kind: 'payment', ...request } as const;
    await cutOff(airline, TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([], { remember }));
    return { airline, told, ...request };
  };

  it('tells them that a flight change is paid, and tells the airline which waiver it has used up', async () => {
    const { airline, told, recordLocator } = await payForBooked('/tabs/my-trips/trip/adjust-journey/payment');
    const waiver = { travelWaiverId: 'storm', travelWaiverOptionTypeId: 'move' };
    const settlement = { bookingKey: 'key', waiver, reason: null, journeyKeys: [] };
    // Kept under the same record locator as in the memo. The traveller stays on the flight list,
    // so reporting the waiver can't depend on the confirmation page being opened.
    TestBed.inject(ChangeSettlement).keep(settlement, recordLocator, { movedFlags: [true], newJourneyKeys: [] });
    await searchAnew();
    await TestBed.inject(InterruptedCommit).keepAsking();
    await vi.waitFor(() => expect(told).toEqual([LATER_PAID]));
    expect(TestBed.inject(Router).url).toBe('/tabs/booking/outbound');
    await vi.waitFor(async () => expect(await airline.calls('bookings/key/redeemed-travel-waivers')).toHaveLength(1));
  });

  it('accepts the new times for which they have paid for another rental car', async () => {
    const { recordLocator } = await payForBooked('/tabs/my-trips/trip/acknowledge-changes/payment');
    // The acceptance is replaced by an empty success, so the test checks only that it is requested
    // once and for the right trip.
    const accept = vi.spyOn(TestBed.inject(ChangeAcceptance), 'acceptOpenCase').mockReturnValue(of(null));
    await searchAnew();
    await TestBed.inject(InterruptedCommit).keepAsking();
    expect(accept).toHaveBeenCalledExactlyOnceWith({ bookingKey: expect.any(String) as string, recordLocator });
  });

  it('leads them to the confirmation if they have chosen the same flights again', async () => {
    const { journeyKey } = await payAndSearchAnew();
    // `fits` picks the flight with the key of the paid one, so the trip in hand matches the
    // payment. In the first test of this group no trip is in hand, and there the traveller stays
    // on the page.
    await sellTrip({ fits: (journey) => journey.journeyKey === journeyKey });
    await TestBed.inject(InterruptedCommit).keepAsking();
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toContain('/tabs/booking/success'));
  });

  it('leaves them there even if the app was started again and is still finding out', async () => {
    const airline = start();
    await open(airline, '/tabs/booking/payment');
    await payInterrupted(airline);
    const { told, learn } = await open(airline, '/tabs/booking/outbound');
    const before = (await airline.calls('bookingStatus')).length;
    await airline.trouble({ operation: 'bookingStatus', late: 500 });
    // Started but not awaited. The status answer takes 500 ms, and the next line waits until the
    // query has been sent, so the new trip ends between the question and its answer.
    const url = learn();
    await vi.waitFor(async () => expect((await airline.calls('bookingStatus')).length).toBeGreaterThan(before));
    TestBed.inject(NewTrip).end();
    expect(await url).toBe('/tabs/booking/outbound');
    await vi.waitFor(() => expect(told).toEqual([LATER_PAID]));
    expect(TestBed.inject(StoreService).snapshot().booking).toBeNull();
  });
});

describe('when the member has logged out before the outcome was known', () => {
  it.each([
    ['paid', 'noah'],
    // Travellers who pay first and sign in afterwards are still the same person.
    ['paid without a login', null],
  ])('tells only the member that they have %s, and forgets the names on their trip', async (_, member) => {
    const airline = start();
    const { told } = await open(airline, '/tabs/booking/payment');
    const { authenticatedSubject, customerNumberSubject } = TestBed.inject(StoreService);
    customerNumberSubject.next(member);
    const booker = { customerNumber: '', given_name: 'Ada', family_name: 'Kline', email: 'ada@example.com', phone: '' };
    // The room is only chosen, not booked, when the payment is cut off. That is why a second
    // notice about the hotel is expected at the end.
    const stay = { hotel: aHotel().getValuesForStorage(), booker };
    await payInterrupted(airline, false, { email: 'ada@example.com', room: { state: 'chosen', price: 196, stay } });
    TestBed.inject(PendingCommit).leaveOpen();
    // This assigns the open commit to the member who logs out, including one that was sent without
    // a login. From here on, only 'noah' may hear of its outcome.
    leaveCommitsTo('noah');
    // Names and email addresses must leave the session storage at once, because the next person
    // may use the same browser session.
    expect(JSON.stringify(sessionStorage)).not.toMatch(/Kline|Ada|ada@/);

    const ask = async (present: string | null) => {
      authenticatedSubject.next(!!present);
      customerNumberSubject.next(present);
      // A notice that must not come can't be waited for. The helper therefore waits until a new
      // status query was sent and no question is running any more, and only then does an empty
      // `told` prove something.
      const before = (await airline.calls('bookingStatus')).length;
      await TestBed.inject(InterruptedCommit).askEarlier();
      await vi.waitFor(async () => expect((await airline.calls('bookingStatus')).length).toBeGreaterThan(before));
      await vi.waitFor(() => expect(TestBed.inject(InterruptedCommit)['asked'].size).toBe(0));
    };
    await ask(null);
    await ask('priya');
    expect(told).toEqual([]);
    await ask('noah');
    // The same question is asked again for the right member, so the silence before was due to who
    // was present and not to a lost memo.
    await vi.waitFor(() => expect(told).toEqual([LATER_PAID, expect.stringContaining('but not the hotel that you chose')]));
    expect(TestBed.inject(Router).url).toBe('/tabs/booking/payment');
  });

  it('leads nobody else to the confirmation after a reload', async () => {
    const airline = start();
    await open(airline, '/tabs/booking/payment');
    TestBed.inject(StoreService).customerNumberSubject.next('noah');
    await payInterrupted(airline);
    const { learn } = await open(airline);
    // Set after the reload and before learn(), so a different member is present when the outcome
    // is looked up. The payment was made as 'noah', so neither the confirmation nor its trip may
    // appear.
    TestBed.inject(StoreService).customerNumberSubject.next('priya');
    expect([await learn(), TestBed.inject(CommittedBooking).trip]).toEqual(['/', null]);
  });
});
