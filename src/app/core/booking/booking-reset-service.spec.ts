import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { silence } from '../../../testing/silence';
import { StoreService } from '../state/store-service';
import { BookingResetService } from './booking-reset-service';

it('fails when the airline never answers, and keeps the booking', async () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers] });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(aBooking());
  store.tokenSubject.next({ token: 'open', expires: '' });
  silence();
  vi.useFakeTimers();
  const failed = vi.fn();
  TestBed.inject(BookingResetService).resetBooking().subscribe({ error: failed });
  await vi.advanceTimersByTimeAsync(30_001);
  expect(failed).toHaveBeenCalledOnce();
  expect(store.bookingSubject.value).not.toBeNull();
});
