/*
 * Checks when `storeBooking` may write to the store: not after a refused change, and not once the
 * booking it began with is gone.
 */
import { firstValueFrom, of, Subject } from 'rxjs';
import { aBooking } from '../../../testing/bookings';
import { errorEntryOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { StoreService } from '../state/store-service';
import { changedBooking, storeBooking } from './changed-booking';

const fullBooking = aBooking();

// Each answer fails at a different step: `refuseErrors` throws the first error, `changedBooking`
// throws on the code, and missing data is refused before `changedBooking`, which would accept
// null. A booking in the answer doesn't make up for an error.
it.each<[string, GraphqlResult<object>, object]>([
  ['an error beside the booking', { data: { booking: { fullBooking } }, errors: [{ message: 'No pets' }] }, { message: 'No pets' }],
  ['a code beside the booking', { data: { booking: { fullBooking }, errorCode: 'NV8' } }, { code: 'NV8' }],
  ['nothing', { data: null }, { message: 'The answer holds no data.' }],
])('treats a change as failed when the answer contains %s', async (_, answer, entry) => {
  const store = new StoreService();
  const change = of(answer).pipe(storeBooking(store, changedBooking));
  const failure: unknown = await firstValueFrom(change).catch((error: unknown) => error);
  expect(errorEntryOf(failure)).toEqual(entry);
  expect(store.bookingSubject.value).toBeNull();
});

it('does not bring back a booking that was discarded while a change was under way', () => {
  const store = new StoreService();
  const [answer$, done] = [new Subject<GraphqlResult<object>>(), vi.fn()];
  store.bookingSubject.next(aBooking());
  answer$.pipe(storeBooking(store, changedBooking)).subscribe(done);
  store.bookingSubject.next(null);
  // With another booking in hand the store isn't empty when the answer arrives, so a check for
  // null alone wouldn't protect it. The subscriber still gets the answer.
  const next = aBooking();
  store.bookingSubject.next(next);
  answer$.next({ data: { booking: { fullBooking } } });
  expect(done).toHaveBeenCalledOnce();
  expect(store.bookingSubject.value).toBe(next);
});
