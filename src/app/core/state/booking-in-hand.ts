import type { MonoTypeOperatorFunction } from 'rxjs';
import { defer, filter, finalize, skip, tap } from 'rxjs';
import type { Booking } from '../model/booking/booking';
import type { StoreService } from './store-service';

// The one door through which the booking in hand changes.

/** Makes the booking that an answer holds the store's, unless the traveller has discarded it since: nobody wants it back. */
export const keepBooking =
  <T>(store: StoreService, find: (answer: T) => Booking | null | undefined): MonoTypeOperatorFunction<T> =>
  (answer$) =>
    defer(() => {
      let isDiscarded = false;
      const discarded$ = store.bookingNullable$.pipe(
        skip(1),
        filter((booking) => !booking),
      );
      const watch = discarded$.subscribe(() => (isDiscarded = true));
      return answer$.pipe(
        tap((answer) => {
          const booking = find(answer);
          if (booking && !isDiscarded) store.bookingSubject.next(booking);
        }),
        finalize(() => watch.unsubscribe()),
      );
    });

/** Takes the booking out of hand, whatever the airline's session still holds, and tells everybody. */
export function dropBooking(store: StoreService) {
  store.bookingSubject.next(null);
  store.bookingResetSubject.next();
}
