import { TestBed } from '@angular/core/testing';
import { defer, of, throwError } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { CheckInDoubt } from './check-in-doubt';

it.each([
  ['comes back after a while', 4, true],
  ['stays lost', Infinity, false],
])('shows a notice while it looks for the booking, and dismisses it when the connection %s', async (_, failures, isFound) => {
  vi.useFakeTimers();
  const booking = aBooking();
  let asked = 0;
  const retrieveBooking = () => defer(() => (asked++ < failures ? throwError(() => new Error('No answer')) : of({ data: { booking } })));
  const notifications = { showSticky: vi.fn(() => Promise.resolve({ toastId: 7 })), dismiss: vi.fn() };
  TestBed.configureTestingModule({
    providers: [
      { provide: BookingDataService, useValue: { retrieveBooking } },
      { provide: NotificationService, useValue: notifications },
      { provide: ErrorService, useValue: { processError: vi.fn() } },
    ],
  });
  const settled = TestBed.inject(CheckInDoubt).settle({ recordLocator: 'ABC123', lastName: 'Kline' });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await settled).toBe(isFound ? booking : null);
  expect(notifications.showSticky).toHaveBeenCalledOnce();
  expect(notifications.dismiss).toHaveBeenCalledExactlyOnceWith({ toastId: 7 });
});
