import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, isObservable, of, Subject } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { NavApiService } from '../api/nav-api-service';
import { StoreService } from '../state/store-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';

const request = { recordLocator: 'ABC123', lastName: 'Kline' };

function start(reply: BookingReply | Observable<BookingReply>) {
  TestBed.configureTestingModule({
    providers: [{ provide: NavApiService, useValue: { graph: () => (isObservable(reply) ? reply : of(reply)) } }],
  });
  const store = TestBed.inject(StoreService);
  const before = aBooking();
  store.bookingSubject.next(before);
  return { service: TestBed.inject(BookingDataService), store, before };
}

it('puts the retrieved booking into the store', async () => {
  const booking = aBooking();
  const { service, store } = start({ data: { booking } });
  await firstValueFrom(service.retrieveBooking(request));
  expect(store.bookingSubject.value).toBe(booking);
  expect(service.previousBooking).toBe(booking);
});

it('keeps the old booking when the answer contains errors, and still passes the answer on', async () => {
  const reply = { data: { booking: aBooking() }, errors: [{ message: 'no' }] };
  const { service, store, before } = start(reply);
  expect(await firstValueFrom(service.retrieveBooking(request))).toBe(reply);
  await firstValueFrom(service.getBookingFromState());
  expect(store.bookingSubject.value).toBe(before);
  expect(service.previousBooking).toBeUndefined();
});

it('does not bring back a booking that was discarded while it was being read', () => {
  const [reply$, done] = [new Subject<BookingReply>(), vi.fn()];
  const { service, store } = start(reply$);
  service.getBookingFromState().subscribe(done);
  store.bookingSubject.next(null);
  reply$.next({ data: { booking: aBooking() } });
  expect(done).toHaveBeenCalledOnce();
  expect(store.bookingSubject.value).toBeNull();
});
