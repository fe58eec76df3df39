import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { first, firstValueFrom, of, skip, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking, aJourney } from '../../../testing/bookings';
import { fillIn } from '../../../testing/fill-in';
import { aLoadedTrip } from '../../../testing/loaded-trip';
import { enterPage } from '../../../testing/page-visit';
import { recordEvents } from '../../../testing/recorded-events';
import { shownText } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { UNCONFIRMED } from '../../booking/free-commit/unconfirmed-change';
import { BookingInitService } from '../../core/api/booking-init-service';
import { failureOf, NO_ANSWER } from '../../core/api/failure';
import { AfterChange } from '../../core/booking/after-change';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { TRIP_CHANGED } from '../../core/booking/news-of';
import type { SelfServableInfo } from '../../core/booking/self-service/self-servable-info';
import { NOTHING_OPEN, SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import { SelfServeApiService } from '../../core/booking/self-service/self-serve-api-service';
import type { AddOn } from '../../core/model/booking/booking';
import { SelfServableChoice } from '../../core/model/booking/request-codes';
import { AddOnStatus, AddOnType, CollectType } from '../../core/model/wire-enums';
import { MobileReimburseRoutes } from '../../core/navigation/routes';
import { AdditionalInfoService } from '../../core/seats/additional-info-service';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { TripReader } from '../trip/trip-reader';
import { ReimburseService } from './reimburse-service';
import { ReimburseSuccessPage } from './reimburse-success-page';
import { ReimburseSummaryPage } from './reimburse-summary-page';

const { REFUND, CREDIT } = SelfServableChoice;
/** Of its price of $110, $20 are due at the rental desk. */
const car: { value: AddOn }[] = [
  {
    value: {
      type: AddOnType.Car,
      status: AddOnStatus.Active,
      summary: { total: 110, description: 'Minivan' },
      charges: [{ collection: CollectType.ExternalChargeable, amount: 20 }],
    },
  },
];

async function open({ choices = [REFUND, CREDIT], addOns = [] as typeof car, flags = [true, true], paidWith = 'VI' }) {
  const resolve = vi.fn<SelfServeApiService['resolve']>(() => of({}));
  const selfServableInfo = { selfServableReason: SelfServableReason.Iroped, selfServableChoices: choices, scheduleChanges: [] };
  const openCases = new Map<string, SelfServableInfo>([['key', selfServableInfo]]);
  const getBookingSelfServableInfo = () => of(openCases);
  const navigateRoot = vi.fn(() => Promise.resolve(true));
  const showNotification = vi.fn<NotificationService['showNotification']>();
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      recordEvents().provider,
      new TestFlags({}).provider,
      { provide: SelfServeApiService, useValue: { resolve, getBookingSelfServableInfo } },
      { provide: NavController, useValue: { navigateForward: () => Promise.resolve(true), navigateRoot } },
      { provide: NotificationService, useValue: { showNotification, showSticky: showNotification, dismiss: () => undefined } },
      { provide: AnalyticsService, useValue: {} },
      { provide: BrowserService, useValue: {} },
      { provide: DialogService, useValue: { open: () => ({ closed: of(true) }) } },
    ],
  });
  const journeys = ['out', 'back'].map((journeyKey) => aJourney({ journeyKey }));
  const payments = [{ code: paidWith, amounts: { amount: 90 } }];
  const breakdown = { balanceDue: 0, totalAmount: 90 };
  const booking = aBooking({ recordLocator: 'NOSUCH', bookingKey: 'key', journeys, addOns, payments, breakdown });
  TestBed.inject(StoreService).authenticatedSubject.next(true);
  const reimburse = TestBed.inject(ReimburseService);
  vi.spyOn(TestBed.inject(BookingInitService), 'waitForToken').mockReturnValue(of('token'));
  vi.spyOn(TestBed.inject(AdditionalInfoService), 'getBookingWithAdditionalInfo').mockReturnValue(of(booking));
  vi.spyOn(TestBed.inject(TripReader), 'addStatus').mockReturnValue(of(aLoadedTrip({ booking, selfServableInfo })));
  reimburse.beginReimburse({ recordLocator: 'NOSUCH', lastName: 'Kim' });
  await firstValueFrom(reimburse.initializeService());
  await reimburse.startReimburseJourneys(flags, reimburse.decideCar(flags));
  const fixture = TestBed.createComponent(ReimburseSummaryPage);
  await enterPage(fixture);
  const text = () => shownText(fixture.nativeElement as HTMLElement);
  return { openCases, resolve, text, navigateRoot, showNotification, reimburse, ...fillIn(fixture) };
}

it.each([
  ['only a credit is offered, also with a car', { choices: [CREDIT], addOns: car }, 'Credit and Refund Payment', CREDIT],
  ['only a refund is offered', { choices: [REFUND] }, 'Refund Original Payment', REFUND],
  ['both are offered and a car is cancelled too', { addOns: car }, 'Refund Original Payment', REFUND],
])('sends the airline only a choice that it offers, when %s', async (_, trip, name, choice) => {
  const { press, resolve } = await open(trip);
  await press(name);
  expect(resolve).toHaveBeenCalledExactlyOnceWith(SelfServableReason.Iroped, { bookingKey: 'key', choice, journeyKey: undefined });
});

it('shows for a car only what comes back, because the rest was due at the rental desk', async () => {
  const { text } = await open({ addOns: car });
  expect(text()).toContain('1 Extra Removed Minivan $90');
});

it('succeeds once the airline has reimbursed the flight, even if the trip can’t be read any more', async () => {
  const { press, resolve, navigateRoot, reimburse } = await open({ flags: [false, true] });
  const follow = vi.spyOn(TestBed.inject(AfterChange), 'follow');
  await press('Get Flight Credit');
  expect(resolve.mock.lastCall?.[1].journeyKey).toBe('back');
  await vi.waitFor(() => expect(navigateRoot).toHaveBeenCalledExactlyOnceWith(MobileReimburseRoutes.Success, expect.anything()));
  expect(reimburse.reimbursement()).toMatchObject({ method: 'credit', isReimbursed: [false, true] });
  // The other flight's boarding pass is still needed.
  expect(follow.mock.lastCall?.[1]?.journeys.map(({ journeyKey }) => journeyKey)).toEqual(['out']);
});

it('promises and confirms no flight credit when only points come back', async () => {
  const { press, navigateRoot } = await open({ paidWith: 'LY' });
  await press('Get TavroPoints');
  await vi.waitFor(() => expect(navigateRoot).toHaveBeenCalledOnce());
  const success = TestBed.createComponent(ReimburseSuccessPage);
  await enterPage(success);
  const text = shownText(success.nativeElement as HTMLElement);
  expect(text).toContain('TavroPoints Confirmed');
  expect(text).not.toMatch(/flight credit/i);
});

it.each([
  ['is reimbursed', of({}), 'Your flight is canceled, and your refund or credit is on its way.'],
  ['may be reimbursed', throwError(() => failureOf({ code: NO_ANSWER })), UNCONFIRMED],
])('tells travellers who log out in another tab meanwhile that their flight %s', async (_, answer, text) => {
  const { press, resolve, navigateRoot, showNotification } = await open({});
  const { commitUnderWay, onLogOutSubject } = TestBed.inject(StoreService);
  // The log-out waits for the airline's answer.
  commitUnderWay
    .pipe(
      skip(1),
      first((isUnderWay) => !isUnderWay),
    )
    .subscribe(() => onLogOutSubject.next());
  resolve.mockReturnValueOnce(answer);
  await press('Refund Original Payment');
  await vi.waitFor(() => expect(showNotification.mock.calls.map(([told]) => told)).toEqual([text]));
  expect(navigateRoot).not.toHaveBeenCalled();
});

it('stays on the page and reports it when the airline refuses', async () => {
  const { press, resolve, navigateRoot, showNotification, button } = await open({});
  resolve.mockReturnValueOnce(throwError(() => failureOf({ code: 'SS1' })));
  await press('Refund Original Payment');
  await vi.waitFor(() => expect(button('Refund Original Payment').disabled).toBe(false));
  expect(showNotification.mock.lastCall?.[0]).toContain('Unable to reimburse your flight');
  expect(navigateRoot).not.toHaveBeenCalled();
});

it('opens the trip instead of listing its flights when the guests have accepted the changes on another device', async () => {
  const { navigateRoot, showNotification, reimburse } = await open({});
  vi.spyOn(TestBed.inject(TripReader), 'addStatus').mockReturnValue(of(aLoadedTrip({ selfServableInfo: NOTHING_OPEN })));
  reimburse.beginReimburse({ recordLocator: 'NOSUCH', lastName: 'Kim' });
  const loading = reimburse.initializeService().subscribe();
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  expect(showNotification.mock.lastCall?.[0]).toContain('Your trip has changed in the meantime.');
  expect(navigateRoot).toHaveBeenCalledExactlyOnceWith(['/tabs/my-trips/trip', 'NOSUCH'], { queryParams: { lastName: 'Kim' } });
  loading.unsubscribe();
});

it('gives back no flight that has a new time since it was shown, because the airline no longer knows it by its old key', async () => {
  const { press, resolve, navigateRoot, showNotification, reimburse } = await open({ flags: [false, true] });
  const journeys = ['out', 'back later'].map((journeyKey) => aJourney({ journeyKey }));
  vi.spyOn(TestBed.inject(BookingDataService), 'readCommitted').mockReturnValue(of(aBooking({ journeys })));
  await press('Get Flight Credit');
  await vi.waitFor(() => expect(navigateRoot).toHaveBeenCalledOnce());
  expect(showNotification.mock.calls.map(([text]) => text)).toEqual([TRIP_CHANGED]);
  expect(navigateRoot).toHaveBeenCalledWith(['/tabs/my-trips/trip', 'NOSUCH'], { queryParams: { lastName: 'Kim' } });
  expect([resolve.mock.calls, reimburse.trip()]).toEqual([[], null]);
});

it('opens the trip when its flights were already reimbursed on another device, because every other try would be refused', async () => {
  const { openCases, press, resolve, navigateRoot, showNotification, reimburse } = await open({});
  resolve.mockReturnValueOnce(throwError(() => failureOf({ code: 'SS1' })));
  openCases.set('key', NOTHING_OPEN);
  await press('Refund Original Payment');
  await vi.waitFor(() => expect(showNotification).toHaveBeenCalledOnce());
  expect(showNotification.mock.lastCall?.[0]).toContain('Your trip has changed in the meantime.');
  expect(navigateRoot).toHaveBeenCalledExactlyOnceWith(['/tabs/my-trips/trip', 'NOSUCH'], { queryParams: { lastName: 'Kim' } });
  expect(reimburse.trip()).toBeNull();
});
