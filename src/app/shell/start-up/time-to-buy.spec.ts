/*
 * Runs the booking timer on a fake clock and collects each message in one list, marked with the
 * way it reached the traveller. The first test follows a new booking from the toast to the
 * announcements on the payment page. The second checks the wording for a trip that is already
 * booked.
 */
import { LiveAnnouncer } from '@angular/cdk/a11y';
import { TestBed } from '@angular/core/testing';
import { aBooking } from '../../../testing/bookings';
import type { Booking } from '../../core/model/booking/booking';
import { MINUTES_TO_BUY } from '../../core/session/clocks';
import { PaymentTimerService } from '../../core/session/payment-timer-service';
import { TimerService, TimerType } from '../../core/session/timer-service';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TimeToBuy } from './time-to-buy';

const MINUTE = 60_000;

/** Puts a booking into the session, and returns what the traveller is told about its time. */
function start(booking: Booking) {
  // Comes before the services are created, so that their timers run on the fake clock.
  vi.useFakeTimers();
  const told: string[] = [];
  const tell = (text: string) => Promise.resolve(void told.push(text));
  TestBed.configureTestingModule({
    providers: [
      { provide: NotificationService, useValue: { showNotification: (text: string) => tell(`toast: ${text}`) } },
      { provide: LiveAnnouncer, useValue: { announce: (text: string, how: string) => tell(`${how}: ${text}`) } },
    ],
  });
  TestBed.inject(StoreService).bookingSubject.next(booking);
  // Subscribes before the timer starts, so that no minute is missed.
  TestBed.inject(TimeToBuy).follow();
  TestBed.inject(TimerService).initTimer(TimerType.BookingTimer, MINUTES_TO_BUY, 'minutes');
  return told;
}

afterEach(() => {
  // Stops the timers while the clock that runs them is still the fake one.
  TestBed.inject(TimerService).clearAll();
  vi.useRealTimers();
});

it('warns once before payment, and then tells screen readers on the payment page how much time is left', async () => {
  const told = start(aBooking());
  await vi.advanceTimersByTimeAsync(24.9 * MINUTE);
  expect(told).toEqual([]);
  await vi.advanceTimersByTimeAsync(0.2 * MINUTE);
  // `splice(0)` also empties the list, so the next expectation sees only what was told after the
  // toast.
  expect(told.splice(0)).toEqual(['toast: Your cart expires in 5 minutes']);

  TestBed.inject(PaymentTimerService).initializeTimer();
  await vi.advanceTimersByTimeAsync(3 * MINUTE);
  // The announcer is loaded with a dynamic import, which the fake clock doesn't control, so the
  // test has to wait for the message.
  await vi.waitFor(() => expect(told).toEqual(['polite: Your cart expires in 2 minutes']));
  await vi.advanceTimersByTimeAsync(MINUTE);
  await vi.waitFor(() => expect(told.at(-1)).toBe('polite: Your cart expires in 1 minute'));
});

it("doesn't speak of a cart to somebody who changes a booked trip", async () => {
  // The record locator alone turns "cart" into "session".
  const told = start(aBooking({ recordLocator: 'AHEADX' }));
  await vi.advanceTimersByTimeAsync(25 * MINUTE);
  expect(told).toEqual(['toast: Your session expires in 5 minutes']);
});
