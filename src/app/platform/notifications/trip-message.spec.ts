/*
 * Pushes a series of bookings into the store while a sticky message is open, and checks that
 * repeating or dropping the booking leaves it open and the next sale closes it.
 */
import { TestBed } from '@angular/core/testing';
import { aBooking } from '../../../testing/bookings';
import { dropBooking } from '../../core/state/booking-in-hand';
import { StoreService } from '../../core/state/store-service';
import { NotificationService } from './notification-service';
import { tripMessage } from './trip-message';

it.each([
  ['the time to buy a trip is over', undefined],
  ['a trip is booked', 'ABC123'],
])('stays when %s, and closes when the next one is sold, even for the same flights', async (_, recordLocator) => {
  const dismiss = vi.fn();
  const toast = { toastId: 7 };
  TestBed.configureTestingModule({
    providers: [{ provide: NotificationService, useValue: { showSticky: () => Promise.resolve(toast), dismiss } }],
  });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(aBooking({ recordLocator }));
  await TestBed.runInInjectionContext(tripMessage)('Your cart has expired');
  store.bookingSubject.next(aBooking({ recordLocator }));
  // Without this different value in between, `distinctUntilChanged` would swallow the next
  // unbooked trip in the first row, because its journey keys are the same.
  dropBooking(store);
  // A dismissal runs in a callback of the toast's promise, so a microtask must pass before its
  // absence proves anything.
  await Promise.resolve();
  expect(dismiss).not.toHaveBeenCalled();
  store.bookingSubject.next(aBooking());
  await vi.waitFor(() => expect(dismiss).toHaveBeenCalledExactlyOnceWith(toast));
});
