import { TestBed } from '@angular/core/testing';
import { StoreService } from '../state/store-service';
import { PaymentTimerService } from './payment-timer-service';
import { TimerService, TimerType } from './timer-service';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  TestBed.inject(TimerService).clearAll();
  vi.useRealTimers();
});

function held(seconds?: number) {
  if (seconds) TestBed.inject(TimerService).setTimer(TimerType.BookingTimer, seconds * 1000, 'milliseconds');
  return { timer: TestBed.inject(PaymentTimerService), store: TestBed.inject(StoreService) };
}

it.each([
  [29 * 60, '14:59'],
  [899.5, '14:58'],
  [750.2, '12:29'],
])('limits a booking that is held for %d seconds to 15 minutes', (seconds, text) => {
  const { timer } = held(seconds);
  timer.initializeTimer();
  expect(timer.timeRemaining()).toBe(text);
});

it('gives the requested time when it restarts', () => {
  const { timer } = held(60);
  timer.restartTimer(30);
  expect(timer.timeRemaining()).toBe('29:59');
});

it('shows no time for a booking that is not held', () => {
  const { timer } = held();
  timer.startCountdownTimer();
  expect(timer.timeRemaining()).toBe('');
});

it('counts down to zero second by second, and lets the traveller leave in the last ten', () => {
  const { timer, store } = held(13.5);
  timer.startCountdownTimer();
  timer.startCountdownTimer();
  vi.advanceTimersByTime(1000);
  expect([timer.timeRemaining(), timer.canDeactivate()]).toEqual(['00:11', false]);
  vi.advanceTimersByTime(1000);
  expect([timer.timeRemaining(), timer.isSessionExpiring(), timer.canDeactivate()]).toEqual(['00:10', true, true]);
  store.commitUnderWay.next(true);
  expect(timer.canDeactivate()).toBe(false);
  vi.advanceTimersByTime(60_000);
  expect(timer.timeRemaining()).toBe('00:00');
});

it('shows the right time after the phone was asleep', () => {
  const { timer } = held(600.5);
  timer.startCountdownTimer();
  vi.setSystemTime(Date.now() + 300_000);
  vi.advanceTimersByTime(1000);
  expect(timer.timeRemaining()).toBe('04:58');
});

it('continues to count on the next payment page', () => {
  const { timer } = held(120.5);
  timer.startCountdownTimer();
  timer.destroy();
  vi.advanceTimersByTime(10_000);
  expect(timer.timeRemaining()).toBe('01:59');
  timer.startCountdownTimer();
  vi.advanceTimersByTime(1000);
  expect(timer.timeRemaining()).toBe('01:48');
});

it('forgets that a fare was sold out when the booking is reset', () => {
  const { timer, store } = held(600);
  timer.setFareSoldOut(true);
  expect([timer.isFareSoldOut(), timer.canDeactivate()]).toEqual([true, true]);
  store.bookingResetSubject.next(null);
  expect([timer.isFareSoldOut(), timer.canDeactivate()]).toEqual([false, false]);
});
