import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { aBooking } from '../../../testing/bookings';
import { sellTrip } from '../../../testing/sell-trip';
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

it('keeps the trip that the traveller begins while the last one is being released', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const store = TestBed.inject(StoreService);
  await sellTrip();
  const released = TestBed.inject(BookingResetService).letGo();
  expect(store.bookingSubject.value).toBeNull();
  const next = aBooking();
  store.bookingSubject.next(next);
  await released;
  expect(await airline.calls('bookingReset')).toHaveLength(1);
  expect(store.bookingSubject.value).toBe(next);
});
