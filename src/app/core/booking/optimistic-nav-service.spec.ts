import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, NEVER, of, Subject, throwError } from 'rxjs';
import { NotificationService } from '../../platform/notifications/notification-service';
import { StoreService } from '../state/store-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';
import { OptimisticNavService } from './optimistic-nav-service';

function start() {
  const navigation = { navigateForward: vi.fn<NavController['navigateForward']>(), navigateBack: vi.fn<NavController['navigateBack']>() };
  const notifications = { showSticky: vi.fn<NotificationService['showSticky']>() };
  const reload = new Subject<BookingReply>();
  const bookings = { getBookingFromState: vi.fn(() => reload) };
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { url: '/tabs/booking/seats?flow=newBooking' } },
      { provide: NavController, useValue: navigation },
      { provide: NotificationService, useValue: notifications },
      { provide: BookingDataService, useValue: bookings },
    ],
  });
  const service = TestBed.inject(OptimisticNavService);
  const isSaved = vi.fn();
  return { service, navigation, notifications, reload, bookings, isSaved };
}

it('shows the next page at once and notifies it when the save is complete', () => {
  const { service, navigation, isSaved } = start();
  const save = new Subject<void>();
  service.navigateOptimistically(save, '/tabs/booking/extras', 'seats-save');
  service.pendingComplete$.subscribe(isSaved);
  expect(navigation.navigateForward).toHaveBeenCalledExactlyOnceWith('/tabs/booking/extras');
  expect(isSaved).not.toHaveBeenCalled();
  save.complete();
  expect(isSaved).toHaveBeenCalledOnce();
  service.navigateOptimistically(EMPTY, '/tabs/booking/extras', 'seats-save');
  service.pendingComplete$.subscribe(isSaved);
  expect(isSaved).toHaveBeenCalledTimes(2);
});

it('drops a save when a newer one with the same key starts', () => {
  const { service, isSaved } = start();
  const [first, second] = [new Subject<void>(), new Subject<void>()];
  service.navigateOptimistically(first, '/a', 'seats-save');
  service.navigateOptimistically(second, '/a', 'seats-save');
  service.pendingComplete$.subscribe(isSaved);
  expect([first.observed, second.observed]).toEqual([false, true]);
  second.complete();
  expect(isSaved).toHaveBeenCalledOnce();
});

it('takes the traveller back after reading the booking again when a save stalls, and cancels the other saves', () => {
  vi.useFakeTimers();
  const { service, navigation, notifications, reload } = start();
  const [other, onError] = [new Subject<void>(), vi.fn()];
  service.navigateOptimistically(NEVER, '/a', 'seats-save', { onError });
  vi.advanceTimersByTime(5000);
  service.navigateOptimistically(other, '/a', 'bags-save');
  vi.advanceTimersByTime(4999);
  expect(onError).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(onError).toHaveBeenCalledOnce();
  expect(other.observed).toBe(false);
  expect(notifications.showSticky).toHaveBeenCalledExactlyOnceWith(
    'An error occurred while saving your changes. Please try again.',
    expect.anything(),
  );
  expect(navigation.navigateBack).not.toHaveBeenCalled();
  reload.error(new Error('offline'));
  expect(navigation.navigateBack).toHaveBeenCalledExactlyOnceWith('/tabs/booking/seats?flow=newBooking', { onSameUrlNavigation: 'reload' });
});

it('takes the traveller back even if the booking cannot be read, as when the connection is down', () => {
  vi.useFakeTimers();
  const { service, navigation } = start();
  service.navigateOptimistically(NEVER, '/a', 'seats-save');
  vi.advanceTimersByTime(20_000);
  expect(navigation.navigateBack).toHaveBeenCalledOnce();
  // The next stalled save takes the traveller back again.
  service.navigateOptimistically(NEVER, '/a', 'seats-save');
  vi.advanceTimersByTime(20_000);
  expect(navigation.navigateBack).toHaveBeenCalledTimes(2);
});

it('does not take the traveller back after they have discarded the booking', () => {
  const { service, navigation, notifications, isSaved } = start();
  const save = new Subject<void>();
  service.navigateOptimistically(save, '/a', 'seats-save');
  TestBed.inject(StoreService).bookingSubject.next(null);
  save.error(new Error('no such booking'));
  service.pendingComplete$.subscribe(isSaved);
  expect(isSaved).toHaveBeenCalledOnce();
  expect([navigation.navigateBack, notifications.showSticky].map((each) => each.mock.calls)).toEqual([[], []]);
});

it('shows no message when the page shows its own for this failure', () => {
  const { service, navigation, notifications, bookings } = start();
  bookings.getBookingFromState.mockReturnValue(of({}) as never);
  let isSeatTaken = false;
  const save = throwError(() => {
    isSeatTaken = true;
    return new Error('NV8');
  });
  service.navigateOptimistically(save, '/a', 'seats-save', {
    get errorMessage() {
      return isSeatTaken ? null : undefined;
    },
  });
  expect(notifications.showSticky).not.toHaveBeenCalled();
  expect(navigation.navigateBack).toHaveBeenCalledOnce();
});
