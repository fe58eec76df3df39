/*
 * Runs the real booking service and store against stubs for the gateway, the legs and the seats.
 * Each test gives `start` the gateway's answer, calls one reading method and then looks at what
 * reached the caller, the store and `previousBooking`. The store already holds a booking before
 * the service is created, so a test can tell an untouched store from one that was overwritten.
 */
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { firstValueFrom, isObservable, of, Subject } from 'rxjs';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../testing/bookings';
import { LegService } from '../flight-status/leg-service';
import { SeatService } from '../seats/seat-service';
import { StoreService } from '../state/store-service';
import type { BookingReply } from './booking-data-service';
import { BookingDataService } from './booking-data-service';
import { NavApiService } from './nav-api-service';

const request = { recordLocator: 'ABC123', lastName: 'Kline' };

/**
 * Accepts an observable as well as a plain reply, so that a test can decide when the answer
 * arrives. The stubs know just the leg `own` and the seat `unit 7A`; every other key looks up as
 * undefined.
 */
function start(reply: BookingReply | Observable<BookingReply>) {
  const legs = { getLegInformationForBooking: () => of({ own: { equipmentType: '223' } }) } satisfies Partial<LegService>;
  const seats = { getSeatInformationForBooking: () => of({ 'unit 7A': { propertyList: [{ key: 'WINDOW', value: 'TRUE' }] } }) };
  TestBed.configureTestingModule({
    providers: [
      { provide: NavApiService, useValue: { graph: () => (isObservable(reply) ? reply : of(reply)) } },
      { provide: LegService, useValue: legs },
      { provide: SeatService, useValue: seats },
    ],
  });
  const store = TestBed.inject(StoreService);
  const before = aBooking();
  store.bookingSubject.next(before);
  return { service: TestBed.inject(BookingDataService), store, before };
}

it('takes the booking up that was retrieved', async () => {
  const booking = aBooking();
  const { service, store } = start({ data: { booking } });
  await firstValueFrom(service.retrieveBooking(request));
  expect(store.bookingSubject.value).toBe(booking);
  expect(service.previousBooking).toBe(booking);
});

// The reply holds both a usable booking and errors, and the errors win. `toBe` shows that the
// caller gets the very same answer object, errors included, and can tell the traveller.
it('keeps the old booking when the answer has errors beside the new one, and hands the answer on', async () => {
  const reply = { data: { booking: aBooking() }, errors: [{ message: 'no' }] };
  const { service, store, before } = start(reply);
  expect(await firstValueFrom(service.retrieveBooking(request))).toBe(reply);
  await firstValueFrom(service.getBookingFromState());
  expect(store.bookingSubject.value).toBe(before);
  expect(service.previousBooking).toBeUndefined();
});

// The subject holds the answer back until the store has been emptied, which a reply from `of`
// could not do. The caller still gets its answer, but the store has to stay null.
it('does not bring back a booking that was discarded while it was read', () => {
  const [reply$, done] = [new Subject<BookingReply>(), vi.fn()];
  const { service, store } = start(reply$);
  service.getBookingFromState().subscribe(done);
  store.bookingSubject.next(null);
  reply$.next({ data: { booking: aBooking() } });
  expect(done).toHaveBeenCalledOnce();
  expect(store.bookingSubject.value).toBeNull();
});

it('reads a committed booking with its legs and seats, and leaves the store alone', async () => {
  // `seatInformation` starts as an empty object, so the undefined expected for 8B proves that the
  // lookup replaced it. The service writes into the seat objects themselves, which is why this
  // array shows the result.
  const seats = ['7A', '8B'].map((unitDesignator) => ({ unitKey: `unit ${unitDesignator}`, unitDesignator, seatInformation: {} }));
  const flown = aSegment({ legs: [aLeg({ legKey: 'own' })], passengerSegment: aboard({ seats }) });
  const byPartner = aSegment({ legs: [aLeg({ legKey: 'partner' })] });
  const { service, store, before } = start({
    data: { booking: aBooking({ journeys: [aJourney({ segments: [flown] }), aJourney({ segments: [byPartner] })] }) },
  });
  const booking = await firstValueFrom(service.getBookingWithAdditionalInfo(request));
  expect(booking.journeys.map(({ segments }) => segments[0]!.legs[0]!.legInfo)).toEqual([{ equipmentType: '223' }, undefined]);
  expect(seats.map(({ seatInformation }) => seatInformation)).toEqual([{ propertyList: [{ key: 'WINDOW', value: 'TRUE' }] }, undefined]);
  expect(store.bookingSubject.value).toBe(before);
});

// The error is thrown inside `switchMap`, so it arrives as a rejection with the gateway's own
// message instead of an exception at the call.
it('fails when there is no such booking to add anything to', async () => {
  const { service } = start({ data: null, errors: [{ message: 'Not there' }], error: { errors: [{ message: 'Not there' }] } });
  await expect(firstValueFrom(service.getBookingWithAdditionalInfo(request))).rejects.toThrow('Not there');
});
