import type { MonoTypeOperatorFunction } from 'rxjs';
import { defer, filter, finalize, skip, tap } from 'rxjs';
import type { Booking } from '../model/booking/booking';
import type { StoreService } from './store-service';

// The one door through which the booking in hand changes.

/** Answers that came after the session they were asked in had ended. */
const disowned = new WeakSet<object>();

/** Keeps what an answer holds out of the store: its session is over, and what was sold in it belongs to nobody. */
export function disown(answer: unknown) {
  if (typeof answer === 'object' && answer) disowned.add(answer);
}

const isDisowned = (answer: unknown) => disowned.has(answer as object);

/** Makes the booking that an answer holds the store's, unless the traveller has discarded it since, or its session has ended. */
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
 * As `keepBooking`, for the whole booking of the session: null says that the session has none, and then the store has none either.
 * Undefined says nothing. A booking that came or changed since the question stays, and so does one that is being bought.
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

/** Takes the booking out of hand, whatever the airline's session still holds, and tells everybody. */
export function dropBooking(store: StoreService) {
  store.bookingSubject.next(null);
  store.bookingResetSubject.next();
}
