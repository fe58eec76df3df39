/*
 * Runs `keepSessionsBooking` through answers with a null or missing booking, while the store
 * changes between request and answer.
 */
import { Subject } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import type { Booking } from '../model/booking/booking';
import { keepSessionsBooking } from './booking-in-hand';
import { StoreService } from './store-service';

const [before, changed] = [aBooking(), aBooking()];

it.each<[string, Booking | null | undefined, (store: StoreService) => void, Booking | null]>([
  ['clears the store when the session has no booking', null, () => undefined, null],
  ['keeps the trip when the answer does not mention one', undefined, () => undefined, before],
  ['keeps a trip that was sold after the request', null, (store) => store.bookingSubject.next(changed), changed],
  ['keeps a trip that is being bought', null, (store) => store.commitUnderWay.next(true), before],
])('%s', (_, answer, meanwhile, kept) => {
  const store = new StoreService();
  store.bookingSubject.next(before);
  const answer$ = new Subject<{ booking?: Booking | null }>();
  // Subscribing stands for sending the request: the operator remembers the store's booking at this
  // moment. `meanwhile` must therefore come afterwards, or `changed` would count as the old
  // booking and be dropped.
  answer$.pipe(keepSessionsBooking(store, ({ booking }) => booking)).subscribe();
  meanwhile(store);
  answer$.next({ booking: answer });
  expect(store.bookingSubject.value).toBe(kept);
});
