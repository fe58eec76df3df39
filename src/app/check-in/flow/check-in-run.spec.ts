import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom, lastValueFrom, of, Subject, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { pollQuickly } from '../../../testing/commit-trip';
import { recordEvents } from '../../../testing/recorded-events';
import { TestFlags } from '../../../testing/test-flags';
import { failureOf, MISSING_CODE } from '../../core/api/failure';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { PendingCommit } from '../../core/booking/pending-commit';
import type { Booking } from '../../core/model/booking/booking';
import { LegStatus } from '../../core/model/wire-enums';
import { TokenRefreshService } from '../../core/session/token-refresh-service';
import { duringCommit } from '../../core/state/during-commit';
import { StoreService } from '../../core/state/store-service';
import { LocationService } from '../../platform/device/location-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { CheckInDataAccessService } from './check-in-data-access-service';
import { CheckInDoubt, MSG_IN_DOUBT } from './check-in-doubt';
import { CheckInService } from './check-in-service';
import { CheckInTripInHand } from './check-in-trip';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Page {}

const UNABLE = 'Sorry, unable to check in at this time. Please try again later.';

/** A trip in hand, on the last page before its guests are checked in. */
async function start(recordLocator: string, lastName: string) {
  const airline = new TestAirline();
  pollQuickly(airline);
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(told.push(text));
  // A toast's id is its position, counted from 1.
  const dismiss = (toast: number) => toast && told.splice(toast - 1, 1);
  const open = vi.fn(() => ({ closed: of(undefined) }));
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags().provider,
      recordEvents().provider,
      provideRouter([{ path: '**', component: Page }]),
      { provide: NotificationService, useValue: { showNotification: tell, showSticky: tell, dismiss } },
      { provide: DialogService, useValue: { open } },
      { provide: LocationService, useValue: { getLocationData: () => of({ latitude: 39.7, longitude: -104.9 }) } },
    ],
  });
  const [checkIn, router, store] = [TestBed.inject(CheckInService), TestBed.inject(Router), TestBed.inject(StoreService)];
  await firstValueFrom(TestBed.inject(TokenRefreshService).refresh());
  const booking = await firstValueFrom(checkIn.retrieveBooking({ recordLocator, lastName }));
  const { journeyKey } = booking.journeys[0]!;
  TestBed.inject(CheckInTripInHand).keep({ recordLocator, lastName, flowOrigin: 'my-trips' });
  await router.navigate(['/tabs/check-in/bags'], { queryParams: { flow: 'checkIn', journeyKey } });
  const page = router.url;
  const pathNow = () => decodeURIComponent(router.url);
  return { airline, told, open, checkIn, store, journeyKey, page, pathNow };
}

it('commits, checks in once, and opens the boarding passes with the guests checked in', async () => {
  const { airline, told, checkIn, store, journeyKey, pathNow } = await start('CHECKN', 'Kline');
  const press = () => checkIn.checkInPassengersWithCommitCheck();
  expect(await Promise.all([press(), press()])).toEqual([true, true]);
  expect([pathNow(), ...told]).toEqual([`/tabs/check-in/boarding-passes/${journeyKey}`, 'Check-in Complete']);
  expect(store.snapshot().booking!.journeys[0]!.segments[0]!.passengerSegment[0]!.value.liftStatus).toBe('CheckedIn');
  expect((await airline.calls('checkin')).length).toBe(1);
  await vi.waitFor(async () => expect(await airline.calls('recordLocation')).toHaveLength(1));
});

it.each([
  ['CHECKN', 'Kline', '/tabs/check-in/guest-info'],
  // Checked in on another device, for example.
  ['BOARDX', 'Bennett', '/tabs/check-in/boarding-passes'],
])('opens the page that %s needs', async (locator, lastName, path) => {
  const { checkIn, store, journeyKey, pathNow } = await start(locator, lastName);
  await checkIn.begin(store.snapshot().booking!, journeyKey, 'next-trip');
  expect(pathNow()).toContain(path);
});

it.each([
  ['the answer is lost after the check-in went through', { operation: 'checkin', lost: true }],
  ['the booking can’t be read afterwards', { operation: 'bookingRetrieve', status: 500, after: 2, times: 9 }],
])('opens the passes of guests who are checked in, even when %s', async (_, trouble) => {
  const { airline, told, checkIn, pathNow } = await start('CHECKN', 'Kline');
  await airline.trouble(trouble);
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(true);
  expect([pathNow().split('/').slice(0, 4).join('/'), ...told]).toEqual(['/tabs/check-in/boarding-passes', 'Check-in Complete']);
});

it.each([
  ['INHIBT', '/tabs/my-trips/trip/INHIBT?lastName=Novak', [], 1],
  ['DOCSCK', '/tabs/check-in/unverified-travel-docs?recordLocator=DOCSCK&lastName=Novak', [], 0],
  ['VISACK', '/tabs/check-in/unverified-travel-docs?recordLocator=VISACK&lastName=Novak', [], 0],
  ['SEATCK', '/tabs/my-trips/trip/SEATCK?lastName=Novak', [UNABLE], 0],
])('tells guests who were refused what to do: %s', async (locator, address, texts, dialogs) => {
  const { told, open, checkIn, store, pathNow } = await start(locator, 'Novak');
  await checkIn.checkInPassengersWithCommitCheck();
  expect([pathNow(), told, open.mock.calls.length, store.snapshot().booking]).toEqual([address, texts, dialogs, null]);
});

it('keeps refused guests on the page until they are told, so that the refusal doesn’t take them away from another one', async () => {
  const { airline, checkIn, store, pathNow } = await start('DOCSCK', 'Novak');
  await airline.trouble({ operation: 'bookingReset', late: 300 });
  const checkedIn = checkIn.checkInPassengersWithCommitCheck();
  await vi.waitFor(async () => expect(await airline.calls('bookingReset')).toHaveLength(1));
  expect([store.commitUnderWay.value, pathNow()]).toEqual([true, expect.stringContaining('/tabs/check-in/bags')]);
  await checkedIn;
  expect([store.commitUnderWay.value, pathNow()]).toEqual([false, expect.stringContaining('/tabs/check-in/unverified-travel-docs')]);
});

it('never says that guests are checked in when the airline has refused without a code', async () => {
  const { airline, told, checkIn, pathNow } = await start('CHECKN', 'Kline');
  await airline.trouble({ operation: 'checkin', status: 500 });
  await checkIn.checkInPassengersWithCommitCheck();
  expect([pathNow(), told]).toEqual(['/tabs/my-trips/trip/CHECKN?lastName=Kline', [UNABLE]]);
});

it('says that the check-in is in doubt when the booking can’t be read, and removes that once the guests are checked in', async () => {
  const { airline, told, checkIn, store, journeyKey, page, pathNow } = await start('CHECKN', 'Kline');
  await airline.trouble({ operation: 'checkin', lost: true });
  const settle = vi.spyOn(TestBed.inject(CheckInDoubt), 'settle').mockResolvedValueOnce(null);
  await checkIn.checkInPassengers(store.snapshot().booking, page);
  expect([pathNow(), told]).toEqual(['/tabs/my-trips/trip/CHECKN?lastName=Kline', [MSG_IN_DOUBT]]);
  settle.mockRestore();
  const booking = await firstValueFrom(checkIn.retrieveBooking({ recordLocator: 'CHECKN', lastName: 'Kline' }));
  await checkIn.checkInPassengers(booking, page);
  expect([pathNow(), told]).toEqual([`/tabs/check-in/boarding-passes/${journeyKey}`, ['Check-in Complete']]);
});

it.each([
  ['checks in the guests', undefined, '/tabs/check-in/boarding-passes/', ['Check-in Complete']],
  [
    'tells guests who were refused that their changes are saved, and leads to their trip,',
    { operation: 'checkin', status: 500 },
    '/tabs/my-trips/trip/CHECKN',
    [UNABLE, 'Your changes are saved, but you aren’t checked in yet.'],
  ],
])('%s after they have paid for a bag, also when a reload has ended on another page', async (_, trouble, address, texts) => {
  const { airline, told, checkIn, store, page, pathNow } = await start('CHECKN', 'Kline');
  if (trouble) await airline.trouble(trouble);
  await TestBed.inject(Router).navigateByUrl('/tabs/home');
  await checkIn.checkInPassengers(store.snapshot().booking, page);
  expect([pathNow(), told]).toEqual([expect.stringContaining(address), texts]);
});

it.each([
  ['opens the passes without a message if they have checked everybody in', true, false, '/tabs/check-in/boarding-passes/', []],
  ['opens the trip if nobody is checked in', false, false, '/tabs/my-trips/trip/CHECKN', ['B36']],
  ['also says after a press on Pay that nothing was charged', true, true, '/tabs/check-in/boarding-passes/', ['Nothing was charged.']],
  [
    'opens the trip after a press on Pay, too',
    false,
    true,
    '/tabs/my-trips/trip/CHECKN',
    ['Your trip has changed in the meantime. Please look at it again. Nothing was charged.'],
  ],
])('when somebody else has changed the trip, %s', async (_, isCheckedIn, isPayment, address, texts) => {
  const { airline, told, checkIn, store, journeyKey, page, pathNow } = await start('CHECKN', 'Kline');
  // The app's start-up does the same for codes of the error catalogue.
  TestBed.inject(ErrorService).error$.subscribe(({ message }) => told.push(message));
  if (isCheckedIn) await firstValueFrom(TestBed.inject(CheckInDataAccessService).checkin('CHECKN', journeyKey));
  if (!isPayment) await airline.trouble({ operation: 'commitBookingV2', code: 'B36' });
  const { booking } = store.snapshot();
  expect(await (isPayment ? checkIn.leadOnUnpaid(booking, page) : checkIn.checkInPassengersWithCommitCheck())).toBe(true);
  expect([pathNow(), told]).toEqual([expect.stringContaining(address), texts]);
});

it('tells guests only that they are checked in, even if the page with their passes can’t be opened', async () => {
  const { told, checkIn } = await start('CHECKN', 'Kline');
  vi.spyOn(TestBed.inject(Router), 'navigate').mockRejectedValueOnce(new TypeError('Failed to fetch dynamically imported module'));
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(false);
  expect(told).toEqual(['Check-in Complete']);
});

it('remembers the commit until its outcome is known, so that a reload can find it out', async () => {
  const { airline, checkIn } = await start('CHECKN', 'Kline');
  await airline.trouble({ operation: 'bookingStatus', late: 500 });
  const pending = TestBed.inject(PendingCommit);
  const isCheckedIn = checkIn.checkInPassengersWithCommitCheck();
  await vi.waitFor(() => expect(pending.last).toMatchObject({ kind: 'checkIn', recordLocator: 'CHECKN', lastName: 'Kline' }));
  expect([await isCheckedIn, pending.last]).toEqual([true, undefined]);
});

it('sends no second commit while the app finds out about one that a reload has cut off', async () => {
  const { airline, checkIn, store } = await start('CHECKN', 'Kline');
  const earlier = new Subject<void>();
  const learning = duringCommit(store, () => earlier).subscribe();
  const isCheckedIn = checkIn.checkInPassengersWithCommitCheck();
  earlier.next();
  expect([await isCheckedIn, await airline.calls('commitBookingV2')]).toEqual([false, []]);
  learning.unsubscribe();
});

it.each(['X1', 'H2'])('stays on the page and checks nobody in when the commit is refused with "%s"', async (code) => {
  const { airline, told, checkIn, page, store } = await start('CHECKN', 'Kline');
  await airline.trouble({ operation: 'commitBookingV2', code });
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(false);
  expect([TestBed.inject(Router).url, told, await airline.calls('checkin'), store.commitUnderWay.value]).toEqual([
    page,
    [UNABLE],
    [],
    false,
  ]);
});

it('says that nobody knows yet whether the changes are made when the commit’s outcome is unknown, and can safely try again', async () => {
  const { airline, told, checkIn, store, journeyKey, page, pathNow } = await start('CHECKN', 'Kline');
  airline.environment.kvqConfig.bookingCommitPollSettings!.maxPollDurationMilliseconds = 500;
  const paid = () => store.snapshot().booking!.payments!.map(({ amounts }) => amounts!.amount);
  const before = paid();
  await airline.trouble({ operation: 'bookingStatus', status: 503, times: 1000 });
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(false);
  expect([TestBed.inject(Router).url, told]).toEqual([page, [expect.stringContaining('don’t know yet whether your changes went through')]]);
  await airline.endTrouble();
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(true);
  expect([pathNow(), told, paid()]).toEqual([`/tabs/check-in/boarding-passes/${journeyKey}`, ['Check-in Complete'], before]);
});

it.each([
  ['a payment that was never charged', 0],
  ['one for a bag that the guest has removed again', -35],
])('opens the payment’s summary and commits nothing while the session contains %s', async (_, balanceDue) => {
  const { airline, told, checkIn, store, journeyKey, pathNow } = await start('CHECKN', 'Kline');
  const booking = store.snapshot().booking!;
  const unpaid = { paymentKey: 'left by a refused commit', code: 'VI', amounts: { amount: 35 } };
  store.bookingSubject.next({
    ...booking,
    breakdown: { ...booking.breakdown, balanceDue },
    payments: [...(booking.payments ?? []), unpaid],
  });
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(true);
  expect(pathNow()).toBe(`/tabs/check-in/summary?flow=checkIn&journeyKey=${journeyKey}`);
  expect([told, await airline.calls('commitBookingV2'), await airline.calls('checkin')]).toEqual([[], [], []]);
});

it('reads the booking to find out what a refusal without a code means', async () => {
  const { told, checkIn, pathNow } = await start('PASSES', 'Vidal');
  const refused$ = throwError(() => failureOf({ code: MISSING_CODE, message: 'Busy' }));
  vi.spyOn(TestBed.inject(CheckInDataAccessService), 'checkin').mockReturnValue(refused$);
  expect(await checkIn.checkInPassengersWithCommitCheck()).toBe(true);
  expect([pathNow().split('/')[3], ...told]).toEqual(['boarding-passes', 'Check-in Complete']);
});

it('neither navigates nor checks in once the traveller has left the page', async () => {
  const { airline, checkIn } = await start('CHECKN', 'Kline');
  await airline.trouble({ operation: 'tripInformationStatusv2Batch', late: 300 });
  const way = checkIn.determineNextPageAndNavigate();
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/tabs/home');
  expect([await way, router.url]).toEqual([false, '/tabs/home']);
});

it.each([
  ['a trip that leaves today', 'CHECKN', 'Kline', { goToBoardingPasses: false }, []],
  ['guests who are all checked in', 'PASSES', 'Vidal', { goToBoardingPasses: true }, []],
  ['a trip in six weeks', 'AHEADX', 'Kline', undefined, [UNABLE]],
  ['guests who don’t acknowledge the rules of conduct', 'WATCHD', 'Park', null, []],
])('finds out whether check-in is possible for %s', async (_, recordLocator, lastName, expected, texts) => {
  const { told, checkIn, store } = await start('INHIBT', 'Novak');
  const ready = await firstValueFrom(checkIn.runCheckInReadyTest({ recordLocator, lastName }), { defaultValue: undefined });
  expect(ready && { goToBoardingPasses: ready.goToBoardingPasses }).toEqual(expected);
  // Only a trip that can continue stays in the session.
  expect([told, store.snapshot().booking?.recordLocator]).toEqual([texts, expected ? recordLocator : undefined]);
});

const withPet = (booking: Booking): Booking => ({
  ...booking,
  journeys: booking.journeys.map((journey) => ({
    ...journey,
    segments: journey.segments.map((segment) => ({
      ...segment,
      passengerSegment: segment.passengerSegment.map(({ key, value }) => ({
        key,
        value: { ...value, ssrs: [{ ssrCode: 'PETC', ssrKey: 'pet' }] },
      })),
    })),
  })),
});

it.each([
  ['from the trip', (checkIn: CheckInService, trip: Booking) => checkIn.begin(trip, trip.journeys[0]!.journeyKey, 'my-trips')],
  [
    'by the search',
    (checkIn: CheckInService, trip: Booking) => lastValueFrom(checkIn.processBookingForCheckIn(trip), { defaultValue: true }),
  ],
])('sends a guest with a pet to the counter as soon as they begin the check-in %s', async (_, begin) => {
  const { told, checkIn, store, pathNow } = await start('CHECKN', 'Kline');
  const tripInHand = TestBed.inject(CheckInTripInHand);
  tripInHand.keep({ recordLocator: 'TRIOCK', lastName: 'Park' });
  expect(await begin(checkIn, withPet(store.snapshot().booking!))).toBe(true);
  expect([pathNow(), told, store.snapshot().booking]).toEqual(['/tabs/check-in/at-counter', [], null]);
  // The counter's page leads back to this trip.
  expect(tripInHand.trip?.recordLocator).toBe('CHECKN');
});

it('tells guests who have paid for a pet on the way that it is saved, and sends them to the counter', async () => {
  const { airline, told, checkIn, store, page, pathNow } = await start('CHECKN', 'Kline');
  expect(await checkIn.checkInPassengers(withPet(store.snapshot().booking!), page)).toBe(true);
  expect([pathNow(), told, await airline.calls('checkin')]).toEqual([
    '/tabs/check-in/at-counter',
    ['Your changes are saved, but you aren’t checked in yet.'],
    [],
  ]);
});

const canceled = ({ journeys, ...booking }: Booking): Booking => ({
  ...booking,
  journeys: journeys.map((journey) => ({
    ...journey,
    segments: journey.segments.map((segment) => ({
      ...segment,
      legs: segment.legs.map((leg) => ({ ...leg, legInfo: { ...leg.legInfo, status: LegStatus.Canceled } })),
    })),
  })),
});

it.each<[string, string[], (checkIn: CheckInService, trip: Booking, page: string) => Promise<boolean>]>([
  ['began', [], (checkIn, trip) => checkIn.begin(trip, trip.journeys[0]!.journeyKey, 'next-trip')],
  ['confirm the check-in', [], (checkIn) => checkIn.checkInPassengersWithCommitCheck()],
  ['have paid', ['Your changes are saved, but you aren’t checked in yet.'], (checkIn, trip, page) => checkIn.checkInPassengers(trip, page)],
])('checks nobody in for a flight that is canceled when they %s, and opens the trip', async (_, saved, proceed) => {
  const { airline, told, checkIn, store, page, pathNow } = await start('CHECKN', 'Kline');
  const trip = canceled(store.snapshot().booking!);
  vi.spyOn(TestBed.inject(BookingDataService), 'readCommitted').mockReturnValue(of(trip));
  expect(await proceed(checkIn, trip, page)).toBe(true);
  expect(pathNow()).toContain('/tabs/my-trips/trip/CHECKN');
  expect(told).toEqual([...saved, expect.stringMatching(/^We're sorry, flight Q3\d+ to \w{3} won't leave\.$/)]);
  expect([await airline.calls('commitBookingV2'), await airline.calls('checkin')]).toEqual([[], []]);
});

it('doesn’t check guests in for the way back by the search when the flight before it is canceled', async () => {
  const { told, checkIn, store } = await start('GROUND', 'Sato');
  const [lost] = store.snapshot().booking!.journeys;
  const open = await firstValueFrom(checkIn.retrieveBooking({ recordLocator: 'CHECKN', lastName: 'Kline' }));
  const ready$ = checkIn.processBookingForCheckIn({ ...open, journeys: [lost!, open.journeys[0]!] });
  expect(await lastValueFrom(ready$, { defaultValue: 'refused' })).toBe('refused');
  expect(told).toEqual([expect.stringMatching(/won't leave\. My Trips shows your choices\.$/)]);
});

it('asks for the acknowledgement of the rules unless the guest has to go to the counter anyway', async () => {
  const { open, checkIn, store } = await start('CHECKN', 'Kline');
  const booking = store.snapshot().booking!;
  const ask = ({ journeys }: Booking) => firstValueFrom(checkIn.acknowledgeRules('CHECKN', journeys[0]));
  expect([await ask(withPet(booking)), open.mock.calls.length]).toEqual([true, 0]);
  expect([await ask(booking), open.mock.calls.length]).toEqual([undefined, 1]);
});
