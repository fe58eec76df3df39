import type { MonoTypeOperatorFunction } from 'rxjs';
import { defer, filter, finalize, skip, tap } from 'rxjs';
import type { Booking } from '../model/booking/booking';
import type { StoreService } from './store-service';

// The only place that changes the store's booking.

/** Answers that arrived after their session had ended. */
const disowned = new WeakSet<object>();

/** Keeps an answer's booking out of the store: its session has ended, so the booking no longer belongs to anybody. */
export function disown(answer: unknown) {
  if (typeof answer === 'object' && answer) disowned.add(answer);
}

const isDisowned = (answer: unknown) => disowned.has(answer as object);

/** Puts an answer's booking into the store, unless the traveller has discarded the booking in the meantime or the session has ended. */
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
          if (booking && !isDiscarded && !isDisowned(answer)) store.bookingSubject.next(booking);
        }),
        finalize(() => watch.unsubscribe()),
      );
    });

/**
 * Like `keepBooking`, but for the session's whole booking. Null means that the session has none, which clears the store too; undefined
 * changes nothing. A booking that has arrived or changed since the request stays, and so does one that is being bought.
 */
export const keepSessionsBooking =
  <T>(store: StoreService, find: (answer: T) => Booking | null | undefined): MonoTypeOperatorFunction<T> =>
  (answer$) =>
    defer(() => {
      const { value: before } = store.bookingSubject;
      const isGone = (answer: T) => find(answer) === null && !isDisowned(answer);
      return answer$.pipe(
        keepBooking(store, find),
        tap((answer) => {
          if (isGone(answer) && store.bookingSubject.value === before && !store.commitUnderWay.value) dropBooking(store);
        }),
      );
    });

/** Removes the booking from the store, whatever the airline's session still contains, and announces it. */
export function dropBooking(store: StoreService) {
  const { value: dropped } = store.bookingSubject;
  store.bookingSubject.next(null);
  store.bookingResetSubject.next(dropped);
}
