/*
 * Drives `OptimisticNavService` with a mocked router, navigation, notifications and booking
 * reader. Most saves are subjects or streams that never end, so that each case decides when a save
 * completes, fails or stalls, and can check what happens before and after that. Session storage
 * isn't mocked, which lets one case imitate a reload of the tab.
 */
import { TestBed } from '@angular/core/testing';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, firstValueFrom, NEVER, of, Subject, throwError } from 'rxjs';
import { NotificationService } from '../../platform/notifications/notification-service';
import { StoreService } from '../state/store-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';
import { OptimisticNavService } from './optimistic-nav-service';

/**
 * With `navigated` true, the constructor discards a remembered page instead of returning to it.
 */
function start({ navigated = true } = {}) {
  const navigation = {
    navigateForward: vi.fn<NavController['navigateForward']>().mockResolvedValue(true),
    navigateBack: vi.fn<NavController['navigateBack']>(),
  };
  const events = new Subject<unknown>();
  const notifications = { showNotification: vi.fn<NotificationService['showNotification']>(), dismiss: vi.fn() };
  // Stays silent until a case answers it, so a recovery waits here for up to its own ten seconds.
  const reload = new Subject<BookingReply>();
  const bookings = { getBookingFromState: vi.fn(() => reload) };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { url: '/tabs/booking/seats?flow=newBooking', navigated, events } },
      { provide: NavController, useValue: navigation },
      { provide: NotificationService, useValue: notifications },
      { provide: BookingDataService, useValue: bookings },
    ],
  });
  // The constructor already reads the remembered page, so session storage must be as wanted before
  // this.
  const service = TestBed.inject(OptimisticNavService);
  const isSaved = vi.fn();
  return { service, navigation, notifications, reload, bookings, isSaved, events };
}

it('shows the next page at once and notifies it when the save is complete', () => {
  const { service, navigation, isSaved } = start();
  const save = new Subject<void>();
  void service.navigateOptimistically(save, '/tabs/booking/extras', 'seats-save');
  service.pendingComplete$.subscribe(isSaved);
  expect(navigation.navigateForward).toHaveBeenCalledExactlyOnceWith('/tabs/booking/extras');
  expect(isSaved).not.toHaveBeenCalled();
  save.complete();
  expect(isSaved).toHaveBeenCalledOnce();
  // `EMPTY` completes while the service subscribes, so nothing is pending by the next line. That
  // needs a new subscription, because `pendingComplete$` ends after one emission.
  void service.navigateOptimistically(EMPTY, '/tabs/booking/extras', 'seats-save');
  service.pendingComplete$.subscribe(isSaved);
  expect(isSaved).toHaveBeenCalledTimes(2);
});

it('drops a save when a newer one with the same key starts', () => {
  const { service, isSaved } = start();
  const [first, second] = [new Subject<void>(), new Subject<void>()];
  void service.navigateOptimistically(first, '/a', 'seats-save');
  void service.navigateOptimistically(second, '/a', 'seats-save');
  service.pendingComplete$.subscribe(isSaved);
  // The replaced save must be unsubscribed: if it completed later, it would remove the newer one's
  // entry under the shared key.
  expect([first.observed, second.observed]).toEqual([false, true]);
  second.complete();
  expect(isSaved).toHaveBeenCalledOnce();
});

it('takes the traveller back after reading the booking again when a save stalls, and cancels the other saves', async () => {
  vi.useFakeTimers();
  const { service, navigation, notifications, reload } = start();
  const [other, onError] = [new Subject<void>(), vi.fn()];
  void service.navigateOptimistically(NEVER, '/a', 'seats-save', { onError });
  // The first save stalls at 10,000 ms, the other one only at 15,000. So at 9,999 nothing has
  // failed, and one millisecond later the first failure also cancels the other save.
  vi.advanceTimersByTime(5000);
  void service.navigateOptimistically(other, '/a', 'bags-save');
  vi.advanceTimersByTime(4999);
  expect(onError).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(onError).toHaveBeenCalledOnce();
  expect(other.observed).toBe(false);
  expect(notifications.showNotification).toHaveBeenCalledExactlyOnceWith(
    'An error occurred while saving your changes. Please try again.',
    expect.anything(),
  );
  // The booking is still being read, and the way back waits for that.
  expect(navigation.navigateBack).not.toHaveBeenCalled();
  reload.error(new Error('offline'));
  // Even a settled navigation promise reports back in a microtask, which this lets run.
  await vi.advanceTimersByTimeAsync(0);
  expect(navigation.navigateBack).toHaveBeenCalledExactlyOnceWith('/tabs/booking/seats?flow=newBooking', { onSameUrlNavigation: 'reload' });
});

it('takes the traveller back even if the booking cannot be read, as when the connection is down', async () => {
  vi.useFakeTimers();
  const { service, navigation } = start();
  void service.navigateOptimistically(NEVER, '/a', 'seats-save');
  // Ten seconds until the save stalls, and ten more until reading the booking times out.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(navigation.navigateBack).toHaveBeenCalledOnce();
  // The next stalled save takes the traveller back again.
  void service.navigateOptimistically(NEVER, '/a', 'seats-save');
  // Fails if the first recovery is still registered, because a running recovery makes the service
  // ignore further failures.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(navigation.navigateBack).toHaveBeenCalledTimes(2);
});

it.each(['opened', 'failed to open'])('takes the traveller back only once the next page has %s', async (end) => {
  const { service, navigation, bookings } = start();
  // The booking is read at once, so only the opening of the next page can delay the return.
  bookings.getBookingFromState.mockReturnValue(of({}) as never);
  const forward = new Subject<boolean>();
  navigation.navigateForward.mockReturnValue(firstValueFrom(forward));
  const arrival = service.navigateOptimistically(
    throwError(() => new Error('refused')),
    '/a',
    'seats-save',
  );
  // Lets all waiting promise callbacks run, so that a premature return would show.
  await new Promise((later) => setTimeout(later));
  expect(navigation.navigateBack).not.toHaveBeenCalled();
  if (end === 'opened') forward.next(true);
  else forward.error(new Error('The script is lost.'));
  // The caller gets the same promise as the service, so its rejection must be caught here too.
  await arrival.catch(() => false);
  await vi.waitFor(() => expect(navigation.navigateBack).toHaveBeenCalledOnce());
});

it.each([
  { why: 'a reload while a save is running', isSaved: false, navigated: false, returns: 1 },
  { why: 'a reload after it', isSaved: true, navigated: false, returns: 0 },
  { why: 'a start on another page', isSaved: false, navigated: true, returns: 0 },
])('takes the traveller back $returns times after $why', ({ isSaved, navigated, returns }) => {
  const save = new Subject<void>();
  void start().service.navigateOptimistically(save, '/a', 'seats-save');
  if (isSaved) save.complete();
  // Discards the services but not session storage, as a reload does. The page remembered there is
  // gone only if the save has completed.
  TestBed.resetTestingModule();
  const { navigation, notifications, events } = start({ navigated });
  expect(navigation.navigateBack).not.toHaveBeenCalled();
  // The return waits for the first navigation to end.
  events.next(new NavigationEnd(1, '/a', '/a'));
  expect(navigation.navigateBack.mock.calls.map(([url]) => url)).toEqual(Array(returns).fill('/tabs/booking/seats?flow=newBooking'));
  expect(notifications.showNotification).toHaveBeenCalledTimes(returns);
});

it('does not take the traveller back after they have discarded the booking', () => {
  const { service, navigation, notifications, isSaved } = start();
  const save = new Subject<void>();
  void service.navigateOptimistically(save, '/a', 'seats-save');
  // Unsubscribes the save, so the error below reaches nobody, and pages that wait for pending
  // saves are released.
  TestBed.inject(StoreService).bookingSubject.next(null);
  save.error(new Error('no such booking'));
  service.pendingComplete$.subscribe(isSaved);
  expect(isSaved).toHaveBeenCalledOnce();
  expect([navigation.navigateBack, notifications.showNotification].map((each) => each.mock.calls)).toEqual([[], []]);
});

it('shows no message when the page shows its own for this failure', async () => {
  const { service, navigation, notifications, bookings } = start();
  bookings.getBookingFromState.mockReturnValue(of({}) as never);
  let isSeatTaken = false;
  const save = throwError(() => {
    isSeatTaken = true;
    return new Error('NV8');
  });
  void service.navigateOptimistically(save, '/a', 'seats-save', {
    // A getter, because the flag is set only when the save fails. Read any earlier, it would give
    // undefined and thus the default message.
    get errorMessage() {
      return isSeatTaken ? null : undefined;
    },
  });
  // The message would come before the return, so after this its absence is certain.
  await vi.waitFor(() => expect(navigation.navigateBack).toHaveBeenCalledOnce());
  expect(notifications.showNotification).not.toHaveBeenCalled();
});
