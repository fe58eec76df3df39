import { tap } from 'rxjs';
import type { Booking } from '../model/booking';
import type { StoreService } from '../state/store-service';
import { dataOf, failureOf } from './failure';
import type { GraphqlResult } from './graphql-client';

/** What the gateway answers to a change of the session's booking. */
export interface BookingOutcome {
  booking?: { fullBooking?: Booking | null } | null;
  clientMutationId?: string | null;
  errorCode?: string | null;
  errorMessage?: string | null;
}

export function changedBooking(outcome: BookingOutcome | null | undefined) {
  if (outcome?.errorCode) throw failureOf({ code: outcome.errorCode, message: outcome.errorMessage ?? undefined });
  return outcome?.booking?.fullBooking;
}

/** Makes the booking that comes back with a change the store's. A refusal without a code comes as an answer: it must not pass for done. */
export const storeBooking = <T>(store: StoreService, find: (data: T) => Booking | null | undefined) =>
  tap<GraphqlResult<T>>((answer) => {
    if (answer.errors) throw failureOf(answer.errors[0]!);
    const booking = find(dataOf(answer));
    if (booking) store.bookingSubject.next(booking);
  });
