/*
 * Checks which replies the booking data service lets into the shared store, and which booking it
 * keeps as the start of a trip. `start` puts a fixed reply or a stream in place of the API and
 * fills the store before it creates the service. The tests then read through the service and
 * compare bookings by identity, not by content.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { defer, firstValueFrom, isObservable, of, Subject } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { NavApiService } from '../api/nav-api-service';
import type { Booking } from '../model/booking/booking';
import { StoreService } from '../state/store-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';

const request = { recordLocator: 'ABC123', lastName: 'Kline' };

function start(reply: BookingReply | Observable<BookingReply>) {
  // Each call gets the same observable, so a test that needs a new answer for each read must pass
  // a deferred one.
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

it('compares a trip with how it was when the traveller began with it, but not with how it was before their own change', async () => {
  // The names are bound before `defer` takes one trip off the array per read. The second read
  // therefore gets the unnamed trip, and `other` is never served.
  const trips = Array.from({ length: 5 }, () => aBooking({ recordLocator: 'ABC123' }));
  const [first, , changed, second, other] = trips as [Booking, Booking, Booking, Booking, Booking];
  const { service, store } = start(defer(() => of({ data: { booking: trips.shift() } })));
  const read = async () => {
    await firstValueFrom(service.retrieveBooking(request));
    return service.startOf(store.bookingSubject.value!);
  };
  expect(await read()).toBe(first);
  expect(await read(), 'read again during a check-in').toBe(first);
  store.bookingCommittedSubject.next(true);
  expect(await read()).toBe(changed);
  // Emptying the store also ends the trip, so the fourth read is a new start despite the same
  // record locator.
  store.bookingSubject.next(null);
  expect(await read()).toBe(second);
  expect([service.startOf({ ...other, recordLocator: 'XYZ789' }), service.startOf(aBooking())]).toEqual([undefined, undefined]);
});

it('keeps the old booking when the answer contains errors, and still passes the answer on', async () => {
  const reply = { data: { booking: aBooking() }, errors: [{ message: 'no' }] };
  const { service, store, before } = start(reply);
  expect(await firstValueFrom(service.retrieveBooking(request))).toBe(reply);
  await firstValueFrom(service.getBookingFromState());
  expect(store.bookingSubject.value).toBe(before);
  // The booking that `start` put into the store doesn't count as a previous one.
  expect(service.previousBooking).toBeUndefined();
});

it('does not bring back a booking that was discarded while it was being read', () => {
  // A subject holds the answer back until the store has been emptied; `of` would answer during the
  // subscription.
  const [reply$, done] = [new Subject<BookingReply>(), vi.fn()];
  const { service, store } = start(reply$);
  service.getBookingFromState().subscribe(done);
  store.bookingSubject.next(null);
  reply$.next({ data: { booking: aBooking() } });
  // The caller still gets the late answer; only the store ignores it.
  expect(done).toHaveBeenCalledOnce();
  expect(store.bookingSubject.value).toBeNull();
});
