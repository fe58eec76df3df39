/*
 * Drives the recovery service together with the store, the countdowns and the session's life
 * cycle, against a simulated airline. `start` registers two handler groups that write into one
 * shared list, so a test can tell which group ran, how often and in what order. The first tests
 * move a fake clock past both expiries during a commit, the next ends sessions directly, and the
 * last two change the session while a refresh request is still waiting for its answer.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { NavApiService } from '../api/nav-api-service';
import { StoreService } from '../state/store-service';
import { SessionEnd, SessionLife } from './session-life';
import { SessionRecoveryService } from './session-recovery-service';
import { SessionService } from './session-service';
import { TimerService, TimerType } from './timer-service';

const SECOND = 1000;

function start() {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers, provideRouter([{ path: '**', children: [] }])] });
  const recovery = TestBed.inject(SessionRecoveryService);
  const handled: string[] = [];
  const group = (name: string) => ({
    tokenWillExpireHandler: (warning: number) => Promise.resolve(handled.push(`${name}: warned of ${warning}`)),
    tokenDidExpireHandler: () => Promise.resolve(handled.push(`${name}: session over`)),
    purchaseTimerExpirationHandler: () => Promise.resolve(handled.push(`${name}: cart over`)),
  });
  // The app group has no fragments, so it can only be chosen as the default. This must happen
  // before `initHandlerSubs`, which throws if there are no groups.
  recovery.handlerGroups.push({ ...group('app'), routeFragments: [], default: true }, { ...group('onboard'), routeFragments: ['wifi'] });
  recovery.initHandlerSubs();
  return {
    airline,
    recovery,
    handled,
    store: TestBed.inject(StoreService),
    session: TestBed.inject(SessionService),
    timers: TestBed.inject(TimerService),
    life: TestBed.inject(SessionLife),
  };
}

/** The traveller presses Pay five seconds before session and cart expire, and the commit takes twenty seconds. */
async function payAtTheLastMoment(committed: boolean) {
  vi.useFakeTimers();
  const app = start();
  const { store, session, timers } = app;
  // The app ends a session two minutes before the server does, so 125 seconds leave 5, the same as
  // the cart's countdown below.
  store.tokenSubject.next({ token: 'T', expires: new Date(Date.now() + 125 * SECOND).toISOString() });
  timers.initTimer(TimerType.BookingTimer, 5 * SECOND, 'milliseconds');
  // With less than the warning time left, the token is announced as expiring at once. That entry
  // is dropped here.
  app.handled.length = 0;
  store.commitUnderWay.next(true);
  // Both ends fall due at 5 seconds. `SessionLife` only remembers the first, the session's,
  // because `owed` is already set when the cart's arrives.
  await vi.advanceTimersByTimeAsync(20 * SECOND);
  expect(app.handled).toEqual([]);
  // A new session would have no booking to commit.
  expect({ token: session.currentNavToken, expired: session.isTokenExpired }).toEqual({ token: 'T', expired: false });
  // The committed booking has a new record locator, which restarts the countdown.
  if (committed) timers.initTimer(TimerType.BookingTimer, 30, 'minutes');
  // Has to come before the commit is reported as finished: that step settles the remembered end
  // and looks at whether the trip has been bought.
  store.bookingCommittedSubject.next(committed);
  store.commitUnderWay.next(false);
  // Outlasts the restarted 30 minutes, so a countdown that wasn't cleared after the purchase would
  // show up in the list.
  await vi.advanceTimersByTimeAsync(60 * 60 * SECOND);
  return app;
}

it('does not disturb a traveller whose booking succeeded while session and cart expired', async () => {
  const { handled } = await payAtTheLastMoment(true);
  expect(handled).toEqual([]);
});

it('handles an expiry during a commit once, after the commit has failed', async () => {
  const { handled, life } = await payAtTheLastMoment(false);
  expect(handled).toEqual(['app: session over']);
  // Without a new session the next end would be ignored, because the current number is already the
  // last one that ended.
  life.begin({ token: 'next', expires: new Date(Date.now() + 3_600_000).toISOString() });
  life.end(SessionEnd.CartOver);
  await vi.advanceTimersByTimeAsync(0);
  expect(handled).toEqual(['app: session over', 'app: cart over']);
});

it('calls the handlers for the current page, even after one of them has failed', async () => {
  const { recovery, handled, life, store } = start();
  const { tokenDidExpireHandler } = recovery.handlerGroups[1]!;
  recovery.handlerGroups[1]!.tokenDidExpireHandler = () => Promise.reject(new Error('x'));
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  await TestBed.inject(Router).navigateByUrl('/tabs/wifi-info');
  life.end(SessionEnd.TimeOver);
  recovery.handlerGroups[1]!.tokenDidExpireHandler = tokenDidExpireHandler;
  // Lets the rejection settle first, since `concatMap` starts on the next end only when the
  // previous handler has finished.
  await Promise.resolve();
  life.begin({ token: 'next', expires: new Date(Date.now() + 3_600_000).toISOString() });
  life.end(SessionEnd.TimeOver);
  await TestBed.inject(Router).navigateByUrl('/tabs/home');
  store.tokenWillExpireSubject.next(300_000);
  await vi.waitFor(() => expect(handled).toEqual(['onboard: session over', 'app: warned of 300000']));
});

it('prolongs the session, but not after another one has replaced it', async () => {
  const { recovery, store } = start();
  const begun = (await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!;
  store.tokenSubject.next(begun);
  await firstValueFrom(recovery.refreshSession());
  expect(new Date(store.snapshot().token!.expires).getTime()).toBeGreaterThan(new Date(begun.expires).getTime());

  const refreshed = firstValueFrom(recovery.refreshSession());
  const another = { token: 'another', expires: begun.expires };
  // Replaces the token without `begin`, so the session's number stays the same. Only the
  // comparison with the token that was sent can reject the answer.
  store.tokenSubject.next(another);
  await refreshed;
  expect(store.snapshot().token).toBe(another);
});

it('does not bring back a session that ended while it was being prolonged', async () => {
  const { recovery, store, session, life } = start();
  store.tokenSubject.next((await firstValueFrom(TestBed.inject(NavApiService).getNewToken())).data!);
  const refreshed = firstValueFrom(recovery.refreshSession());
  // `end` keeps the number but records it as ended, so `isInHand` turns false before the answer
  // arrives.
  life.end(SessionEnd.SignedOut);
  await refreshed;
  expect(session.currentNavToken).toBe('');
});
