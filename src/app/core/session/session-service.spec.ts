/*
 * Checks when a session and its cart are announced as ending, through reloads, time in the
 * background and renewed tokens. `start` builds fresh services and logs each event with the
 * seconds since the test began. Calling it again with the same airline acts as a reload, because
 * only the session storage carries over. Times are exact because a fake clock moves only when a
 * test advances it; the one test that waits for the airline's answers uses real time.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { NavApiService } from '../api/nav-api-service';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import { SessionService } from './session-service';
import { TimerService, TimerType } from './timer-service';

const MINUTE = 60_000;

/** Starts or reloads the app. A reload keeps the session storage. */
function start(airline = new TestAirline()) {
  TestBed.resetTestingModule().configureTestingModule({ providers: [airline.providers] });
  // Must exist before a test emits a token or booking, because its constructor subscribes to both,
  // stores them and starts counting.
  const session = TestBed.inject(SessionService);
  const store = TestBed.inject(StoreService);
  const events: string[] = [];
  const note = (event: string) => events.push(`${event} at ${Math.round((Date.now() - began) / 1000)}`);
  store.tokenWillExpire$.subscribe((warning) => note(`warning of ${warning}`));
  store.tokenExpired$.subscribe(() => note('end'));
  const timers = TestBed.inject(TimerService);
  // Listens to the countdown itself. `initHandlerSubs` isn't called here, so a cart that runs out
  // doesn't end the session as well.
  timers.getTimer(TimerType.BookingTimer).subscribe(() => note('cart over'));
  return { airline, session, store, timers, events };
}

let began = 0;
beforeEach(() => {
  vi.useFakeTimers();
  began = Date.now();
});
const tokenFor = (minutes: number) => ({ token: 'T', expires: new Date(Date.now() + minutes * MINUTE).toISOString() });
const aBooking = (recordLocator: string | null = null) => ({ recordLocator, journeys: [], passengers: [] }) as Booking;

/**
 * On a phone, counting stops in the background even if there is a trip that can still be bought.
 */
const onPhone = () => vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
afterEach(() => vi.restoreAllMocks());

it('warns of the end of a session, and announces it two minutes before the server ends it', () => {
  const { store, events } = start();
  // The server's end is at 600 seconds, so the app's is at 480, and the warning comes 300 seconds
  // before that, at 180.
  store.tokenSubject.next(tokenFor(10));
  vi.advanceTimersByTime(15 * MINUTE);
  expect(events).toEqual(['warning of 300000 at 180', 'end at 480']);
});

it('keeps the exact time left for session and cart through a reload and a minute in the background', () => {
  onPhone();
  const before = start();
  before.store.tokenSubject.next(tokenFor(12));
  before.store.bookingSubject.next(aBooking());
  vi.advanceTimersByTime(4 * MINUTE);
  // Silences the services of the old page. Their timeouts would otherwise go on running beside the
  // new ones and act on the same storage.
  before.session.clearTimeouts();
  before.timers.pauseTimers();

  const { session, store, timers, events } = start(before.airline);
  expect(session.canRestoreSession()).toBe(true);
  // Nobody subscribes to the result, so no request is sent. The call only puts the stored token
  // back into the store, which starts the count again.
  session.restoreSession();
  timers.restoreTimers();
  expect(store.snapshot().token?.token).toBe('T');
  // Goes to the background, where time passes but nothing runs, and back.
  session.clearTimeouts();
  timers.pauseTimers();
  // Ends at 300.5 seconds, half a second after the warning was due. The session still has 299.5
  // seconds, so the warning comes at once and is rounded to 301.
  vi.advanceTimersByTime(MINUTE + 500);
  timers.restoreTimers();
  session.resetTimeouts();

  vi.advanceTimersByTime(30 * MINUTE);
  expect(events).toEqual(['warning of 300000 at 301', 'end at 600', 'cart over at 1800']);
});

it('announces at once what expired in the background, without a late warning', () => {
  onPhone();
  const { session, store, timers, events } = start();
  store.tokenSubject.next(tokenFor(12));
  timers.initTimer(TimerType.BookingTimer, 5, 'minutes');
  session.clearTimeouts();
  timers.pauseTimers();
  vi.advanceTimersByTime(20 * MINUTE);
  timers.restoreTimers();
  session.resetTimeouts();
  // A countdown that has passed is restored with `PASSED`, 10 milliseconds, and so it fires just
  // after the session's end, although it was due earlier.
  vi.advanceTimersByTime(10);
  expect(events).toEqual(['end at 1200', 'cart over at 1200']);
});

it('starts the time to buy once for each booking', () => {
  const { store, timers } = start();
  const left = () => timers.getTimeRemaining(TimerType.BookingTimer) / MINUTE;
  store.bookingSubject.next(aBooking());
  vi.advanceTimersByTime(18 * MINUTE);
  // Another object, but also without a record locator, so it counts as the same booking and is
  // ignored.
  store.bookingSubject.next(aBooking());
  expect(left()).toBe(12);
  // The new locator does start the purchase again, but `initTimer` keeps a stored countdown that
  // has less time left, here 12 minutes against 30.
  store.bookingSubject.next(aBooking('ABC123'));
  expect(left()).toBe(12);
  store.bookingResetSubject.next(null);
  // Without a countdown the remaining time is -1 millisecond, which `left` divides like any other
  // value.
  expect(left()).toBe(-1 / MINUTE);
  store.bookingSubject.next(aBooking());
  expect(left()).toBe(30);
});

it('prolongs the session in a hidden browser tab while its trip can still be bought, and no longer', () => {
  const { store, session, timers, events } = start();
  // Each renewed token lasts 18 minutes for the app, so the next warning follows after 13.
  store.tokenWillExpire$.subscribe(() => store.tokenSubject.next(tokenFor(20)));
  store.tokenSubject.next(tokenFor(20));
  store.bookingSubject.next(aBooking());
  session.clearTimeouts();
  timers.pauseTimers();
  vi.advanceTimersByTime(6 * 60 * MINUTE);
  // At minute 26 the cart still has 4 minutes, so another warning is scheduled for 39. By then its
  // 30 minutes are over, and the renewed token is no longer counted.
  expect(events).toEqual([13, 26, 39].map((minute) => `warning of 300000 at ${minute * 60}`));
});

it('gives a trip its full time again when it is reopened', () => {
  const { store, timers } = start();
  store.bookingSubject.next(aBooking('ABC123'));
  // The service has to forget the locator in between. If it still remembered ABC123, the reopened
  // booking would look unchanged and get no countdown.
  store.clearBookingData();
  timers.clearAll();
  store.bookingSubject.next(aBooking('ABC123'));
  expect(timers.getTimeRemaining(TimerType.BookingTimer)).toBe(30 * MINUTE);
});

it('never lengthens a countdown unless it is forced to', () => {
  const { timers } = start();
  const left = () => timers.getTimeRemaining(TimerType.HotelSessionTimer) / MINUTE;
  timers.initTimer(TimerType.HotelSessionTimer, 12, 'minutes');
  timers.initTimer(TimerType.HotelSessionTimer, 30, 'minutes');
  expect(left()).toBe(12);
  timers.initTimer(TimerType.HotelSessionTimer, 2, 'minutes');
  expect(left()).toBe(2);
  timers.initTimer(TimerType.HotelSessionTimer, 30, 'minutes', true);
  expect(left()).toBe(30);
});

it('restores a stored session at the airline, and removes an expired one', async () => {
  // Nothing advances a fake clock while the answers are awaited.
  vi.useRealTimers();
  const { airline, store, session } = start();
  const tokenData = (await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!;
  session.sessionData = { tokenData, expiry: Date.now() + MINUTE };
  // Without a stored booking, restoring prolongs the session, and the request is only sent because
  // the result is subscribed to.
  await firstValueFrom(session.restoreSession());
  expect(store.snapshot().token?.token).toBe(tokenData.token);
  expect(await airline.calls('refreshSessionV2')).toHaveLength(1);

  // Set by hand to show that this entry disappears together with the expired session.
  session.hasBookingInState = true;
  session.sessionData = { tokenData, expiry: Date.now() - 1 };
  expect(session.canRestoreSession()).toBe(false);
  expect(session.currentNavToken).toBe('');
  expect(session.hasBookingInState).toBe(false);
});

it('announces the end only once when session and cart expired while the page was closed', () => {
  onPhone();
  const before = start();
  before.store.tokenSubject.next(tokenFor(12));
  before.store.bookingSubject.next(aBooking());
  before.session.clearTimeouts();
  before.timers.pauseTimers();
  vi.advanceTimersByTime(60 * MINUTE);

  const { session, timers, events } = start(before.airline);
  // The stored countdown is the only trace of the trip after the reload. It makes
  // `canRestoreSession` announce the end, and is then removed, so `restoreTimers` finds nothing to
  // continue.
  expect(session.canRestoreSession()).toBe(false);
  timers.pauseTimers();
  timers.restoreTimers();
  vi.advanceTimersByTime(MINUTE);
  expect(events).toEqual(['end at 3600']);
});
