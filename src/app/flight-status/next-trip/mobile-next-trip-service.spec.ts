/*
 * Tests the next-trip service against a fake source, network, notifications and router, on a faked
 * clock that begins at `NOW`. `start` builds the service, records in `shown` what it displays and,
 * unless told otherwise, signs the traveller in, which already causes a search. That search finds
 * nothing by default, hence the 'none' at the start of many expected lists. The tests then give
 * `find` and `renew` other answers, move the clock or send events. The last ones call the
 * functions behind the trip's data directly, without a service.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { of, Subject, throwError } from 'rxjs';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { NOTHING_OPEN, SelfServableReason } from '../../core/booking/self-service/self-servable-info';
import type { User } from '../../core/model/account';
import type { Booking } from '../../core/model/booking/booking';
import { BookingChannelType, LiftStatus } from '../../core/model/wire-enums';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NetworkService } from '../../platform/network/network-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { AppStorageKey } from '../../platform/storage/storage-keys';
import { nextTripDepartureIsMoreThan96HoursAway, nextTripDepartureIsWithin48Hours } from './departure-windows';
import { MobileNextTripService } from './mobile-next-trip-service';
import type { NextTripDisplayData } from './next-trip-data';
import { nextTripData, tripHasBoardingPass } from './next-trip-data';
import { nextTripEntry } from './next-trip-entry';
import { NextTripSource } from './next-trip-source';

const HOUR = 3_600_000;
const NOW = Date.parse('2024-05-01T12:00:00Z');

/**
 * A time without a zone, as bookings have it: 3 hours from `NOW` is '2024-05-01T15:00:00'. The
 * journeys below have a time variant of 0, so their local time equals UTC.
 */
const localTime = (hours: number) => new Date(NOW + hours * HOUR).toISOString().slice(0, 19);
/**
 * The flight takes three hours, so a journey with -2 hours is in the air and lands in one hour,
 * while one with -10 landed seven hours ago. Its guests aren't checked in.
 */
const journeyIn = (hours: number, journeyKey = 'next') =>
  aJourney({
    journeyKey,
    segments: [
      aSegment({
        passengerSegment: aboard({ liftStatus: LiftStatus.Default }),
        legs: [
          aLeg({
            legKey: `${journeyKey} leg`,
            designator: { departure: localTime(hours), arrival: localTime(hours + 3) },
            legInfo: { departureTimeVariant: 0, arrivalTimeVariant: 0 },
          }),
        ],
      }),
    ],
  });
/**
 * The `!` holds only while a journey is still to arrive, since `nextTripData` gives undefined
 * otherwise. It reads the faked clock, so a trip must be built before the clock is moved past its
 * arrival.
 */
const tripOf = (booking: Partial<Booking>) =>
  nextTripData(aBooking({ bookingKey: 'key', recordLocator: 'AHEADX', ...booking }), NOTHING_OPEN, {}, Date.now())!;
const tripIn = (hours: number) => tripOf({ journeys: [journeyIn(hours)] });

/**
 * Reads and writes the browser's storage directly, under the prefix that Capacitor's storage
 * plugin puts before its keys on the web.
 */
const keep = (entry: object) => localStorage.setItem(`CapacitorStorage.${AppStorageKey.NextTripCache}`, JSON.stringify(entry));
const kept = () => localStorage.getItem(`CapacitorStorage.${AppStorageKey.NextTripCache}`);

type Found = NextTripDisplayData | undefined;

async function start({ url = '/tabs/home', isOnline = true, isSignedIn = true } = {}) {
  // The defaults are quiet: a search finds nothing, and a refresh returns the known trip
  // unchanged. Both answer synchronously, so tests can check the result right after a call.
  const find = vi.fn<() => Observable<Found>>(() => of(undefined));
  const renew = vi.fn<(known: NextTripDisplayData) => Observable<NextTripDisplayData>>((known) => of(known));
  const showSticky = vi.fn(() => Promise.resolve({ toastId: 1 }));
  const dismiss = vi.fn();
  const processError = vi.fn();
  // A plain object whose `url` tests can change, with a subject through which they announce a
  // navigation.
  const router = { url, events: new Subject<unknown>() };
  TestBed.configureTestingModule({
    providers: [
      { provide: NextTripSource, useValue: { find, renew } },
      { provide: NetworkService, useValue: { networkConnection$: of({ connected: isOnline }) } },
      { provide: NotificationService, useValue: { showSticky, dismiss } },
      { provide: ErrorService, useValue: { processError } },
      { provide: Router, useValue: router },
    ],
  });
  const store = TestBed.inject(StoreService);
  const service = TestBed.inject(MobileNextTripService);
  const shown: string[] = [];
  // Subscribes before the stored trip is read and before the sign-in, so that `shown` has the very
  // first emission too. ' open' marks a trip whose check-in is open.
  service.nextTripDisplayData$.subscribe(({ statusResult, eligibleForCheckIn }) =>
    shown.push(statusResult ? `${statusResult.journey.journeyKey}${eligibleForCheckIn ? ' open' : ''}` : 'none'),
  );
  // Gives the service time to read the stored trip before the traveller signs in.
  await vi.advanceTimersByTimeAsync(1);
  const signIn = () => {
    store.authenticatedSubject.next(true);
    store.userSubject.next({} as User);
  };
  if (isSignedIn) signIn();
  return { service, store, shown, find, renew, showSticky, dismiss, processError, router, signIn };
}

beforeEach(() => vi.useFakeTimers({ now: NOW }));

// The third answer equals the first, so it may be compared only with what is displayed now, not
// with a trip seen earlier. Storing is asynchronous, which is why the last line waits.
it('shows a trip again after it was gone in between', async () => {
  const { service, shown, find } = await start();
  for (const found of [tripIn(100), undefined, tripIn(100)]) {
    find.mockReturnValueOnce(of(found));
    service.findNextTrip();
  }
  expect(shown).toEqual(['none', 'next', 'none', 'next']);
  await vi.waitFor(() => expect(kept()).toContain('AHEADX'));
});

it('doesn’t emit an unchanged trip again, but restarts its age', async () => {
  const { service, shown, find } = await start();
  // Builds a new object for each search, so the trips are equal in content but not in identity.
  find.mockImplementation(() => of(tripIn(100)));
  service.findNextTrip();
  await vi.advanceTimersByTimeAsync(5 * 60_000);
  expect(service.minutesAgo()).toBe(5);
  service.findNextTrip();
  expect(service.minutesAgo()).toBe(0);
  expect(shown).toEqual(['none', 'next']);
});

it.each([
  ['returns to the app', ({ store }: Awaited<ReturnType<typeof start>>) => store.appIsOpenSubject.next(true)],
  ['opens another page', ({ router }: Awaited<ReturnType<typeof start>>) => router.events.next(new NavigationEnd(1, '/', '/'))],
])('knows how old the trip is as soon as the traveller %s, although timers stand still while the phone sleeps', async (_, wake) => {
  // `setSystemTime` moves the clock without running timers, just like a phone that sleeps. Nine
  // hours are 540 minutes, and the age has to be right immediately after the event, without
  // waiting for a tick.
  const all = await start();
  vi.setSystemTime(NOW + 9 * HOUR);
  wake(all);
  expect(all.service.minutesAgo()).toBe(540);
});

describe('the stored trip', () => {
  // Starts signed out so that the failing answer is in place before the sign-in searches. The
  // stored trip stays on display, and its 180 minutes are the three hours since its confirmation.
  it('is as old as its last confirmation when the search fails', async () => {
    keep(nextTripEntry(tripIn(100), NOW - 3 * HOUR));
    const { service, shown, find, processError, signIn } = await start({ isSignedIn: false });
    find.mockReturnValueOnce(throwError(() => new Error('No answer')));
    signIn();
    expect([shown, service.minutesAgo()]).toEqual([['next'], 180]);
    expect(processError).toHaveBeenCalledOnce();
  });

  // Offline, because a successful search would also set the age to 0 and hide what happens to the
  // missing time.
  it('counts its age from now when it was stored without a time', async () => {
    const { confirmedAt: _, ...old } = nextTripEntry(tripIn(100), NOW - 3 * HOUR);
    keep(old);
    const { service, shown } = await start({ isOnline: false });
    expect([shown, service.minutesAgo()]).toEqual([['next'], 0]);
  });

  // The flight leaves one hour before `NOW` and lands two hours after it, so at 27 hours both are
  // more than a day past. The entry is built before the clock moves, while the trip is still under
  // way. The expired trip is neither displayed nor kept.
  it('expires a day after the trip, and doesn’t stop the search', async () => {
    keep(nextTripEntry(tripIn(-1), NOW));
    vi.setSystemTime(NOW + 27 * HOUR);
    const { shown, find, signIn } = await start({ isSignedIn: false });
    expect([shown, kept()]).toEqual([[], null]);
    find.mockReturnValueOnce(of(tripIn(100)));
    signIn();
    expect(shown).toEqual(['next']);
  });

  // The document number is on both the guest and the infant, so a copy left in either place fails
  // the test. The infant's first name must be gone as well, while the guest's last name stays.
  it('contains no travel documents, and of the guests’ names only what opens the trip', () => {
    const travelDocuments = [{ number: 'X4712' }];
    const guests = [{ travelDocuments, name: { last: 'Sato' }, infant: { name: { first: 'Emi' }, travelDocuments } }];
    const trip = tripOf({ journeys: [journeyIn(100)], passengers: aBooking({ guests }).passengers });
    const text = JSON.stringify(nextTripEntry(trip, NOW));
    expect(text).toContain('Sato');
    expect(text).not.toMatch(/Emi|X4712/);
  });
});

// The answer is a subject that hasn't emitted when `done` is checked, so the callback must come
// from the change itself. The late answer is then neither displayed nor stored; the last
// millisecond leaves time for a write to show up.
it.each([
  ['signs out', (store: StoreService) => store.authenticatedSubject.next(false)],
  ['changes the trip', () => TestBed.inject(MobileNextTripService).deleteCachedNextTrip()],
])('ignores the answer for a traveller who %s in the meantime, and calls back', async (_, change) => {
  const { service, store, shown, find } = await start();
  const answer = new Subject<Found>();
  const done = vi.fn();
  find.mockReturnValueOnce(answer);
  service.findNextTrip(done);
  change(store);
  expect([done.mock.calls.length, service.findingNextTrip]).toEqual([1, false]);
  answer.next(tripIn(100));
  await vi.advanceTimersByTimeAsync(1);
  expect([shown, kept()]).toEqual([['none'], null]);
});

// The first search never completes, yet its callback comes first: being replaced ends it. Its
// answer arrives after the newer one and must not overwrite it.
it('uses the answer to the newer of two searches, and calls back for both', async () => {
  const { service, shown, find } = await start();
  const [first, second] = [new Subject<Found>(), new Subject<Found>()];
  find.mockReturnValueOnce(first).mockReturnValueOnce(second);
  const ended: string[] = [];
  service.findNextTrip(() => ended.push('first'));
  service.findNextTrip(() => ended.push('second'));
  second.next(tripOf({ journeys: [journeyIn(100, 'newer')] }));
  second.complete();
  first.next(tripIn(100));
  expect([shown, ended]).toEqual([['none', 'newer'], ['first', 'second']]); // prettier-ignore
});

// The single search covers both waiting calls and the one that the sign-in causes by itself.
it('searches only once after a sign-in, however often the app has come back', async () => {
  const { service, find, signIn } = await start({ isSignedIn: false });
  service.findNextTrip();
  service.findNextTrip();
  signIn();
  expect(find).toHaveBeenCalledOnce();
});

// Uses one callback for both halves, hence the count of 2 at the end. The module is reset in
// between because `start` configures it anew. In the second half nobody signs in, and the wait is
// over after 30 seconds at the latest.
it('sends nothing offline, and stops waiting for a sign-in that never comes', async () => {
  const offline = await start({ isOnline: false });
  const done = vi.fn();
  offline.service.findNextTrip(done);
  expect([offline.find.mock.calls.length, done.mock.calls.length]).toEqual([0, 1]);
  TestBed.resetTestingModule();
  const { service } = await start({ isSignedIn: false });
  service.findNextTrip(done);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(done).toHaveBeenCalledTimes(2);
});

describe('every minute', () => {
  // Displays a trip first and then clears the counted calls, which leaves the answers in place.
  // The refresh is started twice on purpose: a second timer would double the counts in the tests
  // below.
  const startWithTrip = async (hours: number, url?: string) => {
    const all = await start({ url });
    all.find.mockReturnValue(of(tripIn(hours)));
    all.service.findNextTrip();
    all.find.mockClear();
    all.service.safeStartBackgroundRefresh();
    all.service.safeStartBackgroundRefresh();
    return all;
  };
  const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);

  // Two minutes make two refreshes, where two timers would make four. After the stop the count
  // stays at 2.
  it('refreshes the trip with a single timer, until it is stopped', async () => {
    const { service, renew } = await startWithTrip(100);
    await minutes(2);
    expect(renew).toHaveBeenCalledTimes(2);
    service.safeStopBackgroundRefresh();
    await minutes(2);
    expect(renew).toHaveBeenCalledTimes(2);
  });

  // In nine minutes the refreshes 1 to 4 and 6 to 9 renew the status, which makes 8, and the fifth
  // searches and fails. The tenth searches again and finds the journey under its new key.
  it('searches at every fifth refresh, even after a failed search, because a status never tells of the flight’s new keys', async () => {
    const { find, renew, shown } = await startWithTrip(100);
    find.mockReturnValueOnce(throwError(() => new Error('No answer')));
    find.mockReturnValueOnce(of(tripOf({ journeys: [journeyIn(101, 'later')] })));
    await minutes(9);
    expect([find.mock.calls.length, renew.mock.calls.length, shown]).toEqual([1, 8, ['none', 'next']]);
    await minutes(1);
    expect(shown).toEqual(['none', 'next', 'later']);
  });

  // Clears the search made at sign-in, so that only requests of the timer would count.
  it('requests nothing without a trip', async () => {
    const { service, find, renew } = await start();
    find.mockClear();
    service.safeStartBackgroundRefresh();
    await minutes(3);
    expect([find, renew].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
  });

  // Three failures in a row show one error at home and none during payment. They leave the trip on
  // display and let its age grow to 3 minutes. The next success takes away the error, if there was
  // one.
  it.each([
    ['/tabs/home', 1],
    ['/tabs/booking/payment', 0],
  ])('at %s, shows %d errors for refreshes that keep failing', async (url, count) => {
    const { service, renew, showSticky, dismiss, shown } = await startWithTrip(100, url);
    renew.mockReturnValue(throwError(() => new Error('No answer')));
    await minutes(3);
    expect(showSticky).toHaveBeenCalledTimes(count);
    expect([shown, service.minutesAgo()]).toEqual([['none', 'next'], 3]);
    renew.mockImplementation((known) => of(known));
    await minutes(1);
    expect(dismiss).toHaveBeenCalledTimes(count);
  });

  // A query after the path still counts as home, so the error stays. On the payment page it goes,
  // and another failure there shows nothing. Back at home, the next failed refresh shows it a
  // second time.
  it('takes the error away when the traveller leaves home, and shows it again after their return', async () => {
    const { renew, showSticky, dismiss, router } = await startWithTrip(100);
    renew.mockReturnValue(throwError(() => new Error('No answer')));
    await minutes(1);
    // The address changes before the event is sent, so that both agree when the service hears of
    // the navigation.
    const goTo = (url: string) => {
      router.url = url;
      router.events.next(new NavigationEnd(1, url, url));
    };
    goTo('/tabs/home?fragment');
    expect(dismiss).not.toHaveBeenCalled();
    goTo('/tabs/booking/payment');
    await minutes(1);
    expect([dismiss.mock.calls.length, showSticky.mock.calls.length]).toEqual([1, 1]);
    goTo('/tabs/home');
    await minutes(1);
    expect(showSticky).toHaveBeenCalledTimes(2);
  });

  // After 31 minutes the flight is 23 hours and 59 minutes away. The refreshes return the trip
  // unchanged, so only the passing of time can open check-in.
  it('opens check-in a day before the flight without new data', async () => {
    const { shown } = await startWithTrip(24.5);
    expect(shown).toEqual(['none', 'next']);
    await minutes(31);
    expect(shown).toEqual(['none', 'next', 'next open']);
  });

  // One hour later the flight is 23.5 hours away, but no timer has run. The event alone must lead
  // to the new state.
  it('opens check-in as soon as the app is back from a longer rest', async () => {
    const { store, shown } = await startWithTrip(24.5);
    vi.setSystemTime(NOW + HOUR);
    store.appIsOpenSubject.next(true);
    expect(shown).toEqual(['none', 'next', 'next open']);
  });

  // The cases are functions because the table is built before the clock is faked, when a trip of
  // this date would be long over. With -2.99 hours the flight lands 36 seconds after `NOW`: still
  // under way when the trip is built, but over at the first refresh.
  it.each([
    ['another self-service case', (known: NextTripDisplayData) => ({ ...known, selfServableReason: SelfServableReason.Delayed })],
    ['the end of the journey', () => tripIn(-2.99)],
  ])('reads the booking again when a refresh finds %s', async (_, renewed) => {
    const { renew, find } = await startWithTrip(1);
    renew.mockReturnValue(of(renewed(tripIn(1))));
    await minutes(1);
    expect(find).toHaveBeenCalledOnce();
  });
});

// The search gets a subject that never answers, so a 'none' can come only from the change itself.
// If the flight is still in the booking, the trip stays on display while the search runs.
it.each([
  ['is gone', 'other', ['none', 'next', 'none']],
  ['is still there', 'next', ['none', 'next']],
])('looks for the next trip after a change of the trip, when its flight %s', async (_, journeyKey, seen) => {
  const { service, shown, find } = await start();
  find.mockReturnValueOnce(of(tripIn(100)));
  service.findNextTrip();
  find.mockClear().mockReturnValueOnce(new Subject());
  service.followChange({ journeys: [journeyIn(100)] }, { journeys: [journeyIn(100, journeyKey)] });
  expect([shown, find.mock.calls.length]).toEqual([seen, 1]);
});

// A copy of the same user is a new object but the same traveller, so it causes no search. The
// sign-out in between causes none either; the one search belongs to the other traveller.
it('searches once for each traveller, and not again when their login is renewed', async () => {
  const { store, find } = await start();
  find.mockClear();
  store.userSubject.next({ ...store.userSubject.value! });
  expect(find).not.toHaveBeenCalled();
  store.userSubject.next(null);
  store.userSubject.next({ id: 'another', profile: { id: 'another' } });
  expect(find).toHaveBeenCalledOnce();
});

// Of the three, 'over' has landed and 'flying' lands in an hour, so the latter is next although it
// left before `NOW`. With only the landed journey there is no next trip.
it('picks the first journey that hasn’t arrived yet, even one under way', () => {
  const journeys = [journeyIn(-10, 'over'), journeyIn(-2, 'flying'), journeyIn(50, 'back')];
  const trip = tripOf({ journeys });
  expect(trip.statusResult.journey.journeyKey).toBe('flying');
  expect(nextTripData(aBooking({ journeys: journeys.slice(0, 1) }), NOTHING_OPEN, {}, NOW)).toBeUndefined();
});

// With nothing due, nobody is owed, whatever the channel. Otherwise the channel decides between
// the airline and the agency.
it.each([
  [0, BookingChannelType.Gds, undefined],
  [12.4, BookingChannelType.Web, 'airline'],
  [12.4, BookingChannelType.Gds, 'agency'],
])('knows who has to be paid when %d dollars are missing from a booking of the kind %s: %s', (balanceDue, channelType, owedTo) => {
  expect(tripOf({ journeys: [journeyIn(1)], breakdown: { balanceDue }, info: { channelType } }).owedTo).toBe(owedTo);
});

// One guest who isn't checked in is enough for a no. A segment without guests must give false too,
// which a bare `every` would not, as it is true for an empty list.
it.each([
  [[LiftStatus.CheckedIn, LiftStatus.Boarded], true],
  [[LiftStatus.CheckedIn, LiftStatus.Default], false],
  [[], false],
])('knows whether it has boarding passes when the guests are %j: %s', (guests, hasBoardingPass) => {
  const segments = [aSegment({ passengerSegment: aboard(...guests.map((liftStatus) => ({ liftStatus }))) })];
  expect(tripHasBoardingPass(aJourney({ segments }))).toBe(hasBoardingPass);
});

// The case of 60 hours lies between the two limits, so neither answer is true: the two functions
// aren't opposites.
it.each([
  [47, true, false],
  [60, false, false],
  [97, false, true],
])('knows how soon a flight in %d hours is', (hours, isNear, isFar) => {
  const { statusResult } = tripIn(hours);
  expect([nextTripDepartureIsWithin48Hours(statusResult, NOW), nextTripDepartureIsMoreThan96HoursAway(statusResult, NOW)]).toEqual([
    isNear,
    isFar,
  ]);
});
