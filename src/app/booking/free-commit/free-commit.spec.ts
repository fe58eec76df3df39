import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { PurchaseEvents } from '../../core/analytics/purchase/purchase-events';
import { BookingCommitService } from '../../core/booking/booking-commit-service';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { changeMemo } from '../../core/booking/pending-commit';
import { PaidStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { FreeCommit } from './free-commit';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Page {}

const REFUSED = 'There was an error updating your reservation.';
const UNKNOWN = "We couldn't confirm your change yet. Please check your trip before you try again.";

/** A booked trip whose bags are being changed free of charge. */
async function start(patience = 20_000) {
  const airline = new TestAirline();
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: patience,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  const purchases = { sendSuccessfulPostBookingPurchase: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([{ path: '**', component: Page }]),
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell } },
      { provide: PurchaseEvents, useValue: purchases },
    ],
  });
  // The app's start-up does the same for codes of the error catalogue.
  TestBed.inject(ErrorService).error$.subscribe(({ message }) => told.push(message));
  const store = TestBed.inject(StoreService);
  const router = TestBed.inject(Router);
  await sellTrip();
  await nameGuests('O’Neill Ruiz');
  const { balanceDue } = store.snapshot().booking!.breakdown!;
  const card = { paymentMethodCode: 'VI', amount: balanceDue, currencyCode: 'USD', installments: 1 };
  const payment = { ...card, paymentFields: { ACCTNO: '4111111111111111' } };
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment]));
  const before = store.snapshot().booking!;
  const { journeyKey } = before.journeys[0]!;
  const page = router.createUrlTree(['/tabs/my-trips/trip/modify/bags'], { queryParams: { journeyKey, lastName: 'Kline' } });
  await router.navigateByUrl(page);
  const trip = router.serializeUrl(
    router.createUrlTree(['/tabs/my-trips/trip', before.recordLocator, journeyKey], { queryParams: { lastName: 'O’Neill Ruiz' } }),
  );
  const finish = () => TestBed.inject(FreeCommit).finish({ refused: REFUSED, before, manifestComment: 'Wheelchair' });
  return { airline, store, router, told, purchases, before, page: router.serializeUrl(page), trip, finish };
}

it('commits once, empties the session and opens the trip', async () => {
  const { airline, store, router, told, purchases, before, trip, finish } = await start();
  expect(await Promise.all([finish(), finish()])).toEqual([true, true]);
  expect(router.url).toBe(trip);
  expect(told).toEqual(['Reservation updated.']);
  expect(store.snapshot().booking).toBeNull();
  const [, commit, ...others] = await airline.calls('commitBookingV2');
  expect(commit!.body).toMatchObject({ variables: { input: { manifestComment: 'Wheelchair', externalReferral: null } } });
  expect(others).toEqual([]);
  const [after, previous] = purchases.sendSuccessfulPostBookingPurchase.mock.lastCall as [typeof before, typeof before];
  expect([after.recordLocator, previous]).toEqual([before.recordLocator, before]);
  const left = await firstValueFrom(TestBed.inject(BookingDataService).getBookingFromState());
  expect(left.data?.booking ?? null).toBeNull();
});

it.each([
  ['opens an unchanged trip once the session is empty', false],
  ['opens no trip if the traveller has gone to another page by then', true],
])('%s', async (_, goesOn) => {
  const { airline, before, trip, router } = await start();
  await airline.trouble({ operation: 'bookingReset', late: 200 });
  const left = TestBed.inject(FreeCommit).leave(before);
  if (goesOn) await router.navigateByUrl('/tabs/home');
  expect(await left).toBe(!goesOn);
  expect(router.url).toBe(goesOn ? '/tabs/home' : trip);
});

it('opens the payment page and commits nothing while the session contains a payment that was never charged', async () => {
  const { airline, store, router, told, before, finish } = await start();
  const unpaid = { paymentKey: 'left by a refused commit', code: 'VI', amounts: { amount: 35 } };
  store.bookingSubject.next({ ...before, payments: [...before.payments!, unpaid] });
  expect(await finish()).toBe(true);
  expect(router.url).toContain('/tabs/my-trips/trip/modify/summary');
  expect([told, (await airline.calls('commitBookingV2')).length]).toEqual([[], 1]);
});

it.each([
  ['the session can not be emptied', { operation: 'bookingReset', status: 500 }],
  ['the session has ended', { operation: 'bookingReset', code: 'H2' }],
  ['the booking can not be read', { operation: 'bookingRetrieve', status: 503, times: 1000 }],
])('doesn’t report a failure once the change is made, even if %s', async (_, trouble) => {
  const { airline, store, router, told, trip, finish } = await start(1000);
  await airline.trouble(trouble);
  expect(await finish()).toBe(true);
  expect([router.url, ...told]).toEqual([trip, 'Reservation updated.']);
  expect(store.snapshot().booking).toBeNull();
});

it.each([
  ['nothing about a trip that is confirmed and paid', PaidStatus.OverPaid, false, []],
  ['a trip that is no longer paid', PaidStatus.UnderPaid, false, ['Confirmed', 'UnderPaid', 'Confirmed', 'PaidInFull']],
  ['nothing about a trip that is paid later', PaidStatus.UnderPaid, true, []],
])('reports %s, and opens it', async (_, paidStatus, isPaidLater, statuses) => {
  const { airline, before, trip, router } = await start();
  const change = { ...changeMemo('freeChange', before, REFUSED), isPaidLater };
  const leadOn = await TestBed.inject(FreeCommit).conclude(change, { ...before, info: { ...before.info, paidStatus } });
  expect(await leadOn()).toBe(true);
  expect(router.url).toBe(trip);
  const reports = airline.reports.filter(({ message }) => message === 'Commit Booking Error');
  const names = ['status', 'paidStatus', 'expectedStatus', 'expectedPaidStatus'];
  expect(reports.flatMap(({ attributes }) => names.map((name) => attributes[name]))).toEqual(statuses);
});

it.each([
  ['the page’s own message', 'X1', REFUSED],
  ['the error catalogue’s message, if there is one', 'B10', 'B10'],
  ['the page’s own message when the session has ended', 'H2', REFUSED],
])('stays on the page and reports a refusal once, with %s', async (_, code, text) => {
  const { airline, store, router, told, page, before, finish } = await start();
  const report = vi.spyOn(TestBed.inject(ErrorService), 'processError');
  await airline.trouble({ operation: 'commitBookingV2', code });
  expect(await finish()).toBe(false);
  expect([router.url, ...told]).toEqual([page, text]);
  expect(report).toHaveBeenCalledOnce();
  expect(store.snapshot().booking).toBe(before);
});

it('opens the trip when somebody else has changed it in the meantime, because every other try would fail', async () => {
  const { airline, store, router, told, trip, finish } = await start();
  await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  expect(await finish()).toBe(true);
  expect([router.url.split('?')[0], ...told]).toEqual([trip.split('?')[0]!.replace(/\/[^/]*$/, ''), 'B36']);
  expect(store.snapshot().booking).toBeNull();
});

it('reports once that the airline refuses a change whose first request was lost', async () => {
  const { airline, router, told, page, finish } = await start(6000);
  await airline.trouble({ operation: 'commitBookingV2', dropped: true });
  await airline.trouble({ operation: 'commitBookingV2', code: 'B13', times: 100 });
  expect(await finish()).toBe(false);
  expect([router.url, ...told]).toEqual([page, 'B13']);
});

it('says so when it is unknown whether the change was made, and opens the trip', async () => {
  const { airline, store, router, told, trip, finish } = await start(1000);
  await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
  expect(await finish()).toBe(true);
  expect([router.url, ...told]).toEqual([trip, UNKNOWN]);
  expect(store.snapshot().booking).toBeNull();
  expect(await airline.calls('bookingReset')).toEqual([]);
});
