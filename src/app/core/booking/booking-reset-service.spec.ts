import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { NavApiService } from '../api/nav-api-service';
import { StoreService } from '../state/store-service';
import { BookingResetService } from './booking-reset-service';

it('fails when the airline never answers, and keeps the booking', () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers] });
  const store = TestBed.inject(StoreService);
  store.bookingSubject.next(aBooking());
  vi.spyOn(TestBed.inject(NavApiService), 'graph').mockReturnValue(NEVER);
  vi.useFakeTimers();
  const failed = vi.fn();
  TestBed.inject(BookingResetService).resetBooking().subscribe({ error: failed });
  vi.advanceTimersByTime(30_000);
  expect(failed).toHaveBeenCalledOnce();
  expect(store.bookingSubject.value).not.toBeNull();
});
